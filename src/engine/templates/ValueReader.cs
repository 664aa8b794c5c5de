/*
 * Plans member values from JSON without touching any component: ReadMembers matches property names
 * to a type's members, and Read chooses by the member's type how its value is understood. Lists
 * and nested objects lead back into Read, with the place in the file growing along the way, as in
 * a path ending in "[2].Name". What doesn't fit throws a FormatException, which ReadMembers
 * catches for each property and hands to the report callback, so reading goes on with the next
 * one. References to nodes are only noted as text and gathered in References.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>Turns JSON values into what the members of components take.</summary>
internal sealed class ValueReader(Action<string, string> report)
{
    /// <summary>References read so far, with their places in the file. Their nodes may come further down.</summary>
    public List<(NodeReference Reference, string At)> References { get; } = [];

    /// <summary>The value for a member of this type. A <see cref="FormatException"/> says what was expected.</summary>
    public PlannedValue Read(JsonElement json, Type type, string at)
    {
        // Null fits classes and nullable values; for a plain int or struct it is refused. This has
        // to come before the next step, which strips the Nullable that the test looks for.
        if (json.ValueKind == JsonValueKind.Null)
            return !type.IsValueType || Nullable.GetUnderlyingType(type) != null ? new FixedValue(null) : throw Expected(type, json);

        type = Nullable.GetUnderlyingType(type) ?? type;
        if (ItemTypeOf(type) is { } itemType) return ReadList(json, type, itemType, at);
        if (type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component))) return ReadReference(json, type, at);
        if (type.IsClass && type != typeof(string) && Assets.IsAssetType(type)) return new FixedValue(Assets.Load(TextOf(json, type), type));
        // An object sets members by name and anything else is read as one value, so a struct can
        // be given either as named members or as an array like [1, 2, 3].
        return json.ValueKind == JsonValueKind.Object ? ReadObject(json, type, at) : new FixedValue(ReadPlain(json, type));
    }

    /// <summary>Sets members by their names; an unknown one is reported, and the others still count.</summary>
    public void ReadMembers(JsonElement json, Type type, string at, List<PlannedMember> into)
    {
        var members = Member.Of(type);
        foreach (var property in json.EnumerateObject())
        {
            var place = $"{at}.{property.Name}";
            if (!members.TryGetValue(property.Name, out var member))
            {
                report(place, $"{type.Name} has no \"{property.Name}\"{Suggestion.For(property.Name, members.Keys)}");
                continue;
            }

            try
            {
                var value = Read(property.Value, member.Type, place);
                // The last value for a member wins, whether the earlier one came from the same
                // object or was already in the list. It is removed only after Read has succeeded,
                // so a faulty value leaves the earlier one in force.
                into.RemoveAll(known => known.Member == member);
                into.Add(new PlannedMember(member, value, place));
            }
            catch (FormatException exception)
            {
                report(place, exception.Message);
            }
        }
    }

    /// <summary>Numbers, texts, choices and small values like places and colours.</summary>
    public static object ReadPlain(JsonElement json, Type type)
    {
        if (type == typeof(string)) return TextOf(json, type);
        if (type == typeof(bool)) return json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : throw Expected(type, json);
        if (type.IsEnum) return ReadChoice(TextOf(json, type), type);
        if (type.IsPrimitive) return ReadNumber(json, type);
        // A rotation is written as three angles, which take the array route below as a Vector3.
        if (type == typeof(Quaternion)) return Angles.FromEuler((Vector3)ReadPlain(json, typeof(Vector3)));
        // A lone number becomes a range through the type's own conversion; further down it would
        // be refused for not being text.
        if (type == typeof(FloatRange) && json.ValueKind == JsonValueKind.Number) return (FloatRange)json.GetSingle();
        return json.ValueKind == JsonValueKind.Array ? ReadParts(json, type) : ReadText(TextOf(json, type), type);
    }

    private static object ReadNumber(JsonElement json, Type type)
    {
        if (json.ValueKind != JsonValueKind.Number) throw Expected(type, json);
        try
        {
            // Whole numbers by way of decimal, which refuses what doesn't fit.
            if (type == typeof(float)) return json.GetSingle();
            if (type == typeof(double)) return json.GetDouble();
            var number = json.GetDecimal();
            // For an int, 3.0 passes as 3 and 3.5 is refused; 300 for a byte overflows in
            // ChangeType and ends in the same message.
            return decimal.IsInteger(number) ? Convert.ChangeType(number, type) : throw Expected(type, json);
        }
        catch (OverflowException)
        {
            throw Expected(type, json);
        }
    }

    /// <summary>
    /// Enum.TryParse also takes numbers, so "7" would pass even if no choice has that value; hence
    /// the look at the first character. Upper and lower case must match.
    /// </summary>
    private static object ReadChoice(string text, Type type) =>
        !char.IsAsciiDigit(text.FirstOrDefault()) && Enum.TryParse(type, text, out var choice)
            ? choice
            : throw new FormatException($"{type.Name} has no \"{text}\"{Suggestion.For(text, Enum.GetNames(type))}");

    // [1, 2, 3] becomes what the type's constructor makes of three numbers.
    private static object ReadParts(JsonElement json, Type type)
    {
        var count = json.GetArrayLength();
        // Shortest first, so the constructor with the fewest parameters that can hold all the
        // numbers is taken.
        foreach (var constructor in type.GetConstructors().OrderBy(constructor => constructor.GetParameters().Length))
        {
            var parameters = constructor.GetParameters();
            if (parameters.Length < count || parameters.Any(parameter => !parameter.ParameterType.IsPrimitive)) continue;
            // Parameters beyond the array need defaults: with (r, g, b, a = 255), [1, 2, 3] is
            // enough, but [1, 2] isn't, as b would stay open.
            if (parameters.Skip(count).Any(parameter => !parameter.HasDefaultValue)) continue;
            return constructor.Invoke(parameters.Select((parameter, i) =>
                i < count ? ReadNumber(json[i], parameter.ParameterType) : parameter.DefaultValue).ToArray());
        }

        throw Expected(type, json);
    }

    private static object ReadText(string text, Type type)
    {
        var parse = type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)])
            ?? throw new FormatException($"a {type.Name} can't be written as text");
        try
        {
            return parse.Invoke(null, [text])!;
        }
        catch (TargetInvocationException exception)
        {
            // Reflection wraps whatever Parse throws. Only as a FormatException does it reach the
            // report in ReadMembers instead of ending the whole reading.
            throw new FormatException(exception.GetBaseException().Message);
        }
    }

    private static Type? ItemTypeOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        // Asks whether a List of the first type argument would fit, so interfaces such as
        // IReadOnlyList<T> count as lists too, while a Dictionary<string, int> doesn't.
        return type.IsGenericType && type.IsAssignableFrom(typeof(List<>).MakeGenericType(type.GetGenericArguments()[0]))
            ? type.GetGenericArguments()[0]
            : null;
    }

    private static string TextOf(JsonElement json, Type type) =>
        json.ValueKind == JsonValueKind.String ? json.GetString()! : throw Expected(type, json);

    private static FormatException Expected(Type type, JsonElement json) =>
        new($"{type.Name} expected, {json.GetRawText()} found");

    private ListValue ReadList(JsonElement json, Type type, Type itemType, string at)
    {
        if (json.ValueKind != JsonValueKind.Array) throw Expected(type, json);
        // ToList reads the items right here, while ReadMembers can still catch a failure; one bad
        // item thus costs the whole list.
        return new ListValue(type, itemType, json.EnumerateArray().Select((item, i) => Read(item, itemType, $"{at}[{i}]")).ToList());
    }

    private NodeReference ReadReference(JsonElement json, Type type, string at)
    {
        var reference = new NodeReference(type, TextOf(json, type));
        References.Add((reference, at));
        return reference;
    }

    private ObjectValue ReadObject(JsonElement json, Type type, string at)
    {
        // A class needs a constructor without parameters, which may be private; structs do without
        // one.
        if (!type.IsValueType && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) == null)
            throw Expected(type, json);
        var members = new List<PlannedMember>();
        // Faulty members are reported in there and don't throw, so the object is kept with the
        // members that could be read.
        ReadMembers(json, type, at, members);
        return new ObjectValue(type, members);
    }
}
