using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Unicode;

namespace Orveline.Engine;

/// <summary>
/// The values of one running Lua call: what a script handed over, and what it gets back.
/// <para>
/// Classes marked <see cref="ScriptVisibleAttribute"/> never meet it. It is for modules that take tables apart
/// themselves (JSON, protocol buffers): see <see cref="LuaRuntime.AddModule"/>.
/// Positions count from 1, or from -1 downwards from the top.
/// </para>
/// </summary>
public readonly unsafe struct LuaStack
{
    internal readonly LuaRuntime Runtime;
    internal readonly nint State;

    internal LuaStack(LuaRuntime runtime, nint state)
    {
        Runtime = runtime;
        State = state;
    }

    /// <summary>How many values lie on the stack; at the start of a function, the number of its arguments.</summary>
    public int Count
    {
        get => LuaNative.GetTop(State);
        set => LuaNative.SetTop(State, value);
    }

    public LuaKind Kind(int index) => LuaNative.Type(State, index);

    public bool IsInteger(int index) => LuaNative.IsInteger(State, index) != 0;

    public void Pop(int count = 1) => LuaNative.SetTop(State, -count - 1);

    /// <summary>Makes room for values that stay on the stack. A function has room for 20 without asking.</summary>
    public void Reserve(int values)
    {
        if (LuaNative.CheckStack(State, values) == 0)
            throw new LuaException("too many nested values");
    }

    // ---- Reading ----

    /// <summary>The value as a <typeparamref name="T"/>; one that doesn't fit is an error that names both.</summary>
    public T Read<T>(int index)
    {
        // The compiler keeps only the branch of the type at hand.
        if (typeof(T) == typeof(bool)) return As<bool, T>(ReadBoolean(index));
        if (typeof(T) == typeof(int)) return As<int, T>((int)ReadInteger(index, int.MinValue, int.MaxValue, "int"));
        if (typeof(T) == typeof(uint)) return As<uint, T>((uint)ReadInteger(index, 0, uint.MaxValue, "uint"));
        if (typeof(T) == typeof(long)) return As<long, T>(ReadInteger(index, long.MinValue, long.MaxValue, "long"));
        if (typeof(T) == typeof(float)) return As<float, T>((float)ReadNumber(index));
        if (typeof(T) == typeof(double)) return As<double, T>(ReadNumber(index));
        if (typeof(T) == typeof(string)) return (T)(object)ReadText(index)!;
        if (typeof(T) == typeof(object)) return (T)ReadObject(index)!;
        return (T)LuaConversion.Read(this, index, typeof(T))!;
    }

    /// <summary>The bytes of a Lua string as they are. They stay valid while the string lies on the stack.</summary>
    public ReadOnlySpan<byte> ReadBytes(int index)
    {
        if (Kind(index) != LuaKind.String)
            throw Mismatch(index, "string");

        nint length;
        var start = LuaNative.ToString(State, index, &length);
        return new ReadOnlySpan<byte>(start, checked((int)length));
    }

    /// <summary>
    /// The value as C# sees it by itself: bool, long, double, string, <see cref="LuaTable"/>,
    /// <see cref="LuaFunction"/> or the object behind a handle. A string that isn't text comes as a byte array.
    /// </summary>
    public object? ReadObject(int index)
    {
        switch (Kind(index))
        {
            case LuaKind.None:
            case LuaKind.Nil:
            case LuaKind.Handle:
                return null;
            case LuaKind.Boolean:
                return LuaNative.ToBoolean(State, index) != 0;
            case LuaKind.Number:
                if (IsInteger(index))
                    return LuaNative.ToInteger(State, index, null);
                return LuaNative.ToNumber(State, index, null);
            case LuaKind.String:
                var bytes = ReadBytes(index);
                return Utf8.IsValid(bytes) ? Encoding.UTF8.GetString(bytes) : bytes.ToArray();
            case LuaKind.Table:
                return Runtime.KeepTable(this, index);
            case LuaKind.Function:
                return Runtime.KeepFunction(this, index);
            case LuaKind.Object:
                return Runtime.Objects.Find(this, index) ?? throw Mismatch(index, "object");
            default:
                throw Mismatch(index, "value");
        }
    }

    /// <summary>The object that a member is asked of; null when it is none.</summary>
    internal object? ReadSelf() => Runtime.Objects.Find(this, 1);

    /// <summary>The same for a value type: the box it lies in.</summary>
    internal object ReadBox(Type type) => ReadSelf() is { } box && box.GetType() == type ? box : RefuseSelf(type);

    internal object RefuseSelf(Type expected) => throw Mismatch(1, expected.Name);

    internal bool ReadBoolean(int index)
    {
        if (Kind(index) != LuaKind.Boolean)
            throw Mismatch(index, "bool");
        return LuaNative.ToBoolean(State, index) != 0;
    }

    internal long ReadInteger(int index, long least, long most, string type)
    {
        int isInteger;
        // The Lua library would also take the digits of a string, so the kind is asked first.
        if (Kind(index) != LuaKind.Number)
            throw Mismatch(index, type);
        var value = LuaNative.ToInteger(State, index, &isInteger);
        if (isInteger == 0 || value < least || value > most)
            throw new LuaArgumentException(index, $"{type} expected, got {NumberText(index)}");
        return value;
    }

    internal double ReadNumber(int index)
    {
        if (Kind(index) != LuaKind.Number)
            throw Mismatch(index, "number");
        return LuaNative.ToNumber(State, index, null);
    }

    /// <summary>A string, a number in its shortest form, or null for nil.</summary>
    internal string? ReadText(int index)
    {
        switch (Kind(index))
        {
            case LuaKind.String: return Encoding.UTF8.GetString(ReadBytes(index));
            case LuaKind.Number: return NumberText(index);
            case LuaKind.None or LuaKind.Nil: return null;
            default: throw Mismatch(index, "string");
        }
    }

    internal LuaArgumentException Mismatch(int index, string expected) =>
        new(index, $"{expected} expected, got {Describe(index)}");

    // 12.0 reads "12": Lua's own text would be "12.0", which no integer parser takes.
    private string NumberText(int index) => IsInteger(index)
        ? LuaNative.ToInteger(State, index, null).ToString(CultureInfo.InvariantCulture)
        : LuaNative.ToNumber(State, index, null).ToString(CultureInfo.InvariantCulture);

    private string Describe(int index) => Kind(index) switch
    {
        LuaKind.None => "nothing",
        LuaKind.Handle => "null",
        LuaKind.Object => Runtime.Objects.Find(this, index)?.GetType().Name ?? "object",
        var kind => kind.ToString().ToLowerInvariant(),
    };

    // ---- Writing ----

    /// <summary>Puts a value on top; see <see cref="PushObject"/> for what becomes what.</summary>
    public void Push<T>(T value)
    {
        if (typeof(T) == typeof(bool)) LuaNative.PushBoolean(State, As<T, bool>(value) ? 1 : 0);
        else if (typeof(T) == typeof(int)) LuaNative.PushInteger(State, As<T, int>(value));
        else if (typeof(T) == typeof(uint)) LuaNative.PushInteger(State, As<T, uint>(value));
        else if (typeof(T) == typeof(long)) LuaNative.PushInteger(State, As<T, long>(value));
        else if (typeof(T) == typeof(float)) LuaNative.PushNumber(State, As<T, float>(value));
        else if (typeof(T) == typeof(double)) LuaNative.PushNumber(State, As<T, double>(value));
        else if (typeof(T).IsValueType && Nullable.GetUnderlyingType(typeof(T)) is null && !typeof(T).IsPrimitive && !typeof(T).IsEnum)
            Runtime.Objects.PushValue(this, value!);
        else PushObject(value);
    }

    /// <summary>
    /// Numbers and enums become numbers, text and byte arrays strings, references their Lua value,
    /// and every other object a handle: the same object gives the same handle.
    /// </summary>
    public void PushObject(object? value)
    {
        switch (value)
        {
            case null: PushNil(); break;
            case string text: PushText(text); break;
            case bool flag: LuaNative.PushBoolean(State, flag ? 1 : 0); break;
            case int number: LuaNative.PushInteger(State, number); break;
            case long number: LuaNative.PushInteger(State, number); break;
            case uint number: LuaNative.PushInteger(State, number); break;
            case float number: LuaNative.PushNumber(State, number); break;
            case double number: LuaNative.PushNumber(State, number); break;
            case byte[] bytes: PushBytes(bytes); break;
            case LuaReference reference: reference.Push(this); break;
            case Delegate { Target: LuaFunction function } callback when callback.HasSingleTarget: function.Push(this); break;
            case Enum or byte or sbyte or short or ushort:
                LuaNative.PushInteger(State, Convert.ToInt64(value, CultureInfo.InvariantCulture));
                break;
            case ulong number when number <= long.MaxValue: LuaNative.PushInteger(State, (long)number); break;
            case ulong or decimal:
                LuaNative.PushNumber(State, Convert.ToDouble(value, CultureInfo.InvariantCulture));
                break;
            case char letter: PushText(letter.ToString()); break;
            // The core's box stays its own: scripts get a copy, as C# code would.
            case ValueType: Runtime.Objects.PushValue(this, RuntimeHelpers.GetObjectValue(value)!); break;
            default: Runtime.Objects.Push(this, value); break;
        }
    }

    public void PushNil() => LuaNative.PushNil(State);

    public void PushBytes(ReadOnlySpan<byte> bytes)
    {
        fixed (byte* start = bytes)
            LuaNative.PushString(State, start, bytes.Length);
    }

    [SkipLocalsInit]
    public void PushText(ReadOnlySpan<char> text)
    {
        const int onStack = 512;
        if (text.Length * 3 <= onStack)
        {
            Span<byte> bytes = stackalloc byte[onStack];
            PushBytes(bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
            return;
        }

        var longer = new byte[Encoding.UTF8.GetByteCount(text)];
        Encoding.UTF8.GetBytes(text, longer);
        PushBytes(longer);
    }

    /// <summary>The "null" that a table can hold where nil would mean "no such key".</summary>
    public void PushNull() => LuaNative.PushLightUserData(State, 0);

    public void PushCopy(int index) => LuaNative.PushValue(State, index);

    // ---- Tables, without the scripts' metamethods ----

    /// <summary>Puts a new table on top. The numbers are only hints that save regrowing.</summary>
    public void PushTable(int items = 0, int fields = 0) => LuaNative.CreateTable(State, items, fields);

    /// <summary>Takes the top value off and stores it in the table under the name.</summary>
    public void SetField(int table, ReadOnlySpan<char> name)
    {
        table = Absolute(table);
        PushText(name);
        LuaNative.Rotate(State, -2, 1);
        LuaNative.RawSet(State, table);
    }

    /// <summary>Takes key and value (on top) off and stores them in the table.</summary>
    public void Set(int table) => LuaNative.RawSet(State, table);

    /// <summary>Takes the top value off and stores it at the position, counted from 1.</summary>
    public void SetItem(int table, long position) => LuaNative.RawSetIndex(State, table, position);

    /// <summary>Puts the item at the position, counted from 1, on top.</summary>
    public LuaKind GetItem(int table, long position) => LuaNative.RawGetIndex(State, table, position);

    public int Length(int table) => checked((int)LuaNative.RawLength(State, table));

    /// <summary>
    /// Walks a table: start with nil on top; each call takes the last key off and puts the next key and its value on.
    /// False at the end, with nothing left on the stack. The table must not change meanwhile.
    /// </summary>
    public bool Next(int table) => LuaNative.Next(State, table) != 0;

    internal int Absolute(int index) => index > 0 || index <= LuaNative.Registry ? index : Count + index + 1;

    [return: NotNullIfNotNull(nameof(value))]
    private static TTo As<TFrom, TTo>(TFrom value) => Unsafe.As<TFrom, TTo>(ref value);
}
