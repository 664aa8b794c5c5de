/*
 * Writes package files into the game's folder, opens them and checks which assets they give and
 * how damage is reported. Write makes proper packages with PackageWriter, while WriteWithList puts
 * a list of the test's choice beside a single file. A package is opened at once with Open or over
 * several frames with OpenLater, and what it loads can also be found through Assets by its path.
 * Damage to the package as a whole gives no package, damage to one file only a null for that
 * asset. Further tests cover the catalogue of dependencies and the limits on size.
 */
using Orveline.Testing;

namespace Orveline.Engine.Tests.Packages;

public sealed class PackageTests
{
    /// <summary>
    /// Returns the path of the written package. Files ending in .part are marked as parts, which
    /// LoadAll leaves out.
    /// </summary>
    private static string Write(HeadlessGame game, string name, string[] dependencies, params (string Path, string Text)[] files)
    {
        var writer = new PackageWriter(name, dependencies);
        foreach (var (path, text) in files) writer.Add(path, System.Text.Encoding.UTF8.GetBytes(text), isPart: path.EndsWith(".part"));
        var file = Path.Combine(game.Folder, name + ".ab");
        File.WriteAllBytes(file, writer.ToBytes());
        return file;
    }

    [Fact]
    public void AssetsAreFoundByNameAndPathAndOutliveTheirPackage()
    {
        using var game = new HeadlessGame();
        var file = Write(game, "texts", ["fonts"], ("a/one.txt", "1"), ("a/two.json", "{}"), ("a/three.part", "3"));

        var request = Package.OpenLater(file);
        // Not even a small package is ready at once, so callers have to wait for IsDone.
        Assert.False(request.IsDone);
        game.PlayUntil(() => request.IsDone);
        var package = request.Package!;

        Assert.Equal(["fonts"], package.Dependencies);
        // The part a/three.part is missing on purpose, and the names come without folder and
        // ending.
        Assert.Equal(["one", "two"], package.LoadAll().Select(loaded => loaded.Name));
        Assert.Equal("1", package.Load("one"));
        // Loaded by path first and by name afterwards: both ways must lead to one object.
        var two = Template.Load("a/two.json");
        Assert.Same(two, package.Load("two"));
        Assert.Null(package.Load("four"));

        package.Close();
        // Closing the package leaves loaded assets where they are; it takes Unload to make Assets
        // forget them.
        Assert.Same(two, Assets.Find("a/two.json"));
        Assets.Unload(two);
        Assert.Null(Assets.Find("a/two.json"));
        // Unloading doesn't destroy the template: whoever still holds it can create objects from
        // it.
        Assert.Equal("two(Clone)", two.Create().Name);
    }

    [Fact]
    public void ClosingCanGiveTheAssetsBackToo()
    {
        using var game = new HeadlessGame();
        var file = Write(game, "texts", [], ("two.json", "{}"));
        var package = Package.Open(file)!;
        var first = package.Load("two");

        package.Close(unloadsAssets: true);

        Assert.Null(Assets.Find("two.json"));
        // The file is opened again and its asset read anew, so it is a different object than
        // before.
        Assert.NotSame(first, Package.Open(file)!.Load("two"));
    }

