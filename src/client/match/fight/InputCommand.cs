/*
 * Carries a taunt or a move between clients as JSON. toText and parse share _format, and the field
 * names are the names in the text, so renaming a field changes what other clients must read.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Orveline.Client;

/// <summary>What a player does with the avatar, as the players' clients tell each other.</summary>
public sealed class InputCommand
{
    public const int Taunt = 1;
    public const int Move = 2;

    /// <summary>
    /// The data sits in public fields, which the serializer passes over unless IncludeFields is
    /// set.
    /// </summary>
    private static readonly JsonSerializerOptions _format = new()
    {
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver(),
        Converters = { new WholeNumbersWithPoint() },
    };

    public int type = Taunt;
    public string playerID = "";

    /// <summary>Whom a taunt is meant for.</summary>
    public string targetID = "";

    public ServerVector targetRotate = new();
    public ServerVector targetPos = new();

    /// <summary>
    /// The text "null" gives null; malformed JSON throws a JsonException.
    /// </summary>
    public static InputCommand? parse(string text) => JsonSerializer.Deserialize<InputCommand>(text, _format);

    public string toText() => JsonSerializer.Serialize(this, _format);

    // Other clients write and expect "50000.0".
    private sealed class WholeNumbersWithPoint : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options)
        {
            // 50000 becomes "50000.0", while 0.5 stays as it is. Text with an exponent, such as
            // "1E+10", is left alone, since ".0" behind it would not be valid JSON.
            var text = value.ToString("R", System.Globalization.CultureInfo.InvariantCulture);
            writer.WriteRawValue(text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text);
        }
    }
}

/// <summary>A place or an angle in the server's thousandths.</summary>
public sealed class ServerVector
{
    public float x = 1;
    public float y = 2;
    public float z = 3;

    public static ServerVector from(Vector3 value)
    {
        var scaled = ChessPlayerPosConvert.v3ToServer(value);
        return new ServerVector { x = scaled.X, y = scaled.Y, z = scaled.Z };
    }

    /// <summary>
    /// Still in thousandths, not scaled back. Ignored because public properties would otherwise be
    /// written beside x, y and z.
    /// </summary>
    [JsonIgnore]
    public Vector3 value => new(x, y, z);

    [JsonIgnore]
    public bool isFinite => float.IsFinite(x) && float.IsFinite(y) && float.IsFinite(z);
}
