/*
 * Draws each race and job twice, coloured and as "-off". All walks the two tables, Pair picks the
 * colours of both versions, and Draw lays the same layers for either. A name in the tables is also
 * the key for its sign in IconShapes, so renaming a badge needs a shape of that name.
 */
using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>Races on discs and jobs on shields: the outline alone tells them apart. Those not active are plain wood ("-off").</summary>
internal static class Badges
{
    private const int Size = 32;
    /// <summary>
    /// The outlines are written on a grid of 40, so this 0.8 brings them to pixels. Line widths are
    /// multiplied by it too, to keep their proportions if Size changes.
    /// </summary>
    private const float Scale = Size / 40f;

    private static readonly Shape _disc = Shape.Solid("M20 1.5a18.5 18.5 0 1 1 0 37 18.5 18.5 0 0 1 0-37z").Place(Scale, 0, 0);
    private static readonly Shape _shield = Shape.Solid("M20 1l17 5v14.5C37 30 30 36 20 39.5 10 36 3 30 3 20.5V6z").Place(Scale, 0, 0);

    private static readonly (string Name, string Colour)[] _races =
    [
        ("human", "C23A30"), ("elf", "7FA62F"), ("orc", "2E8F88"), ("fox", "E27A22"), ("bone", "8A7FB8"), ("dwarf", "D09A2A"),
    ];

    private static readonly (string Name, string Colour)[] _jobs =
    [
        ("knight", "3F6FB5"), ("mage", "7A4BB0"), ("hunter", "3E8A4E"), ("rogue", "8C2F45"), ("priest", "D9C38F"), ("berserk", "C9622B"),
    ];

    public static IEnumerable<Drawing> All =>
        _races.SelectMany(race => Pair("race-" + race.Name, race.Name, race.Colour, _disc, iconRise: 0))
            .Concat(_jobs.SelectMany(job => Pair("job-" + job.Name, job.Name, job.Colour, _shield, iconRise: 0.5f)));

    private static IEnumerable<Drawing> Pair(string name, string icon, string colour, Shape outline, float iconRise)
    {
        // The priest's pale shield needs a dark sign.
        var sign = Colours.Hex(icon == "priest" ? "5A3A1C" : "FFF6E0");
        yield return Draw(name, icon, outline, iconRise, Colours.Hex(colour), sign, Colours.Hex("F0C968"));
        yield return Draw(name + "-off", icon, outline, iconRise, Colours.Hex("5B4334"), Colours.Hex("B59A80"), Colours.Hex("8A6A4E"));
    }

    private static Drawing Draw(string name, string icon, Shape outline, float iconRise, Vector3 colour, Vector3 sign, Vector3 rim)
    {
        const float iconSize = Size * 0.56f;
        const float iconCorner = (Size - iconSize) / 2;
        // The sign is 17.92 pixels wide and starts at 7.04, which centres it. A shield narrows
        // towards its point, so there iconRise lifts the sign by half a pixel.
        var symbol = IconShapes.Get(icon).Place(iconSize / IconShapes.Size, iconCorner, iconCorner - iconRise);

        return new Drawing(name, Size, Size, point =>
        {
            var inside = outline.Inside(point);
            // Runs from -1 at the top to 1 at the bottom, so one of the two sheens is zero at any
            // height: white fades from 0.28 to nothing at the middle, then black grows to 0.28.
            var fromMiddle = point.Y / Size * 2 - 1;
            // Later layers cover earlier ones. The rim, 1.6 wide, comes after the dark line of 2.4
            // and the sheens, so it keeps its full colour and leaves a dark edge showing; the sign
            // comes last.
            return Layers.None
                .Fill(inside, colour)
                .Line(inside, 3 * Scale, Colours.Outline)
                .Fill(inside, Colours.White, 0.28f * MathF.Max(0, -fromMiddle))
                .Fill(inside, Colours.Black, 0.28f * MathF.Max(0, fromMiddle))
                .Line(inside, 2 * Scale, rim)
                .Fill(symbol.Inside(point), sign);
        });
    }
}
