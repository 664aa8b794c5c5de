using System.Numerics;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// Reads a movement that belongs to no model, like that of a camera. Each key is a time and three numbers; a rotation is
/// in degrees. "node" says which object moves, by the path of names down from the one that plays the clip.
/// <code>{ "seconds": 2, "tracks": [{ "node": "", "property": "Position", "keys": [[0, 0, 5, 0], [2, 0, 8, 0]] }] }</code>
/// </summary>
internal static class ClipReader
{
    internal static Clip Read(AssetFile file)
    {
        using var json = JsonDocument.Parse(file.Bytes);
        var tracks = json.RootElement.GetProperty("tracks").EnumerateArray().Select(ReadTrack).ToArray();
        return new Clip(file.Name, json.RootElement.GetProperty("seconds").GetSingle(), tracks);
    }

    private static ClipTrack ReadTrack(JsonElement track)
    {
        var property = Enum.Parse<ClipProperty>(track.GetProperty("property").GetString()!);
        var keys = track.GetProperty("keys").EnumerateArray().Select(key => key.EnumerateArray().Select(number => number.GetSingle()).ToArray()).ToArray();
        if (keys.Length == 0 || Array.Exists(keys, key => key.Length != 4)) throw new InvalidDataException($"{property}: a key is a time and three numbers");

        var node = track.TryGetProperty("node", out var path) ? path.GetString()! : "";
        return new ClipTrack(node, property, Array.ConvertAll(keys, key => key[0]), Array.ConvertAll(keys, key => ToValue(property, new Vector3(key[1], key[2], key[3]))));
    }

    private static Vector4 ToValue(ClipProperty property, Vector3 value)
    {
        if (property != ClipProperty.Rotation) return new Vector4(value, 0);
        var turn = Angles.FromEuler(value);
        return new Vector4(turn.X, turn.Y, turn.Z, turn.W);
    }
}
