using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Content.Build;

/// <summary>
/// Turns the readable content into what the program is shipped with. What code draws, models and plays comes
/// into folders of the output, as "pictures"; "packaged" holds the files beside the program:
/// <list type="bullet">
/// <item>"ab": the packages of assets and their catalogue "ab";</item>
/// <item>"orveline/lua": the packages of scripts and tables;</item>
/// <item>the files of "content/packaged" as they are;</item>
/// <item>"config.txt": the addresses of the services, enciphered;</item>
/// <item>"version.txt" and "assetsInfo.txt": what an update and a first start compare.</item>
/// </list>
/// "release" holds the same for an update server.
/// </summary>
public sealed class ContentBuild
{
    private const string ScriptFolder = "orveline/lua";
    private const string AddressFile = "addresses.json";
    private const string SubpackageFile = "subpackages.json";
    private const string RecordFile = "record.json";
    private const string VersionFile = "version.txt";
    private const string ListFile = "assetsInfo.txt";
    private const string ReleaseFolder = "release";

    // What of the content is no asset.
    private static readonly string[] NoAssets = ["makers", "scripts", "tables", "texts", "packaged", AddressFile, SubpackageFile];

    private static readonly string[] Lists = [VersionFile, ListFile];

    private readonly string _source;
    private readonly string _output;
    private readonly string _packaged;
    private readonly BuildRecord _record;
    private readonly HashSet<string> _written = [];

    public ContentBuild(string sourceFolder, string outputFolder)
    {
        _source = Path.GetFullPath(sourceFolder);
        _output = Path.GetFullPath(outputFolder);
        _packaged = Path.Combine(_output, "packaged");
        _record = new BuildRecord(Path.Combine(_output, RecordFile));
    }

    /// <summary>Fills one folder of the output, when the code in some folders of "content/makers" has changed.</summary>
    public void Make(string name, Action<string> make, params string[] codeFolders)
    {
        var code = new ContentFiles();
        foreach (var codeFolder in codeFolders) code.Read(Path.Combine(_source, "makers", codeFolder), codeFolder + "/");

        var folder = Path.Combine(_output, name);
        _record.Update(folder, code.Digest(code.Paths), () =>
        {
            Console.WriteLine($"Making the {name}");
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            Directory.CreateDirectory(folder);
            make(folder);
        });
    }

    /// <summary>Packs everything. What hasn't changed stays as it is; what has gone from the content is deleted.</summary>
    public void Pack()
    {
        var assets = new ContentFiles();
        assets.Read(_source, without: NoAssets);
        assets.Read(_output, without: ["packaged", ReleaseFolder, RecordFile]);

        var plan = new AssetPlan(assets);
        PackAssets(assets, plan);
        PackScripts(plan);
        CopyPackaged();
        DeleteOthers();
        WriteLists();
    }

    /// <summary>Makes a release of what is packed, in the output or in another folder. Gives how many files are new there.</summary>
    public int MakeRelease(string? folder = null)
    {
        var subpackages = JsonNode.Parse(File.ReadAllText(Path.Combine(_source, SubpackageFile)), documentOptions: AssetPlan.Json)!.AsObject();
        return new Release(_packaged, Path.GetFullPath(folder ?? Path.Combine(_output, ReleaseFolder))).Make(subpackages);
    }

    private void PackAssets(ContentFiles assets, AssetPlan plan)
    {
        var catalog = new Dictionary<string, PackageEntry>();
        foreach (var (name, paths) in plan.Packages)
        {
            var dependencies = plan.DependenciesOf(name);
            var file = Place($"ab/{name}.ab");
            var madeOf = assets.Digest(paths, string.Join(' ', dependencies));
            _record.Update(file, madeOf, () =>
            {
                var package = new PackageWriter(name, dependencies);
                foreach (var path in paths) package.Add(path, assets[path], plan.IsPart(path));
                AtomicFile.Write(file, package.ToBytes());
            });
            var packed = File.ReadAllBytes(file);
            catalog.Add(name, new PackageEntry(packed.Length, Convert.ToHexStringLower(SHA256.HashData(packed)), dependencies));
        }

        new PackageCatalog(catalog).Save(Place("ab/ab"));
    }

