/*
 * Checks that the topics of all routes are distinct and well formed, and that message bodies
 * survive packing with gzip while damaged or oversized ones are refused.
 */
using System.IO.Compression;
using System.Text;

namespace Orveline.Protocol.Tests;

public class TopicTests
{
    [Fact]
    public void RoutesCanBeToldApart()
    {
        Assert.Equal(Routes.All.Count, Routes.All.Select(route => route.Topic).Distinct().Count());
        foreach (var route in Routes.All)
        {
            // Cutting six characters leaves "Login/" and the rest, so these topics also have two
            // parts. Empty parts are kept, so a stray double slash fails.
            var name = route.Topic.StartsWith("C//E//Login/") ? route.Topic[6..] : route.Topic;
            Assert.Equal(2, name.Split('/', StringSplitOptions.None).Length);
        }
    }

    [Fact]
    public void BodiesArePackedAndUnpacked()
    {
        var body = Encoding.UTF8.GetBytes("一二三 one two three");
        var packed = GZipUtils.Compress(body);

        Assert.Equal(body, GZipUtils.Decompress(packed));
        Assert.Equal("一二三 one two three", GZipUtils.DecompressToString(packed));
        // What another packer makes, too.
        using var plain = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        Assert.Equal("一二三 one two three", new StreamReader(plain).ReadToEnd());

        byte[] empty = [];
        // Empty input comes back as the same array, while an empty string packs to null.
        Assert.Same(empty, GZipUtils.Compress(empty));
        Assert.Same(empty, GZipUtils.Decompress(empty));
        Assert.Null(GZipUtils.Compress(""));
        Assert.Equal("", GZipUtils.DecompressFromFile("no such file"));
    }

    [Fact]
    public void BodiesThatAreNotWholeAreRefused()
    {
        var packed = GZipUtils.Compress(new byte[1000]);

        // Gzip ends in eight bytes of checksum and length, so cutting nine also damages the packed
        // data.
        Assert.Throws<InvalidDataException>(() => GZipUtils.Decompress(packed[..^9]));
        Assert.Throws<InvalidDataException>(() => GZipUtils.Decompress([1, 2, 3, 4]));
        // Twenty kilobytes that would become twenty megabytes.
        Assert.Throws<InvalidDataException>(() => GZipUtils.Decompress(GZipUtils.Compress(new byte[20 << 20])));
    }
}