    [Fact]
    public void TheSameFilesGiveTheSameBytes()
    {
        using var game = new HeadlessGame();
        // Dependencies and files come in opposite order, and neither may show in the bytes. Both
        // calls write to the same path, so the first result is read before the second replaces it.
        var one = File.ReadAllBytes(Write(game, "p", ["x", "y"], ("a.txt", "1"), ("b.txt", "2")));
        var other = File.ReadAllBytes(Write(game, "p", ["y", "x"], ("b.txt", "2"), ("a.txt", "1")));
        Assert.Equal(one, other);
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("truncated")]
    [InlineData("rubbish")]
    [InlineData("other zip")]
    public void ABrokenPackageIsReportedWithItsPath(string damage)
    {
        using var game = new HeadlessGame();
        var file = Write(game, "p", [], ("a.txt", new string('x', 500)));
        var bytes = File.ReadAllBytes(file);
        switch (damage)
        {
            case "missing": File.Delete(file); break;
            case "empty": File.WriteAllBytes(file, []); break;
            // A zip has its directory at the end, closed by a record of at least 22 bytes. Cutting
            // off 30 removes that record, and nothing in the file can be found any more.
            case "truncated": File.WriteAllBytes(file, bytes[..^30]); break;
            case "rubbish": File.WriteAllBytes(file, new byte[300]); break;
            case "other zip":
                // ZipFile.Open with Create refuses a file that exists. The new zip is sound in
                // itself but has no package.json.
                File.Delete(file);
                using (var zip = System.IO.Compression.ZipFile.Open(file, System.IO.Compression.ZipArchiveMode.Create)) zip.CreateEntry("a.txt");
                break;
        }

        game.ExpectError("p.ab: no readable package");
        Assert.Null(Package.Open(file));
        // A request has to become done on failure too, with a null package; otherwise whoever
        // waits for it would wait forever.
        var later = Package.OpenLater(file);
        game.PlayUntil(() => later.IsDone);
        Assert.Null(later.Package);
    }

    [Fact]
    public void ADamagedFileIsReportedAndThePackageStaysOpen()
    {
        using var game = new HeadlessGame();
        // PNG files are stored as they are, so that a changed byte stays a readable entry.
        var file = Write(game, "p", [], ("a.png", "no picture, but easy to find"), ("b.txt", "2"));
        var bytes = File.ReadAllBytes(file);
        // One byte changes and the length stays, so only a checksum can show the damage.
        bytes[bytes.AsSpan().IndexOf("no picture"u8)] = (byte)'X';
        File.WriteAllBytes(file, bytes);

        game.ExpectError("package p, a.png");
        var package = Package.Open(file)!;
        // The package opens in spite of the damage: a file is checked when it is loaded, and its
        // neighbour b is still readable.
        Assert.Null(package.Load("a"));
        Assert.Equal("2", package.Load("b"));
    }

