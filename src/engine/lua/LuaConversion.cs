/*
 * Converts a value on the Lua stack by looking at the C# target type first (nullable, enum,
 * primitive) and then at the value's Lua kind. Tables go to ReadList or ReadDictionary, which hand
 * their parts to ReadPart and so back to Read, as deep as the target type asks. Fit only scores
 * how well a value suits a type and converts nothing. Both sides use DictionaryTypes and ItemType
 * to decide which types a table can become.
 */
using System.Collections;

namespace Orveline.Engine;

/// <summary>
/// Turns a script's value into the C# type that asks for it, beyond the plain numbers and texts that
/// <see cref="LuaStack.Read{T}"/> does itself. Nothing is rounded, cut or dropped silently.
/// </summary>
internal static class LuaConversion
{
    /// <summary>
    /// The value stays on the stack. What no case accepts ends in the mismatch at the bottom, nil
    /// for a struct included.
    /// </summary>
    public static object? Read(LuaStack stack, int index, Type type)
    {
        var kind = stack.Kind(index);
        // For int?, nil gives null and 5 gives a boxed int, which unboxes as int? too.
        if (Nullable.GetUnderlyingType(type) is { } underlying)
            return IsNothing(kind) ? null : Read(stack, index, underlying);
        // Reading the underlying type brings its limits along: an enum over byte refuses 256.
        // Enum.ToObject doesn't ask whether the number has a name.
        if (type.IsEnum)
            return Enum.ToObject(type, Read(stack, index, Enum.GetUnderlyingType(type))!);
        if (type.IsPrimitive)
            return ReadPrimitive(stack, index, type);

        switch (kind)
        {
            case var _ when IsNothing(kind) && !type.IsValueType:
                return null;
            case LuaKind.String when type == typeof(byte[]):
                return stack.ReadBytes(index).ToArray();
            case LuaKind.String or LuaKind.Number when type == typeof(string):
                return stack.ReadText(index);
            // An object of an unrelated class fails this test and falls out of the switch to the
            // mismatch.
            case LuaKind.Object when stack.Runtime.Objects.Find(stack, index) is { } value && type.IsInstanceOfType(value):
                return value;
            case LuaKind.Function when type == typeof(LuaFunction):
                return stack.Runtime.KeepFunction(stack, index);
            // ToDelegate throws NotSupportedException for by-ref parameters, for more than four
            // parameters, and for more than three when there is a result.
            case LuaKind.Function when type.IsSubclassOf(typeof(MulticastDelegate)):
                return stack.Runtime.KeepFunction(stack, index).ToDelegate(type);
            case LuaKind.Table when type == typeof(Type) && stack.Runtime.Classes.FindType(stack, index) is { } visible:
                return visible;
            case LuaKind.Table when type == typeof(LuaTable):
                return stack.Runtime.KeepTable(stack, index);
            // The readers push values of their own, which would shift a relative position such as
            // -1, so it is made absolute first.
            case LuaKind.Table when DictionaryTypes(type) is var (keyType, valueType):
                return ReadDictionary(stack, stack.Absolute(index), keyType, valueType);
            case LuaKind.Table when ItemType(type) is { } itemType:
                return ReadList(stack, stack.Absolute(index), itemType, type.IsArray);
        }

        if (type == typeof(object))
            return stack.ReadObject(index);
        throw stack.Mismatch(index, NameOf(type));
    }

    /// <summary>How well a value suits an overload's parameter: 0 not at all, 1 converted, 2 as it is.</summary>
    public static int Fit(LuaStack stack, int index, Type type)
    {
        var kind = stack.Kind(index);
        var underlying = Nullable.GetUnderlyingType(type);
        if (IsNothing(kind)) return type.IsValueType && underlying == null ? 0 : 1;

        type = underlying ?? type;
        // Scores only 1, so that an overload naming the exact type wins over one that takes
        // object.
        if (type == typeof(object)) return 1;

        switch (kind)
        {
            case LuaKind.Boolean:
                return type == typeof(bool) ? 2 : 0;
            case LuaKind.Number:
                // The integer 3 scores 2 for int and 1 for double; 3.5 scores 2 for double and 0
                // for int. Integer types of different size score alike.
                var isFraction = type == typeof(float) || type == typeof(double);
                if (isFraction) return stack.IsInteger(index) ? 1 : 2;
                if (type == typeof(string)) return 1;
                return (type.IsPrimitive || type.IsEnum) && type != typeof(bool) && stack.IsInteger(index) ? 2 : 0;
            case LuaKind.String:
                return type == typeof(string) ? 2 : type == typeof(byte[]) ? 1 : 0;
            case LuaKind.Table:
                return type == typeof(LuaTable) ? 2 : DictionaryTypes(type) != null || ItemType(type) != null ? 1 : 0;
            case LuaKind.Function:
                return type == typeof(LuaFunction) ? 2 : type.IsSubclassOf(typeof(MulticastDelegate)) ? 1 : 0;
            case LuaKind.Object:
                // Find gives null for userdata that isn't ours, and null is an instance of no
                // type, so that scores 0.
                return type.IsInstanceOfType(stack.Runtime.Objects.Find(stack, index)) ? 2 : 0;
            default:
                return 0;
        }
    }

