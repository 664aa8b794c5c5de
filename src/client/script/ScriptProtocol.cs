/*
 * Turns Lua tables into protobuf bytes and back, working from descriptors found at run time. Both
 * encode and decode start in find, which makes an empty message for the name in argument 1. Then
 * encode fills it through read and readField, while decode merges the bytes in and lays the result
 * out through push and pushValue. Both directions recurse for messages within messages on the one
 * Lua stack, so a helper has to take off what it pushed, apart from its result.
 */
using System.Collections;
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Orveline.Engine;
using Orveline.Protocol;

namespace Orveline.Client;

/// <summary>
/// The scripts' module "pb": messages of the server as tables, by the same schemas as the generated classes.
/// <code>
/// local pb = require "pb"
/// local bytes = pb.encode("MailListReq", { languageType = 1 })
/// local result = pb.decode("Result", bytes)     -- fields left out have their default value
/// local route = pb.route("Hall/getMessage")     -- { message = "GetCustomInfoReq", reply = "GetCustomInfoRes" }
/// </code>
/// A message inside another is named "Outer.Inner". A field that the schema doesn't have is an error.
/// </summary>
internal static class ScriptProtocol
{
    /// <summary>
    /// Lazy keeps a failure of its factory too: if findMessages throws once, later lookups throw
    /// the same error.
    /// </summary>
    private static readonly Lazy<Dictionary<string, MessageDescriptor>> _messages = new(findMessages);

    /// <summary>
    /// ToDictionary throws on a repeated topic, so topics must be unique.
    /// </summary>
    private static readonly Lazy<Dictionary<string, Route>> _routes = new(() => Routes.All.ToDictionary(route => route.Topic));

    public static void Open(LuaRuntime lua) => lua.AddModule("pb", ("encode", encode), ("decode", decode), ("route", route));

    private static void encode(LuaStack stack)
    {
        var message = find(stack);
        // With nil as the second argument no field is set, and the message encodes to zero bytes.
        if (stack.Kind(2) > LuaKind.Nil) read(stack, 2, message);
        stack.PushBytes(message.ToByteArray());
    }

    private static void decode(LuaStack stack)
    {
        var message = find(stack);
        try
        {
            message.MergeFrom(stack.ReadBytes(2).ToArray());
        }
        catch (InvalidProtocolBufferException error)
        {
            throw new ArgumentException($"{message.Descriptor.Name}: {error.Message}", error);
        }

        push(stack, message);
    }

    /// <summary>Which messages travel on a route; nil where its body is empty, or no reply comes.</summary>
    private static void route(LuaStack stack)
    {
        var topic = stack.Read<string>(1);
        if (!_routes.Value.TryGetValue(topic, out var found)) throw new ArgumentException($"no route is called \"{topic}\"");

        stack.PushTable(0, 2);
        stack.PushObject(found.Message?.Name);
        stack.SetField(-2, "message");
        stack.PushObject(found.Reply?.Name);
        stack.SetField(-2, "reply");
    }

    private static IMessage find(LuaStack stack)
    {
        var name = stack.Read<string>(1);
        return _messages.Value.TryGetValue(name, out var descriptor)
            ? create(descriptor)
            : throw new ArgumentException($"no message is called \"{name}\"");
    }

    private static Dictionary<string, MessageDescriptor> findMessages()
    {
        const string holderEnding = "Reflection";
        // The protobuf compiler generates a class with this ending for each schema file, its
        // descriptor in a static property. OfType drops classes where that property is absent or
        // holds something else.
        var files = typeof(Protobuf.Result).Assembly.GetTypes()
            .Where(type => type.Name.EndsWith(holderEnding, StringComparison.Ordinal))
            .Select(type => type.GetProperty("Descriptor", BindingFlags.Public | BindingFlags.Static)?.GetValue(null))
            .OfType<FileDescriptor>();

        var messages = new Dictionary<string, MessageDescriptor>();
        var waiting = new Queue<MessageDescriptor>(files.SelectMany(file => file.MessageTypes));
        while (waiting.TryDequeue(out var message))
        {
            // Cuts off the package and the dot after it: with package "a.b", of length 3,
            // "a.b.Outer.Inner" is cut at 4 and leaves "Outer.Inner". Add throws if two packages
            // share a name.
            messages.Add(message.FullName[(message.File.Package.Length + 1)..], message);
            foreach (var nested in message.NestedTypes) waiting.Enqueue(nested);
        }

        return messages;
    }

    /// <summary>
    /// The type is known only by its descriptor, so its parser makes the instance: parsing no bytes
    /// gives a message with no field set.
    /// </summary>
    private static IMessage create(MessageDescriptor descriptor) => descriptor.Parser.ParseFrom([]);

    // ---- Table to message ----

