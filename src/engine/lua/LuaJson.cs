/*
 * Encode walks the value at stack position 1 recursively and writes it as UTF-8 into a buffer,
 * which it then pushes as a Lua string. Decode goes the other way: a forward-only reader steps
 * through the text while PushValue builds tables on the Lua stack. Two rules hold the recursion
 * together: Write leaves the stack as high as it found it, and PushValue adds exactly one value
 * and stops at that value's last token. Failures are thrown as exceptions and leave the stack as
 * it was at that moment.
 */
using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Unicode;

namespace Orveline.Engine;

/// <summary>The module "cjson": tables to JSON text and back, without objects in between.</summary>
internal static class LuaJson
{
    /// <summary>
    /// Both directions recurse in C#, so this limit bounds the C# stack as well as the text.
    /// </summary>
    private const int DeepestNesting = 500;

    private static readonly JsonWriterOptions Plain = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        MaxDepth = DeepestNesting,
    };

    /// <summary>"encode(value)": a table whose keys are 1, 2, 3 and so on becomes an array, an empty one an object.</summary>
    public static void Encode(LuaStack stack)
    {
        var text = new ArrayBufferWriter<byte>();
        // Disposing the writer flushes what it still holds, so the text is complete only after
        // this block.
        using (var writer = new Utf8JsonWriter(text, Plain))
            Write(stack, 1, writer);
        stack.PushBytes(text.WrittenSpan);
    }

    /// <summary>"decode(text)": an array or object becomes a table, null the module's "null".</summary>
    public static void Decode(LuaStack stack)
    {
        var reader = new Utf8JsonReader(stack.ReadBytes(1), new JsonReaderOptions { MaxDepth = DeepestNesting });
        // Moves to the first token; empty text makes the reader throw here.
        reader.Read();
        PushValue(stack, ref reader);
        // Makes the reader look past the value: white space is fine, but "{} 1" is refused.
        if (reader.Read())
            throw new JsonException("more text after the end");
    }

    /// <summary>
    /// The index must be counted from the bottom, as the table walks push values above it.
    /// </summary>
    private static void Write(LuaStack stack, int index, Utf8JsonWriter writer)
    {
        switch (stack.Kind(index))
        {
            case LuaKind.None or LuaKind.Nil or LuaKind.Handle:
                writer.WriteNullValue();
                break;
            case LuaKind.Boolean:
                writer.WriteBooleanValue(stack.Read<bool>(index));
                break;
            // Integers stay long, since a double would turn 9007199254740993 into
            // 9007199254740992.
            case LuaKind.Number when stack.IsInteger(index):
                writer.WriteNumberValue(stack.Read<long>(index));
                break;
            case LuaKind.Number:
                // JSON has no NaN or infinity; the writer throws ArgumentException for them.
                writer.WriteNumberValue(stack.Read<double>(index));
                break;
            case LuaKind.String:
                if (!Utf8.IsValid(stack.ReadBytes(index)))
                    throw new LuaArgumentException(index, "text expected, got other bytes");
                writer.WriteStringValue(stack.ReadBytes(index));
                break;
            case LuaKind.Table:
                // A table that holds itself would go on for ever.
                if (writer.CurrentDepth >= DeepestNesting)
                    throw new JsonException("nested too deeply");
                stack.Reserve(4);
                if (IsSequence(stack, index))
                    WriteArray(stack, index, writer);
                else
                    WriteObject(stack, index, writer);
                break;
            default:
                throw stack.Mismatch(index, "JSON value");
        }
    }

    /// <summary>
    /// Walks the keys and gives up at the first that isn't an integer, or once there are more keys
    /// than the length. With { 10, 20, x = 1 } the length is 2, so "x" ends it.
    /// </summary>
    private static bool IsSequence(LuaStack stack, int table)
    {
        var length = stack.Length(table);
        var count = 0;
        stack.PushNil();
        while (stack.Next(table))
        {
            stack.Pop();
            count++;
            if (count > length || !stack.IsInteger(-1))
            {
                // Leaving in the middle of a walk, the key must go too, or the caller would find
                // one value too many.
                stack.Pop();
                return false;
            }
        }

        return count > 0;
    }

    private static void WriteArray(LuaStack stack, int table, Utf8JsonWriter writer)
    {
        writer.WriteStartArray();
        // A hole within the length is read as nil and so written as null, which keeps later items
        // at their places.
        for (var i = 1; i <= stack.Length(table); i++)
        {
            stack.GetItem(table, i);
            Write(stack, stack.Count, writer);
            stack.Pop();
        }

        writer.WriteEndArray();
    }

    private static void WriteObject(LuaStack stack, int table, Utf8JsonWriter writer)
    {
        writer.WriteStartObject();
        stack.PushNil();
        while (stack.Next(table))
        {
            if (stack.Kind(-2) is not (LuaKind.String or LuaKind.Number))
                throw stack.Mismatch(-2, "JSON key");
            writer.WritePropertyName(stack.ReadText(-2)!);
            Write(stack, stack.Count, writer);
            stack.Pop();
        }

        writer.WriteEndObject();
    }

    private static void PushValue(LuaStack stack, ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.Null:
                // Not nil, because storing nil in a table would drop the entry.
                stack.PushNull();
                break;
            case JsonTokenType.True or JsonTokenType.False:
                stack.Push(reader.GetBoolean());
                break;
            // 5 becomes a Lua integer; 5.0 and 9223372036854775808 don't parse as long and become
            // floats.
            case JsonTokenType.Number when reader.TryGetInt64(out var number):
                stack.Push(number);
                break;
            case JsonTokenType.Number:
                stack.Push(reader.GetDouble());
                break;
            case JsonTokenType.String:
                PushString(stack, ref reader);
                break;
            case JsonTokenType.StartArray:
                stack.Reserve(4);
                stack.PushTable();
                for (var i = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; i++)
                {
                    PushValue(stack, ref reader);
                    stack.SetItem(-2, i);
                }

                break;
            // Only the start of an object is left here, as the reader refuses an end or a name
            // where a value belongs.
            default:
                stack.Reserve(4);
                stack.PushTable();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    PushString(stack, ref reader);
                    reader.Read();
                    PushValue(stack, ref reader);
                    // The stack holds table, key, value. A repeated name overwrites: {"a":1,"a":2}
                    // gives a = 2.
                    stack.Set(-3);
                }

                break;
        }
    }

    private static void PushString(LuaStack stack, ref Utf8JsonReader reader)
    {
        // Escapes such as \n must be decoded first; other text is already the UTF-8 that Lua gets.
        if (reader.ValueIsEscaped)
            stack.PushText(reader.GetString());
        else
            stack.PushBytes(reader.ValueSpan);
    }
}