    /// <summary>
    /// The list is null, names the same path twice or holds a null entry. WriteWithList puts a
    /// proper entry wherever FILE stands.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("""{ "name": "p", "dependencies": [], "files": [FILE, FILE] }""")]
    [InlineData("""{ "name": "p", "dependencies": [], "files": [null] }""")]
    public void APackageWithAWrongListIsReported(string list)
    {
        using var game = new HeadlessGame();
        game.ExpectError("p.ab: no readable package");
        // The size of 1 is right, so the shape of the list is the only thing to complain about.
        Assert.Null(Package.Open(WriteWithList(game, list, size: 1)));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void AFileOfAnotherLengthThanListedIsDamaged(int size)
    {
        using var game = new HeadlessGame();
        // The file really holds one byte. The wrong length doesn't prevent opening; it shows when
        // the file is loaded, and neither a negative length nor one of two gigabytes may end in an
        // exception.
        var package = Package.Open(WriteWithList(game, """{ "name": "p", "dependencies": [], "files": [FILE] }""", size))!;
        game.ExpectError("package p, a.txt");
        Assert.Null(package.Load("a"));
    }

    private static string WriteWithList(HeadlessGame game, string list, int size)
    {
        var path = Path.Combine(game.Folder, "p.ab");
        // Disposed on return, which writes the zip's directory, so the caller gets a finished
        // file.
        using var zip = System.IO.Compression.ZipFile.Open(path, System.IO.Compression.ZipArchiveMode.Create);
        PackageWriter.Write(zip, "a.txt", "1"u8.ToArray());
        var file = $$"""{ "path": "a.txt", "size": {{size}}, "sha256": "" }""";
        PackageWriter.Write(zip, "package.json", System.Text.Encoding.UTF8.GetBytes(list.Replace("FILE", file)));
        return path;
    }

    [Fact]
    public void ThePicturesMeasuresLieBesideIt()
    {
        using var game = new HeadlessGame();
        var writer = new PackageWriter("pictures", []);
        // A PNG of 2 x 2 pixels, drawn one canvas unit wide.
        writer.Add("ui/dot.png", Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACCAYAAABytg0kAAAAEUlEQVR4nGP4z8DwH4QZYAwAR8oH+Rq28akAAAAASUVORK5CYII="));
        // The measures are a part in the picture's folder and name it without its ending.
        writer.Add("ui/slices.json", """{ "dot": { "width": 1, "slice": 0.5 } }"""u8.ToArray(), isPart: true);
        File.WriteAllBytes(Path.Combine(game.Folder, "p.ab"), writer.ToBytes());
        // The package itself isn't needed: as long as it is open, Assets finds its files.
        Package.Open(Path.Combine(game.Folder, "p.ab"));

        var dot = Assets.Load<Sprite>("ui/dot.png");
        // 2 pixels over a width of 1 make 2 pixels per unit, and a slice of 0.5 becomes a border
        // of 0.5 × 2 = 1 pixel.
        Assert.Equal((2, 2f, 1f), (dot.Texture.Width, dot.PixelsPerUnit, dot.Border.Left));
        // The same path gives a sprite or a texture depending on the type asked for, and both
        // share one texture.
        Assert.Same(dot.Texture, Assets.Load<Texture>("ui/dot.png"));
    }

    [Fact]
    public void TheCatalogueNamesEveryNeededPackageOnceAndTheDeepestFirst()
    {
        using var game = new HeadlessGame();
        var file = Path.Combine(game.Folder, "ab");
        // Hall and button need each other, so the search has to end in spite of the circle.
        new PackageCatalog(new Dictionary<string, PackageEntry>
        {
            ["hall"] = new(1, "", ["pictures", "button"]),
            ["button"] = new(1, "", ["pictures", "hall"]),
            ["pictures"] = new(1, "", []),
        }).Save(file);

        // Button needs pictures, so pictures comes first. Hall is reached again through button but
        // is not listed among its own dependencies.
        Assert.Equal(["pictures", "button"], PackageCatalog.Load(file)!.GetAllDependencies("hall"));
        game.ExpectError("no readable catalogue");
        // The first is no valid JSON, the second is valid but holds no catalogue.
        foreach (var broken in new[] { "{", "null" })
        {
            File.WriteAllText(file, broken);
            Assert.Null(PackageCatalog.Load(file));
        }
    }

    [Fact]
    public void AChainOfPackagesMayBeLongerThanTheStack()
    {
        const int length = 200_000;
        // Each package needs the next one and the last needs none. A search that calls itself for
        // each step would run out of stack.
        var chain = Enumerable.Range(0, length).ToDictionary(i => $"{i}", i => new PackageEntry(1, "", i + 1 < length ? [$"{i + 1}"] : []));

        // Every package but the first itself.
        Assert.Equal(length - 1, new PackageCatalog(chain).GetAllDependencies("0").Count);
    }

    [Fact]
    public void AFileThatWouldFillTheMemoryIsRefused()
    {
        using var game = new HeadlessGame();
        game.ExpectError("at most 67108864 allowed");
        var writer = new PackageWriter("p", []);
        // The limit of 67108864 bytes is 64 << 20, so this file is one mebibyte too long. Zeros
        // pack down to very little, so the size of the package on disk gives no warning.
        writer.Add("zeros.bytes", new byte[65 << 20]);
        File.WriteAllBytes(Path.Combine(game.Folder, "p.ab"), writer.ToBytes());

        // The package opens; only loading the file is refused.
        Assert.Null(Package.Open(Path.Combine(game.Folder, "p.ab"))!.Load("zeros"));
    }

    /// <summary>The beginning of a picture, up to its size.</summary>
    [Theory]
    [InlineData("89504E470D0A1A0A0000000D49484452 000055F0 000055F0")]
    [InlineData("FFD8 FFE00004ABCD FFC00011 08 55F0 55F0")]
    public void APictureThatWouldFillTheMemoryIsRefused(string start)
    {
        using var game = new HeadlessGame();
        // Both beginnings give width and height as 0x55F0, which is 22000. No pixels follow, so
        // the refusal has to come from the stated size alone.
        game.ExpectError("22000 x 22000 pixels");

        // A small texture, 16 pixels wide, takes the picture's place. The blanks only set the
        // bytes apart and have to go, since FromHexString rejects them.
        Assert.Equal(16, Texture.Load("huge", Convert.FromHexString(start.Replace(" ", ""))).Width);
    }
}
