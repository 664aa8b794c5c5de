using System.Text.Json;

namespace Orveline.Content.Pictures;

/// <summary>
/// Draws every picture of the interface into "pictures": panels, buttons, icons, badges and effects, twice as large as
/// the 1280 x 720 canvas shows them. "slices.json" beside them says how each is measured and stretched.
/// </summary>
public static class PicturesMaker
{
    public static void Make(string outputFolder)
    {
        var folder = Path.Combine(outputFolder, "pictures");
        Directory.CreateDirectory(folder);

        var drawings = new[]
        {
            Panels.All, Buttons.All, Bars.All, Cards.All, Icons.All, Badges.All, Treasures.All, Effects.All, Logo.All,
        }.SelectMany(group => group).ToArray();

        var pictures = drawings
            .Select(drawing => (drawing.Name, Paint: (Func<Picture>)(() => Painter.Paint(drawing.Width, drawing.Height, drawing.Paint))))
            .Concat(Fills.All);
        Parallel.ForEach(pictures, picture => picture.Paint().Save(Path.Combine(folder, picture.Name + ".png")));

        WriteSlices(drawings, Path.Combine(folder, "slices.json"));
    }

    // Measures are canvas pixels. A part smaller than its two borders shrinks them evenly, so that round ends stay round.
    private static void WriteSlices(IEnumerable<Drawing> drawings, string path)
    {
        var lines = drawings
            .OrderBy(drawing => drawing.Name, StringComparer.Ordinal)
            .Select(drawing => $"  {JsonSerializer.Serialize(drawing.Name)}: " +
                $"{{ \"width\": {drawing.Width}, \"height\": {drawing.Height}, \"slice\": {drawing.Slice}, \"outset\": {drawing.Outset} }}");
        File.WriteAllText(path, "{\n" + string.Join(",\n", lines) + "\n}\n");
    }
}