    // A script "a/b/c.lua" is the entry "c.lua.bytes" of the package "lua_a_b". All tables lie in "common".
    private void PackScripts(AssetPlan plan)
    {
        var scripts = new ContentFiles();
        scripts.Read(Path.Combine(_source, "scripts"));
        scripts.Read(Path.Combine(_source, "tables"), "common/");
        foreach (var (name, lua) in plan.Tables()) scripts.Add($"common/{name}.lua", lua);
        scripts.Add("common/BoardPlaces.lua", BoardFiles.Lua);
        scripts.Add("common/HeroClips.lua", HeroFiles.Lua);
        AddTexts(scripts);

        foreach (var folder in scripts.Paths.GroupBy(path => Path.GetDirectoryName(path)!.Replace('\\', '/')))
        {
            var name = folder.Key == "" ? "lua" : "lua_" + folder.Key.Replace('/', '_').ToLowerInvariant();
            var file = Place($"{ScriptFolder}/{name}.vesdat");
            _record.Update(file, scripts.Digest(folder), () =>
            {
                using var packed = new MemoryStream();
                using (var zip = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
                {
                    foreach (var path in folder) PackageWriter.Write(zip, Path.GetFileName(path) + ".bytes", scripts[path]);
                }

                AtomicFile.Write(file, packed.ToArray());
            });
        }
    }

    private void AddTexts(ContentFiles scripts)
    {
        var files = new ContentFiles();
        files.Read(Path.Combine(_source, "texts"), "texts/");
        using var texts = new TextTables(new ContentScripts(files, scripts));
        foreach (var fault in texts.Faults) Console.WriteLine(fault);
        scripts.Add("common/LanguageMenuConf.lua", texts.Menu);
        scripts.Add("common/LanguageConf.lua", texts.Texts);
    }

    private void CopyPackaged()
    {
        var files = new ContentFiles();
        files.Read(Path.Combine(_source, "packaged"));
        files.Add("Config/Xml/fight.xml", BoardFiles.Xml);
        foreach (var path in files.Paths.Where(path => path != VersionFile)) AtomicFile.Write(Place(path), files[path]);

        var addresses = JsonNode.Parse(File.ReadAllText(Path.Combine(_source, AddressFile)), documentOptions: AssetPlan.Json)!;
        AtomicFile.Write(Place("config.txt"), StringTools.TextEncrypt(addresses.ToJsonString(), UrlData.Key));
    }

    private void DeleteOthers()
    {
        foreach (var file in Directory.GetFiles(_packaged, "*", SearchOption.AllDirectories))
        {
            if (!_written.Contains(file) && !Lists.Contains(Path.GetRelativePath(_packaged, file))) File.Delete(file);
        }
    }

    // "version.txt" comes from the content with all but its list of files. The last two numbers of the version, of
    // scripts and of assets, are made of their digests: what has changed is a new version by itself.
    private void WriteLists()
    {
        var version = JsonNode.Parse(File.ReadAllText(Path.Combine(_source, "packaged", VersionFile)))!.AsObject();
        var files = _written.Select(file => "/" + Path.GetRelativePath(_packaged, file).Replace('\\', '/')).Order(StringComparer.Ordinal).ToArray();
        var updatable = files
            .Where(name => ReleaseFiles.tryResolve(_packaged, name, out _))
            .Select(name => (Name: name, Bytes: File.ReadAllBytes(_packaged + name)))
            .Select(file => (file.Name, file.Bytes.Length, Md5: Convert.ToHexStringLower(MD5.HashData(file.Bytes))))
            .ToLookup(file => file.Name.StartsWith("/orveline/"));
        var program = string.Join('.', ((string)version["version"]!).Split('.')[..5]);
        version["version"] = $"{program}.{NumberOf(updatable[true])}.{NumberOf(updatable[false])}";
        version["assets"] = new JsonObject(updatable.SelectMany(group => group)
            .Select(file => KeyValuePair.Create<string, JsonNode?>(file.Name, new JsonArray(file.Md5, file.Length))));
        Write(VersionFile, version.ToJsonString(new JsonSerializerOptions { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }));

        // The first start copies in this order: the version comes last, and so is younger than what it lists.
        Write(ListFile, string.Concat(files.Append("/" + VersionFile).Select(name => $"{name}|{new FileInfo(_packaged + name).Length}\n")));
    }

    private void Write(string name, string text) => AtomicFile.Write(Path.Combine(_packaged, name), Encoding.UTF8.GetBytes(text));

    private static int NumberOf(IEnumerable<(string Name, int, string Md5)> files)
    {
        var digest = MD5.HashData(Encoding.UTF8.GetBytes(string.Concat(files.Select(file => file.Name + file.Md5))));
        return BitConverter.ToInt32(digest) & int.MaxValue;
    }

    private string Place(string path)
    {
        var file = Path.Combine(_packaged, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        _written.Add(file);
        return file;
    }
}
