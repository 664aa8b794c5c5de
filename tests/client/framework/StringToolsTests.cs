/*
 * Checks the helpers that turn table texts and XML attributes into lists, vectors and flags, along
 * with a small text cipher. Malformed input isn't treated alike: some helpers return null or a
 * zero vector while others throw, and the tests pin down which does what.
 */
using System.Numerics;
using System.Xml;
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class StringToolsTests
{
    [Fact]
    public void ListsFromTexts()
    {
        // A lone "0" stands for no list and gives null, while "0,0" is a list of two zeros. An
        // empty text is one empty piece, fine as a string but not as a number.
        Assert.Null(StringTools.toIntArray("0", ','));
        Assert.Equal([0, 0], StringTools.toIntArray("0,0", ',')!);
        Assert.Equal([5], StringTools.toUintArray("5", ',')!);
        Assert.Equal([""], StringTools.toArray("", ',')!);
        Assert.Equal([1.5f, -2], StringTools.toFloatQueue("1.5|-2", '|')!);
        Assert.Null(StringTools.toStringQueue("0", '|'));
        Assert.Throws<FormatException>(() => StringTools.toIntArray("", ','));
    }

    [Fact]
    public void VectorsNeedTheirExactNumberOfPieces()
    {
        Assert.Equal(new Vector3(1, 2, 3), StringTools.toVector3("1,2,3", ','));
        // A wrong number of pieces gives the zero vector and no exception.
        Assert.Equal(Vector3.Zero, StringTools.toVector3("1,2", ','));
        Assert.Equal([new Vector2(1, 2), new Vector2(3, 4)], StringTools.toVector2Array("1,2;3,4", ';', ',')!);
        Assert.Null(StringTools.toVector2Array("0", ';', ','));
    }

    [Theory]
    [InlineData("1", true)]
    [InlineData("true", true)]
    [InlineData("0", false)]
    [InlineData("yes", null)]
    public void Flags(string text, bool? expected)
    {
        if (expected == null)
            Assert.Throws<FormatException>(() => StringTools.toBoolean(text));
        else
            Assert.Equal(expected, StringTools.toBoolean(text));
    }

    [Fact]
    public void AttributesMustBeThere()
    {
        var document = new XmlDocument();
        document.LoadXml("<role speed='1.5' name=''/>");
        var role = document.DocumentElement!;

        Assert.Equal(1.5f, StringTools.toFloat(role, "speed"));
        // The attribute exists but is empty, which counts as missing. The text is found in
        // ParamName because the one-argument constructor of ArgumentNullException takes the
        // parameter name.
        var missing = Assert.Throws<ArgumentNullException>(() => StringTools.toString(role, "name"));
        Assert.Equal("XML 表里找不到属性:name", missing.ParamName);
    }

    [Fact]
    public void TheCipherTakesItselfBack()
    {
        var hidden = StringTools.TextEncrypt("地址 http://example", "密k");
        Assert.Equal("地址 http://example", StringTools.TextDecrypt(hidden, "密k"));
        // Each character is combined with the key by XOR, so the same key undoes it. The
        // one-character key serves for both letters: 0x61 ^ 0x6B is 0x0A and 0x62 ^ 0x6B is 0x09.
        Assert.Equal([0x61 ^ 0x6B, 0x62 ^ 0x6B], StringTools.TextEncrypt("ab", "k"));
    }
}
