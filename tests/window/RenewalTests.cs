/*
 * Runs the game on a private copy of the built content, publishes a newer version into that copy,
 * and leaves the running game at several points of its renewal. Publish changes the copied
 * release, the game brings it under Data, and AssertIsWhole compares the version list found there
 * with the files beside it. The first run has to reach the login before Publish, because IsNew
 * reads Data's version.txt without checking that it exists.
 */
using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Orveline.Window.Tests;

/// <summary>The real program while it renews itself.</summary>
public sealed class RenewalTests : IDisposable
{
    private const string Large = "/Config/new.bin";
    private const string Small = "/Config/Xml/triggers.xml";

    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-renewal-").FullName;

    private string Home => _folder + "/home";

    private string Data => Home + "/orveline";

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void KilledAtAnyMomentItStartsAgainWithOneWholeVersion()
    {
        var content = _folder + "/content";
        Copy(Path.Combine(Built.Repository, "content/.built/packaged"), content + "/packaged");
        Copy(Path.Combine(Built.Repository, "content/.built/release"), content + "/release");
        using (var game = GameProgram.ComeBack(Home, content)) game.WaitUntil(() => PlayerTests.IsAtLogin(game), "the login");
        var next = Publish(content + "/release");

        // While the first file comes, when it is there, and when all take their places, if that is seen at all.
        foreach (var sign in new[] { Large + ".part", Large, Small, "/../version.txt" })
        {
            // The wait also ends once the new version is in place, since a sign can come and go
            // between two looks. The last sign, files/../version.txt, is the update/version.txt
            // tested below.
            using (var game = GameProgram.ComeBack(Home, content))
                game.WaitUntil(() => File.Exists($"{Data}/update/files{sign}") || IsNew(next), sign);

            // What has begun to take its place is finished by the next start.
            if (!File.Exists(Data + "/update/version.txt")) AssertIsWhole();
        }

        using (var game = GameProgram.ComeBack(Home, content)) game.WaitUntil(() => PlayerTests.IsAtLogin(game), "the login");
        Assert.True(IsNew(next));
        AssertIsWhole();
    }

    private bool IsNew(string version) => (string)ReadVersion()["version"]! == version;

    private JsonNode ReadVersion() => JsonNode.Parse(File.ReadAllText(Data + "/version.txt"))!;

    private void AssertIsWhole()
    {
        // Names start with a slash, so they join directly to Data. A missing file gives "none",
        // which equals no MD5 digest, and so fails here too.
        foreach (var (name, file) in ReadVersion()["assets"]!.AsObject()) Assert.Equal((string)file![0]!, DigestOf(Data + name));
    }

    /// <summary>A version with a large new file and a small changed one; gives its number.</summary>
    private static string Publish(string release)
    {
        var file = Directory.GetFiles(release + "/version", "version.txt", SearchOption.AllDirectories).Single();
        var version = JsonNode.Parse(File.ReadAllText(file))!;
        File.WriteAllBytes(release + "/files" + Large, RandomNumberGenerator.GetBytes(50_000_000));
        File.AppendAllText(release + "/files" + Small, "\n");
        // Digest and length are taken only after both files are written; the digest comes first
        // because AssertIsWhole reads element 0.
        foreach (var name in new[] { Large, Small })
            version["assets"]![name] = new JsonArray(DigestOf(release + "/files" + name), new FileInfo(release + "/files" + name).Length);

        version["version"] = "1.0.0.0.1.2.2";
        File.WriteAllText(file, version.ToJsonString());
        return "1.0.0.0.1.2.2";
    }

    private static string DigestOf(string file) => File.Exists(file) ? Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(file))) : "none";

    private static void Copy(string from, string to)
    {
        // Cutting off the length of from keeps the slash: /a/packaged/x/y.bin becomes /x/y.bin
        // below to.
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(to + file[from.Length..])!);
            File.Copy(file, to + file[from.Length..]);
        }
    }
}
