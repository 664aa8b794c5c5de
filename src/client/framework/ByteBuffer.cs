using System.Text;
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// Bytes with one position for reading and writing. Numbers are little-endian, texts UTF-8.
/// The scripts build their server messages in it.
/// </summary>
[ScriptVisible]
public sealed class ByteBuffer
{
    private readonly MemoryStream _stream;
    private readonly BinaryWriter _writer;
    private readonly BinaryReader _reader;
    private bool _isProtoc;

    /// <summary>An empty buffer that grows.</summary>
    public ByteBuffer() : this(new MemoryStream())
    {
    }

    /// <summary>A buffer of fixed size over the given array: writing changes the array.</summary>
    public ByteBuffer(byte[] data) : this(new MemoryStream(data))
    {
    }

    private ByteBuffer(MemoryStream stream)
    {
        _stream = stream;
        _writer = new BinaryWriter(_stream, Encoding.UTF8);
        _reader = new BinaryReader(_stream, Encoding.UTF8);
    }

    /// <summary>Whether a protocol message was written.</summary>
    public bool isProtoc => _isProtoc;

    /// <summary>How many bytes the next <see cref="ReadProtoBufLua"/> takes.</summary>
    public ushort pbLength { get; set; }

    public void resetPosition() => _stream.Position = 0;

    public void reset() => resetPosition();

    /// <summary>A copy of the whole contents, wherever the position is.</summary>
    public byte[] ToBytes() => _stream.ToArray();

    public void Close()
    {
        _writer.Close();
        _reader.Close();
    }

    public void Flush() => _writer.Flush();

    public void WriteSByte(sbyte v) => _writer.Write(v);

    public void WriteByte(byte v) => _writer.Write(v);

    public void WriteShort(short v) => _writer.Write(v);

    public void WriteUShort(ushort v) => _writer.Write(v);

    public void WriteInt(int v) => _writer.Write(v);

    public void WriteUInt(uint v) => _writer.Write(v);

    public void WriteLong(long v) => _writer.Write(v);

    public void WriteULong(ulong v) => _writer.Write(v);

    public void WriteFloat(float v) => _writer.Write(v);

    public void WriteDouble(double v) => _writer.Write(v);

    /// <summary>The text, filled up with zero bytes.</summary>
    public void WriteStringFixedLength(string v, int byteLen)
    {
        var text = Encoding.UTF8.GetBytes(v);
        if (text.Length > byteLen)
            throw new ArgumentException($"The text takes {text.Length} bytes, its field has {byteLen}", nameof(v));

        _writer.Write(text);
        _writer.Write(new byte[byteLen - text.Length]);
    }

    /// <summary>The text behind the 16-bit count of its bytes.</summary>
    public void WriteStringDynamicLength(string v)
    {
        var text = Encoding.UTF8.GetBytes(v);
        if (text.Length > ushort.MaxValue)
            throw new ArgumentException($"The text takes {text.Length} bytes, at most {ushort.MaxValue} fit", nameof(v));

        _writer.Write((ushort)text.Length);
        _writer.Write(text);
    }

    public void WriteBytes(byte[] v) => _writer.Write(v);

    /// <summary>A message that the scripts have coded. Its bytes are no text: they must not pass through one.</summary>
    public void WriteProtoBuf(byte[] luaData)
    {
        _writer.Write(luaData);
        _isProtoc = true;
    }

    public sbyte ReadSByte() => _reader.ReadSByte();

    public byte ReadByte() => _reader.ReadByte();

    public short ReadShort() => _reader.ReadInt16();

    public ushort ReadUShort() => _reader.ReadUInt16();

    public int ReadInt() => _reader.ReadInt32();

    public uint ReadUInt() => _reader.ReadUInt32();

    public long ReadLong() => _reader.ReadInt64();

    public ulong ReadULong() => _reader.ReadUInt64();

    public float ReadFloat() => _reader.ReadSingle();

    public double ReadDouble() => _reader.ReadDouble();

    public string ReadStringFixedLength(int n)
    {
        var text = new byte[n];
        _stream.ReadExactly(text);
        return Encoding.UTF8.GetString(text).TrimEnd('\0');
    }

    public string ReadStringDynamicLength() => ReadStringFixedLength(ReadUShort());

    /// <summary>Up to n bytes: fewer at the end of the contents.</summary>
    public byte[] ReadBytes(int n) => _reader.ReadBytes(n);

    /// <summary>The next <see cref="pbLength"/> bytes, for the scripts to decode.</summary>
    public byte[] ReadProtoBufLua()
    {
        var message = new byte[pbLength];
        _stream.ReadExactly(message);
        return message;
    }

    /// <summary>Scrambles the whole contents. This hides them from a glance, not from an attacker.</summary>
    public void Encryption(string key) => transform(key, (b, k) => (b ^ k) + k);

    /// <summary>Takes back <see cref="Encryption"/> with the same key.</summary>
    public void Decrypt(string key) => transform(key, (b, k) => (b - k) ^ k);

    private void transform(string key, Func<byte, byte, int> change)
    {
        if (key.Length == 0) throw new ArgumentException("A key is needed", nameof(key));

        var keyBytes = Encoding.UTF8.GetBytes(key);
        var contents = ToBytes();
        for (var i = 0; i < contents.Length; i++)
            contents[i] = unchecked((byte)change(contents[i], keyBytes[i % keyBytes.Length]));

        resetPosition();
        _writer.Write(contents);
        resetPosition();
    }
}
