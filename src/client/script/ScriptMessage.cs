/*
 * Fills generated protobuf messages from Lua tables by walking the schema's descriptor. The public
 * read makes the message and the private one fills it field by field, coming back to itself
 * through readMessage for messages within. Single values pass through readValue and are then set,
 * while readItems adds to lists in place.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Reads messages of the server that the scripts tell in its place: tables with the fields of the schema.</summary>
internal static class ScriptMessage
{
    // What no guided match uses.
    private static readonly HashSet<string> _mayBeMissing = ["fighing", "generateCrit", "isQiSheng", "ninedx", "rank", "skillCrit"];

    /// <summary>A single value that is missing is an error, a list or a message within is not.</summary>
    public static T read<T>(LuaTable table) where T : IMessage<T>, new()
    {
        var message = new T();
        read(table, message);
        return message;
    }

    private static void read(LuaTable table, IMessage message)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // GetValue returns the message's own collection, so adding to it is enough. A null
            // from readValue leaves the field unset.
            if (field.IsRepeated) readItems(table, field, (IList)field.Accessor.GetValue(message));
            else if (readValue(table, field) is { } value) field.Accessor.SetValue(message, value);
        }
    }

    private static void readItems(LuaTable table, FieldDescriptor field, IList items)
    {
        if (field.FieldType == FieldType.Message)
        {
            // Items that aren't tables are passed over, and a missing list yields no rows.
            foreach (var row in SystemTools.toTables(table, field.Name)) items.Add(readMessage(row, field));
        }
        else
        {
            foreach (var number in SystemTools.toUintArray(table, field.Name) ?? []) items.Add(number);
        }
    }

    private static object? readValue(LuaTable table, FieldDescriptor field)
    {
        // The exemption goes by field name alone, so it holds in messages at any depth.
        if (table[field.Name] is var cell && cell == null && _mayBeMissing.Contains(field.Name)) return null;

        // SetValue casts the boxed value to the property's exact type, so each case must yield
        // that type: int for Int32, uint for what falls through.
        return field.FieldType switch
        {
            FieldType.Message => cell is LuaTable inner ? readMessage(inner, field) : null,
            FieldType.Bool => SystemTools.toBool(table, field.Name),
            FieldType.String => SystemTools.toString(table, field.Name),
            FieldType.Int32 => SystemTools.toInt(table, field.Name),
            _ => SystemTools.toUint(table, field.Name),
        };
    }

    private static IMessage readMessage(LuaTable table, FieldDescriptor field)
    {
        var message = field.MessageType.Parser.ParseFrom([]);
        read(table, message);
        return message;
    }
}
