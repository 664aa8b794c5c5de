using System.Text.Json;

namespace Orveline.Content.Pictures;

/// <summary>
/// Draws every picture of the interface: panels, buttons, icons, badges and effects, twice as large as
/// the 1280 x 720 canvas shows them. "slices.json" beside them says how each is measured and stretched.
/// </summary>
public static class PicturesMaker
{
    public static void Make(string folder)
    {
        var parts = new[]
        {
            Panels.All, Buttons.All, Bars.All, Cards.All, Icons.All, Badges.All, Treasures.All, Effects.All, Logo.All, Digits.All,
        };
        var fills = Fills.All.Concat(Patterns.All).Select(fill => (fill.Name, Slice: 0, Outset: 0, fill.Paint));
        Draw(folder, parts.SelectMany(part => part), fills);
    }

    /// <summary>Pictures that are loaded together, a folder for each set, and then found by their own names.</summary>
    public static void MakeAtlases(string folder)
    {
        foreach (var (name, drawings) in Marks.Atlases) Draw(Directory.CreateDirectory(Path.Combine(folder, name)).FullName, drawings, []);
    }

    private static void Draw(string folder, IEnumerable<Drawing> drawings, IEnumerable<(string Name, int Slice, int Outset, Func<Picture> Paint)> fills)
    {
        var measures = drawings
            .Select(drawing => (drawing.Name, drawing.Slice, drawing.Outset, Paint: (Func<Picture>)drawing.ToPicture))
            .Concat(fills)
            .AsParallel()
            .Select(item =>
            {
                var picture = item.Paint();
                picture.Save(Path.Combine(folder, item.Name + ".png"));
                return new Measure(item.Name, picture.Width / Painter.Density, picture.Height / Painter.Density, item.Slice, item.Outset);
            });

        WriteMeasures(measures, Path.Combine(folder, "slices.json"));
    }

    // A part smaller than its two borders shrinks them evenly, so that round ends stay round.
    private static void WriteMeasures(IEnumerable<Measure> measures, string path)
    {
        var lines = measures
            .OrderBy(measure => measure.Name, StringComparer.Ordinal)
            .Select(measure => $"  {JsonSerializer.Serialize(measure.Name)}: " +
                $"{{ \"width\": {measure.Width}, \"height\": {measure.Height}, \"slice\": {measure.Slice}, \"outset\": {measure.Outset} }}");
        File.WriteAllText(path, "{\n" + string.Join(",\n", lines) + "\n}\n");
    }

    // In canvas pixels, as Drawing explains them.
    private sealed record Measure(string Name, int Width, int Height, int Slice, int Outset);
}
