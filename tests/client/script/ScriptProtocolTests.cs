/*
 * Checks the Lua module pb by comparing its bytes with those of the generated protobuf classes.
 * The constructor prepares a fresh LuaRuntime for every test case and leaves the module in the
 * global pb. Tests hand over reference bytes as Lua globals, and Ask brings the result of a Lua
 * expression back to C#. Comparing inside Lua keeps binary strings from being converted on the
 * way.
 */
using Google.Protobuf;
using Orveline.Engine;
using Protobuf;

namespace Orveline.Client.Tests.Script;

/// <summary>The scripts' codec against the generated classes.</summary>
public sealed class ScriptProtocolTests : IDisposable
{
    private readonly LuaRuntime _lua = new();

    public ScriptProtocolTests()
    {
        // Has to come before the script below, whose require 'pb' needs the module to be known.
        ScriptProtocol.Open(_lua);
        _lua.Run("pb = require 'pb'", "test.lua");
    }

    public void Dispose() => _lua.Dispose();

    /// <summary>
    /// Takes only the first value that the expression returns. A Lua error leaves as LuaException,
    /// which the test of mistakes relies on.
    /// </summary>
    private object? Ask(string expression) => _lua.Run($"return {expression}", "test.lua")[0];

    [Fact]
    public void MessagesMatchTheGeneratedClasses()
    {
        _lua["reply"] = new Result { ErrorCode = -3, Params = "棋" }.ToByteArray();

        Assert.Equal("-3 棋", Ask("pb.decode('Result', reply).errorCode .. ' ' .. pb.decode('Result', reply).params"));
        Assert.Equal(true, Ask("pb.encode('Result', { errorCode = -3, params = '棋' }) == reply"));
        // Fields at their default value are not written, so an empty table gives no bytes. Read
        // back, no bytes give 0 and an empty text, and the "0 " below ends in the space that joins
        // them.
        Assert.Equal("", Ask("pb.encode('Result', {})"));
        Assert.Equal("0 ", Ask("pb.decode('Result', '').errorCode .. ' ' .. pb.decode('Result', '').params"));
    }

    [Fact]
    public void MapsListsAndBytesKeepEverything()
    {
        // The body holds a zero byte and bytes that are not valid UTF-8, so it would be damaged if
        // treated as text. The largest uint would turn negative if it passed through a 32-bit int.
        var frame = new FrameInfo { Msgs = { new OneMsg { MsgName = "m", MsgBody = ByteString.CopyFrom(0x00, 0x80, 0xFF) } } };
        _lua["expected"] = new TotalFrame { Frames = { [7] = frame }, MaxFrameID = uint.MaxValue }.ToByteArray();

        _lua.Run("""
            sent = pb.encode('TotalFrame', {
                frames = { [7] = { msgs = { { msgName = 'm', msgBody = '\x00\x80\xFF' } } } },
                maxFrameID = 4294967295,
            })
            received = pb.decode('TotalFrame', sent)
            """, "test.lua");

        Assert.Equal(true, Ask("sent == expected"));
        Assert.Equal(true, Ask("received.frames[7].msgs[1].msgBody == '\\x00\\x80\\xFF' and received.maxFrameID == 4294967295"));
    }

    /// <summary>
    /// Names are case-sensitive, and a nested mistake is reported under the inner message,
    /// FrameInfo, not TotalFrame. In the last case Lua reads \8 as one byte of value 8, which
    /// announces field 1 as a varint whose value never follows.
    /// </summary>
    [Theory]
    [InlineData("pb.encode('Nothing', {})", "no message is called \"Nothing\"")]
    [InlineData("pb.encode('Result', { errorcode = 1 })", "Result has no field \"errorcode\"")]
    [InlineData("pb.encode('Result', { errorCode = 1.5 })", "Result.errorCode: int expected, got 1.5")]
    [InlineData("pb.encode('TotalFrame', { frames = { [1] = { msgs = 5 } } })", "FrameInfo.msgs: a table expected")]
    [InlineData("pb.decode('Result', '\\8')", "Result")]
    public void AMistakeNamesMessageAndField(string expression, string problem) =>
        Assert.Contains(problem, Assert.Throws<LuaException>(() => Ask(expression)).Message);
}
