/*
 * Compiles a script without running it, dumps the result and walks the dump from front to back to
 * collect the names of its globals. Of compiles and hands the dump to the constructor, which skips
 * the header and reads the outermost function; ReadFunction calls itself for the functions nested
 * in it. The readers share the position of one stream, so the fields must be read or skipped in
 * exactly the order in which Lua 5.4 writes them.
 */
using System.Text;

namespace Orveline.Content.Tests.Build;

/// <summary>
/// The global names that a script reads and writes, wherever in it, as Lua itself understood them: from the compiled
/// script. In there a global is a field of the table "_ENV".
/// </summary>
internal sealed class ScriptGlobals
{
    private const int HeaderBytes = 31;
    /// <summary>
    /// The Lua 5.4 instructions that read and write a field of an upvalue, with a constant as the
    /// key.
    /// </summary>
    private const int GetField = 11, SetField = 15;

    private readonly BinaryReader _dump;

    private ScriptGlobals(byte[] dump)
    {
        _dump = new BinaryReader(new MemoryStream(dump));
        // One byte more than the header, because the outermost function's number of upvalues
        // stands before the function itself.
        Skip(HeaderBytes + 1);
        ReadFunction(isOutermost: true);
    }

    public HashSet<string> Read { get; } = [];

    /// <summary>Written while the script is loaded.</summary>
    public HashSet<string> Defined { get; } = [];

    /// <summary>Written by its functions.</summary>
    public HashSet<string> WrittenLater { get; } = [];

    public static ScriptGlobals Of(ScriptSource script)
    {
        using var lua = new KeraLua.Lua();
        lua.GetGlobal("string");
        lua.GetField(-1, "dump");
        if (lua.LoadString(script.Text, "@" + script.Name) != KeraLua.LuaStatus.OK) throw new ArgumentException(lua.ToString(-1));
        // Calls string.dump on the compiled script. Nothing is stripped, so the upvalues keep the
        // names that ReadFunction needs.
        lua.Call(1, 1);
        return new ScriptGlobals(lua.ToBuffer(-1, callMetamethod: false));
    }

    private void ReadFunction(bool isOutermost)
    {
        ReadText();
        ReadNumber();
        ReadNumber();
        Skip(3);
        var code = ReadList(_dump.ReadUInt32);
        var constants = ReadList(ReadConstant);
        var upvalues = ReadList(() => Skip(3)).Count;
        ReadList(() => ReadFunction(isOutermost: false));
        Skip(ReadNumber());
        ReadList(() => { ReadNumber(); ReadNumber(); });
        ReadList(() => { ReadText(); ReadNumber(); ReadNumber(); });
        var names = ReadList(ReadText);
        if (names.Count != upvalues) throw new InvalidDataException("the compiled script isn't as Lua 5.4 writes it");

        // The names of the upvalues come last in the dump, so the instructions had to wait in a
        // list until here.
        foreach (var instruction in code)
        {
            var (a, b, c) = ((int)(instruction >> 7 & 255), (int)(instruction >> 16 & 255), (int)(instruction >> 24));
            switch (instruction & 127)
            {
                case GetField when names[b] == "_ENV":
                    Read.Add(constants[c]!);
                    break;
                case SetField when names[a] == "_ENV":
                    (isOutermost ? Defined : WrittenLater).Add(constants[b]!);
                    break;
            }
        }
    }

    private string? ReadConstant()
    {
        switch (_dump.ReadByte())
        {
            case 0x03 or 0x13:
                Skip(8);
                // The null holds the place, since instructions find constants by their index.
                return null;
            case 0x04 or 0x14:
                return ReadText();
            default:
                return null;
        }
    }

    private string? ReadText()
    {
        // The size counts one more than the bytes that follow; 0 means no text.
        var size = ReadNumber();
        return size == 0 ? null : Encoding.UTF8.GetString(_dump.ReadBytes(size - 1));
    }

    private List<T> ReadList<T>(Func<T> read) => [.. Enumerable.Range(0, ReadNumber()).Select(_ => read())];

    private List<int> ReadList(Action read) => ReadList(() =>
    {
        read();
        return 0;
    });

    /// <summary>Seven bits a byte, the last one marked.</summary>
    private int ReadNumber()
    {
        for (var number = 0; ;)
        {
            var part = _dump.ReadByte();
            // The higher bits come first: the bytes 1 and 130 give 1 << 7 | 2 = 130.
            number = number << 7 | part & 127;
            if (part > 127) return number;
        }
    }

    private void Skip(int bytes) => _dump.BaseStream.Seek(bytes, SeekOrigin.Current);
}
