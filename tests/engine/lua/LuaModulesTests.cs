/*
 * Checks the JSON, bit and struct modules by running short Lua expressions and comparing the first
 * result with a C# value. The constructor loads them into globals, which the expressions then use
 * by name. Modules of the system are tried separately, since a machine may not have them.
 */
namespace Orveline.Engine.Tests.Lua;

/// <summary>The modules that every script can require.</summary>
public sealed class LuaModulesTests : IDisposable
{
    private readonly LuaRuntime _lua = new();

    public LuaModulesTests() =>
        _lua.Run("json = require 'cjson' safe = require 'cjson.safe' struct = require 'struct' bit = require 'bit'", "test.lua");

    public void Dispose() => _lua.Dispose();

    /// <summary>
    /// Whole numbers come back as long and others as double. 9007199254740993 is 2^53 + 1, which a
    /// double can't hold, so it must have stayed an integer. Results of bit are signed 32-bit
    /// numbers, hence -1 for 0xFFFFFFFF. Unpacking also returns the place after the last byte read:
    /// six bytes give 7.
    /// </summary>
    [Theory]
    [InlineData("json.encode({ 1, 2.5, 'a\\n棋', true, json.null })", """[1,2.5,"a\n棋",true,null]""")]
    [InlineData("json.encode({ a = { 3.0 } })", """{"a":[3]}""")]
    [InlineData("json.encode({})", "{}")]
    [InlineData("json.encode({ [2] = 'b' })", """{"2":"b"}""")]
    [InlineData("json.encode({ [1.5] = 'b' })", """{"1.5":"b"}""")]
    [InlineData("""json.decode('{"a":[1,2,{"b":null}]}').a[3].b == json.null""", true)]
    [InlineData("""#json.decode('"a\\u0000b\\u68cb"')""", 6L)]
    [InlineData("json.decode('9007199254740993')", 9007199254740993L)]
    [InlineData("json.decode('1e2')", 100.0)]
    [InlineData("select(2, safe.decode('[1')) ~= nil and safe.decode('[1') == nil", true)]
    [InlineData("safe.decode('1 2')", null)]
    [InlineData("safe.decode('')", null)]
    [InlineData("safe.encode(print)", null)]
    [InlineData("safe.encode(string.char(255))", null)]   // no text, so no JSON
    [InlineData("bit.band(0xFFFFFFFF, 0xFFFFFFFF)", -1L)]
    [InlineData("bit.bor(1, 2, 4)", 7L)]
    [InlineData("bit.bxor(5, 1)", 4L)]
    [InlineData("bit.bnot(0)", -1L)]
    [InlineData("bit.lshift(1, 31)", -2147483648L)]
    [InlineData("bit.rshift(-1, 28)", 15L)]
    [InlineData("bit.arshift(-16, 2)", -4L)]
    [InlineData("bit.rol(0x80000001, 1)", 3L)]
    [InlineData("bit.ror(1, 1)", -2147483648L)]
    [InlineData("bit.bswap(0x11223344)", 0x44332211L)]
    [InlineData("bit.tohex(255, 4)", "00ff")]
    [InlineData("struct.pack('>I2s', 258, 'ab') == '\\1\\2ab\\0'", true)]
    [InlineData("table.concat({ struct.unpack('>I2sB', '\\1\\2ab\\0\\7') }, ' ')", "258 ab 7 7")]
    [InlineData("table.concat({ struct.unpack('>Bc0I2', struct.pack('>Bc0I2', 3, 'xyz', 5)) }, ' ')", "xyz 5 7")]
    [InlineData("struct.size('<I4I2')", 6L)]
    public void ModulesAnswer(string expression, object? expected) =>
        Assert.Equal(expected, _lua.Run($"return {expression}", "test.lua")[0]);

    [Fact]
    public void AModuleOfTheSystemLoadsOrIsMissingAsUsual()
    {
        _lua.AddSystemModule("lpeg");
        _lua.AddSystemModule("no.such.module");

        // A match of 'aa' ends before place 3. If lpeg isn't installed, the same expression yields
        // the message of require instead.
        var found = _lua.Run("local ok, lpeg = pcall(require, 'lpeg') return ok and lpeg.match(lpeg.P'a'^1, 'aab') or lpeg", "test.lua")[0];
        if (found is not 3L)
            Assert.Contains("module 'lpeg' not found", Assert.IsType<string>(found));
        Assert.Equal(false, _lua.Run("return pcall(require, 'no.such.module')", "test.lua")[0]);
    }

    /// <summary>
    /// Without a check the encoder would go down into the table for ever. The safe variant answers
    /// with nil instead of raising the error.
    /// </summary>
    [Fact]
    public void ATableInsideItselfIsAnErrorInJson() =>
        Assert.Null(_lua.Run("local t = {} t[1] = t return safe.encode(t)", "test.lua")[0]);
}