    /// <summary>The types of a dictionary's keys and values; null when it is none.</summary>
    public static (Type Key, Type Value)? DictionaryTypes(Type type) =>
        Arguments(type, typeof(IDictionary<,>)) is [var key, var value] ? (key, value) : null;

    /// <summary>The type of a list's or array's items; null when it is none.</summary>
    public static Type? ItemType(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (type == typeof(IList) || type == typeof(IEnumerable)) return typeof(object);
        if (Arguments(type, typeof(IList<>)) is [var item]) return item;

        // Also what only asks for something to walk through.
        return type is { IsInterface: true, IsGenericType: true } && type.GetGenericArguments() is [var argument]
            && type.IsAssignableFrom(typeof(List<>).MakeGenericType(argument)) ? argument : null;
    }

    /// <summary>
    /// A light userdata counts as no value too, just as LuaJson writes it as null.
    /// </summary>
    private static bool IsNothing(LuaKind kind) => kind is LuaKind.None or LuaKind.Nil or LuaKind.Handle;

    /// <summary>
    /// GetInterfaces leaves out the type itself, so it is put in front; IList&lt;int&gt; would
    /// otherwise not be found. Without a match the array is empty and fails the callers' list
    /// patterns.
    /// </summary>
    private static Type[] Arguments(Type type, Type shape) =>
        type.GetInterfaces().Prepend(type)
            .FirstOrDefault(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == shape)
            ?.GetGenericArguments() ?? [];

    /// <summary>
    /// The casts can't overflow, because ReadInteger gets the target's limits. Lua integers are
    /// signed 64-bit, so a ulong ends at long.MaxValue. A char needs text of exactly one UTF-16
    /// unit: "ab" and "" are mismatches.
    /// </summary>
    private static object ReadPrimitive(LuaStack stack, int index, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean => stack.ReadBoolean(index),
        TypeCode.SByte => (sbyte)stack.ReadInteger(index, sbyte.MinValue, sbyte.MaxValue, "sbyte"),
        TypeCode.Byte => (byte)stack.ReadInteger(index, byte.MinValue, byte.MaxValue, "byte"),
        TypeCode.Int16 => (short)stack.ReadInteger(index, short.MinValue, short.MaxValue, "short"),
        TypeCode.UInt16 => (ushort)stack.ReadInteger(index, ushort.MinValue, ushort.MaxValue, "ushort"),
        TypeCode.Int32 => stack.Read<int>(index),
        TypeCode.UInt32 => stack.Read<uint>(index),
        TypeCode.Int64 => stack.Read<long>(index),
        TypeCode.UInt64 => (ulong)stack.ReadInteger(index, 0, long.MaxValue, "ulong"),
        TypeCode.Single => stack.Read<float>(index),
        TypeCode.Double => stack.Read<double>(index),
        TypeCode.Char when stack.ReadText(index) is [var letter] => letter,
        _ => throw stack.Mismatch(index, NameOf(type)),
    };

    private static IList ReadList(LuaStack stack, int table, Type itemType, bool asArray)
    {
        var length = stack.Length(table);
        var items = Array.CreateInstance(itemType, length);
        // Each level of nesting keeps its values on the stack while deeper ones are read, so each
        // asks for its own room.
        stack.Reserve(4);
        for (var i = 0; i < length; i++)
        {
            stack.GetItem(table, i + 1);
            items.SetValue(ReadPart(stack, table, itemType, $"item {i + 1}"), i);
            stack.Pop();
        }

        // The static type Array makes this one constructor argument; an object[] would be spread
        // out as several.
        return asArray ? items : (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(itemType), items)!;
    }

    private static IDictionary ReadDictionary(LuaStack stack, int table, Type keyType, Type valueType)
    {
        var pairs = (IDictionary)Activator.CreateInstance(typeof(Dictionary<,>).MakeGenericType(keyType, valueType))!;
        stack.Reserve(4);
        // Nil as the key starts the walk. Next then swaps the key on top for the following key and
        // its value.
        stack.PushNil();
        while (stack.Next(table))
        {
            var value = ReadPart(stack, table, valueType, "a value");
            stack.PushCopy(-2); // Reading may turn a key into text in place, which would end the walk.
            pairs[ReadPart(stack, table, keyType, "a key")!] = value;
            // Drops the key's copy and the value; the key itself stays for Next to go on from.
            stack.Pop(2);
        }

        return pairs;
    }

    /// <summary>Reads the top value; a fault is told as one of the whole table's.</summary>
    private static object? ReadPart(LuaStack stack, int table, Type type, string part)
    {
        // The part's position means nothing to the caller, so the error gets the table's. Nested
        // faults add up from the inside out, as in "item 2: item 3: ...". Other exceptions pass
        // unchanged.
        try
        {
            return Read(stack, stack.Count, type);
        }
        catch (LuaArgumentException error)
        {
            throw new LuaArgumentException(table, $"{part}: {error.Message}");
        }
    }

    private static string NameOf(Type type) =>
        LuaConversion.ItemType(type) is { } item ? $"list of {item.Name}" : type.Name;
}
