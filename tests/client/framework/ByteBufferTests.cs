/*
 * Pins down the byte layout of ByteBuffer and checks that its readers undo its writers. Writing
 * and reading share one position, so a test rewinds the buffer before it reads what it wrote.
 * Texts that don't fit, reads past the end and the in-place scrambling have their own checks.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class ByteBufferTests
{
    /// <summary>
    /// Numbers go low byte first: -2 is 0xFFFE and becomes FE FF. Fixed-length text is filled up
    /// with zeros, while dynamic text follows a two-byte count of its UTF-8 bytes, which is 3 for
    /// the single character here.
    /// </summary>
    public static TheoryData<Action<ByteBuffer>, byte[]> Writes => new()
    {
        { b => b.WriteInt(1), [1, 0, 0, 0] },
        { b => b.WriteShort(-2), [0xFE, 0xFF] },
        { b => b.WriteFloat(1), [0, 0, 0x80, 0x3F] },
        { b => b.WriteStringFixedLength("ab", 4), [0x61, 0x62, 0, 0] },
        { b => b.WriteStringDynamicLength(""), [0, 0] },
        { b => b.WriteStringDynamicLength("棋"), [3, 0, 0xE6, 0xA3, 0x8B] },
    };

    [Theory]
    [MemberData(nameof(Writes))]
    public void WritesTheseBytes(Action<ByteBuffer> write, byte[] expected)
    {
        var buffer = new ByteBuffer();
        write(buffer);
        buffer.resetPosition();
        Assert.Equal(expected, buffer.ToBytes());
    }

    [Fact]
    public void ReadsBackWhatWasWritten()
    {
        var buffer = new ByteBuffer();
        buffer.WriteULong(ulong.MaxValue - 1);
        buffer.WriteStringDynamicLength("棋子");
        buffer.WriteStringFixedLength("ab", 5);
        buffer.WriteDouble(-0.1);

        buffer.reset();

        Assert.Equal(ulong.MaxValue - 1, buffer.ReadULong());
        Assert.Equal("棋子", buffer.ReadStringDynamicLength());
        Assert.Equal("ab", buffer.ReadStringFixedLength(5));
        Assert.Equal(-0.1, buffer.ReadDouble());
        // At the end of the data a read of raw bytes returns an empty array, but a number can't be
        // made of nothing and throws.
        Assert.Empty(buffer.ReadBytes(3));
        Assert.Throws<EndOfStreamException>(() => buffer.ReadInt());
    }

    [Fact]
    public void ATextThatDoesNotFitWritesNothing()
    {
        var buffer = new ByteBuffer();
        // The character needs three bytes where two are allowed, and 65536 is one more than a
        // two-byte length can hold. Both sizes must be checked before the first byte is written,
        // or the buffer would not stay empty.
        Assert.Throws<ArgumentException>(() => buffer.WriteStringFixedLength("棋", 2));
        Assert.Throws<ArgumentException>(() => buffer.WriteStringDynamicLength(new string('a', 65536)));
        Assert.Empty(buffer.ToBytes());
    }

    [Fact]
    public void MessagesAndScramblingKeepEveryByte()
    {
        var all = Enumerable.Range(0, 256).Select(i => (byte)i).ToArray();
        var buffer = new ByteBuffer();
        buffer.WriteProtoBuf(all);

        buffer.Encryption("钥匙k");
        Assert.NotEqual(all, buffer.ToBytes());
        buffer.Decrypt("钥匙k");

        // The reader takes its byte count from pbLength, so it must be set first.
        buffer.pbLength = 256;
        Assert.Equal(all, buffer.ReadProtoBufLua());
        Assert.True(buffer.isProtoc);
    }
}