    private static void read(LuaStack stack, int table, IMessage message)
    {
        if (stack.Kind(table) != LuaKind.Table)
            throw new ArgumentException($"{message.Descriptor.Name}: a table expected");

        stack.Reserve(6);
        stack.PushNil();
        while (stack.Next(table))
        {
            // A key that is no text, such as the 1 of a list item, counts as an unknown field, so
            // { 5 } is refused.
            var field = stack.Kind(-2) == LuaKind.String ? message.Descriptor.FindFieldByName(stack.Read<string>(-2)) : null;
            if (field == null)
                throw new ArgumentException($"{message.Descriptor.Name} has no field \"{stack.ReadObject(-2)}\"");

            // Count is the value's index from the bottom, which still holds when nested reads push
            // more; -1 would then mean another value.
            readField(stack, stack.Count, field, message);
            // Only the value goes, because Next needs the key to find the following pair.
            stack.Pop();
        }
    }

    private static void readField(LuaStack stack, int value, FieldDescriptor field, IMessage message)
    {
        // Each level adds its message and field on the way out, so a failure deep inside names its
        // whole path, as in "A.items: B.count: ...".
        try
        {
            // Protobuf counts a map as repeated too, so IsMap must be asked before the cast to a
            // list. Lists and maps are the message's own and are filled in place.
            if (!field.IsRepeated)
                field.Accessor.SetValue(message, readValue(stack, value, field));
            else if (stack.Kind(value) != LuaKind.Table)
                throw new ArgumentException("a table expected");
            else if (field.IsMap)
                readPairs(stack, value, field.MessageType, (IDictionary)field.Accessor.GetValue(message));
            else
                readItems(stack, value, field, (IList)field.Accessor.GetValue(message));
        }
        catch (Exception error)
        {
            throw new ArgumentException($"{message.Descriptor.Name}.{field.Name}: {error.Message}", error);
        }
    }

    private static void readItems(LuaStack stack, int table, FieldDescriptor field, IList items)
    {
        for (var i = 1; i <= stack.Length(table); i++)
        {
            stack.GetItem(table, i);
            items.Add(readValue(stack, stack.Count, field));
            stack.Pop();
        }
    }

    private static void readPairs(LuaStack stack, int table, MessageDescriptor entry, IDictionary pairs)
    {
        stack.Reserve(4);
        stack.PushNil();
        while (stack.Next(table))
        {
            var (key, value) = (stack.Count - 1, stack.Count);
            // A protobuf map entry is a message with the key as field 1 and the value as field 2.
            // The indexer replaces an equal key, where Add would throw.
            pairs[readValue(stack, key, entry.FindFieldByNumber(1))] = readValue(stack, value, entry.FindFieldByNumber(2));
            stack.Pop();
        }
    }

    private static object readValue(LuaStack stack, int index, FieldDescriptor field)
    {
        switch (field.FieldType)
        {
            case FieldType.Message:
                var message = create(field.MessageType);
                read(stack, index, message);
                return message;
            // Accessors cast to the field's exact type, so a plain int won't do for an enum.
            // ToObject also accepts numbers that the enum doesn't name.
            case FieldType.Enum: return Enum.ToObject(field.EnumType.ClrType, stack.Read<int>(index));
            case FieldType.Bool: return stack.Read<bool>(index);
            case FieldType.String: return stack.Read<string>(index);
            case FieldType.Bytes: return ByteString.CopyFrom(stack.ReadBytes(index));
            case FieldType.Float: return stack.Read<float>(index);
            case FieldType.Double: return stack.Read<double>(index);
            case FieldType.Int32 or FieldType.SInt32 or FieldType.SFixed32: return stack.Read<int>(index);
            case FieldType.UInt32 or FieldType.Fixed32: return stack.Read<uint>(index);
            case FieldType.UInt64 or FieldType.Fixed64: return stack.Read<ulong>(index);
            // Serves the signed 64-bit kinds: Int64, SInt64 and SFixed64.
            default: return stack.Read<long>(index);
        }
    }

    // ---- Message to table ----

    private static void push(LuaStack stack, IMessage message)
    {
        // One level holds up to four values at once: the message's table, a map's table, a key and
        // its value. A message within reserves its own slots.
        stack.Reserve(6);
        var fields = message.Descriptor.Fields.InDeclarationOrder();
        stack.PushTable(0, fields.Count);
        foreach (var field in fields)
        {
            // A message field that isn't set gives null, which is pushed as nil, so its key is
            // absent from the table.
            pushValue(stack, field.Accessor.GetValue(message));
            stack.SetField(-2, field.Name);
        }
    }

    private static void pushValue(LuaStack stack, object? value)
    {
        switch (value)
        {
            case IMessage message:
                push(stack, message);
                break;
            case ByteString bytes:
                stack.PushBytes(bytes.Span);
                break;
            case IDictionary pairs:
                stack.PushTable(0, pairs.Count);
                foreach (DictionaryEntry pair in pairs)
                {
                    stack.PushObject(pair.Key);
                    pushValue(stack, pair.Value);
                    stack.Set(-3);
                }

                break;
            case IList items:
                stack.PushTable(items.Count);
                for (var i = 0; i < items.Count; i++)
                {
                    pushValue(stack, items[i]);
                    // Lua lists start at 1, so item 0 goes to index 1 and the order is kept.
                    stack.SetItem(-2, i + 1);
                }

                break;
            default:
                stack.PushObject(value);
                break;
        }
    }
}
