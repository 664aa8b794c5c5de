/*
 * Checks how SystemTools turns cells of Lua tables into C# values, and how it cuts a sprite out of
 * its texture. Row builds a table in the test's own LuaRuntime, and the conversions then look
 * cells up by column name. Three outcomes are kept apart: a value, null for a list that is absent
 * or unusable as a whole, and a FormatException for a cell or element that can't be read. Tests
 * that expect logged errors or use textures open a HeadlessGame.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Script;

public sealed class SystemToolsTests : IDisposable
{
    private readonly LuaRuntime _lua = new();

    public void Dispose() => _lua.Dispose();

    /// <summary>
    /// The cells become the inside of a Lua table constructor. The table belongs to _lua and must
    /// not be used after Dispose.
    /// </summary>
    private LuaTable Row(string cells) => (LuaTable)_lua.Run($"return {{ {cells} }}", "row")[0]!;

    [Fact]
    public void CellsAreReadByTheirText()
    {
        var row = Row("whole = 12.0, text = '7', half = 2.5, negative = -1, yes = true, one = 1, big = 5000000000, comma = '1,5'");

        // A Lua float without a fraction counts as whole: 12.0 is read as 12, and its text is
        // "12", not "12.0".
        Assert.Equal(12, SystemTools.toInt(row, "whole"));
        Assert.Equal(7u, SystemTools.toUint(row, "text"));
        Assert.Equal(5_000_000_000, SystemTools.toLong(row, "big"));
        Assert.Equal(2.5f, SystemTools.toFloat(row, "half"));
        Assert.Equal(12f, SystemTools.toFloat(row, "whole"));
        Assert.Equal("12", SystemTools.toString(row, "whole"));
        // The number 1 means true, whereas the Lua boolean true yields false.
        Assert.True(SystemTools.toBool(row, "one"));
        Assert.False(SystemTools.toBool(row, "yes"));

        // Nothing is rounded, wrapped or guessed: 2.5 and -1 are refused, 5000000000 is above the
        // int limit of 2147483647, and '1,5' becomes neither 1.5 nor 15.
        Assert.Throws<FormatException>(() => SystemTools.toInt(row, "half"));
        Assert.Throws<FormatException>(() => SystemTools.toUint(row, "negative"));
        Assert.Throws<FormatException>(() => SystemTools.toInt(row, "big"));
        Assert.Throws<FormatException>(() => SystemTools.toFloat(row, "comma"));
        Assert.Contains("none: missing", Assert.Throws<FormatException>(() => SystemTools.toBool(row, "none")).Message);
    }

    [Fact]
    public void ListsMayBeMissing()
    {
        var row = Row("ids = { 1, '2', 3.0 }, empty = {}, number = 4, blank = { '', 'a' }, pairs = { { 'a', 1 }, { 'b' } }, wrong = { 1.5 }");

        Assert.Equal([1, 2, 3], SystemTools.toIntArray(row, "ids")!);
        Assert.Equal(["1", "2", "3"], SystemTools.toStringArray(row, "ids")!);
        // With null as the column, the given table is itself the list.
        Assert.Equal([1f, 2, 3], SystemTools.toFloatArray((LuaTable)row["ids"]!, null)!);
        Assert.Equal([["a", "1"], ["b"]], SystemTools.toStringArray2(row, "pairs")!);
        Assert.Null(SystemTools.toUintArray(row, "empty"));
        Assert.Null(SystemTools.toUintArray(row, "number"));
        Assert.Null(SystemTools.toUintArray(row, "none"));
        // The list { '', 'a' } counts as missing, although its second element has text.
        Assert.Null(SystemTools.toStringArray(row, "blank"));
        Assert.Throws<FormatException>(() => SystemTools.toIntArray(row, "wrong"));
        // The elements of ids are plain values where lists are required, so this throws instead of
        // returning null.
        Assert.Throws<FormatException>(() => SystemTools.toStringArray2(row, "ids"));
    }

    [Fact]
    public void AVectorNeedsItsNumberOfParts()
    {
        using var game = new HeadlessGame();
        var row = Row("place = { 1, 2, 3 }, empty = {}");

        Assert.Equal(new Vector3(1, 2, 3), SystemTools.toVector3(row, "place"));
        Assert.Null(SystemTools.toVector3(row, "empty"));
        // Three parts fit neither two nor four: the result is null and an error naming the
        // required number is logged. The empty list above gives null too, but no error is expected
        // for it.
        Assert.Null(SystemTools.toVector2(row, "place"));
        Assert.Null(SystemTools.toVector4(row, "place"));
        game.ExpectError("2个");
        game.ExpectError("4个");
    }

    [Fact]
    public void ASpriteBecomesATextureOfItsPart()
    {
        using var game = new HeadlessGame();
        // Each byte holds its own index. A row is 4 pixels of 4 bytes, so the part at 1,1 starts
        // at 16 + 4 = 20 in row 1 and at 32 + 4 = 36 in row 2, with 8 bytes from each.
        byte[] pixels = [.. Enumerable.Range(0, 4 * 3 * 4).Select(i => (byte)i)];
        var sprite = new Sprite("part", new Texture("atlas", 4, 3, pixels), new RectArea(1, 1, 2, 2));

        var texture = SystemTools.SpriteTotexture2D(sprite)!;

        Assert.Equal([.. pixels[20..28], .. pixels[36..44]], texture.Pixels);
        // Asking again for the same sprite returns the same texture object, not a second copy.
        Assert.Same(texture, SystemTools.SpriteTotexture2D(sprite));
        Assert.Null(SystemTools.SpriteTotexture2D(null));
    }
}
