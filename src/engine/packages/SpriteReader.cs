using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// Makes a sprite of a picture file. "slices.json" in the same folder may say for each picture how large it
/// is on the canvas and which border keeps its size when the picture is stretched:
/// <code>{ "frame": { "width": 64, "height": 64, "slice": 21 } }</code>
/// </summary>
internal static class SpriteReader
{
    public const string SlicesFile = "slices.json";

    public static Sprite Read(AssetFile file)
    {
        var texture = Texture.Load(file.Path, file.Bytes, unpacksLater: !Background.RunsInline);
        if (file.ReadBeside(SlicesFile) is not { } slices) return Sprite.Whole(texture);

        using var json = JsonDocument.Parse(slices);
        if (!json.RootElement.TryGetProperty(file.Name, out var measures)) return Sprite.Whole(texture);

        var pixelsPerUnit = texture.Width / measures.GetProperty("width").GetSingle();
        var border = measures.TryGetProperty("slice", out var slice) ? slice.GetSingle() * pixelsPerUnit : 0;
        return Sprite.Whole(texture, new RectBorder(border, border, border, border), pixelsPerUnit);
    }
}
