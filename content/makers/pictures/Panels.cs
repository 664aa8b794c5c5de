using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>What panels are built from: walnut frames, brass plaques, planks, paper sheets and sunk wells.</summary>
internal static class Panels
{
    public static IEnumerable<Drawing> All =>
    [
        Frame("frame", 64, 12, rail: 9, slice: 21),
        Frame("frame-thin", 48, 9, rail: 5, slice: 16),

        Plaque("plaque", "E8BE5C", "B98635"),
        Plaque("plaque-silver", "E4E8EE", "A3ACB8"),
        Plaque("plaque-copper", "DE9A68", "9A5C36"),

        Plank("plank", "7A4A30"),
        Plank("plank-dark", "4A2C1C"),
        Plank("plank-light", "B98652"),

        Sheet("sheet", 8, Colours.Paper, lineDepth: 4.5f, slice: 15),
        Sheet("sheet-plain", 7, Colours.Paper, lineDepth: -9, slice: 12),
        SpeechTip(),
        Sheet("input", 7, Colours.Hex("FFFAEC"), lineDepth: 0.9f, slice: 12),

        Well("well", 40, 7, slice: 10),
        Shadow("shadow", Colours.Shadow, reach: 14, sigma: 5, opacity: 0.6f),
        Shadow("glow", Colours.White, reach: 14, sigma: 4, opacity: 1),
        Focus("focus", 48, radius: 17, slice: 18),
        Focus("focus-row", 32, radius: 9, slice: 12),
        Focus("focus-round", 56, radius: 28, slice: 0),
    ];

    /// <summary>A sunk slot for inputs and bars: dark, shadow above, a lit lower lip.</summary>
    public static Drawing Well(string name, int size, float radius, int slice)
    {
        const float opacity = 0.8f;
        var box = new RoundBox(size, size, radius);
        var colour = Colours.Hex("2A1810");

        return new Drawing(name, size, size, point =>
        {
            var spot = box.Find(point);
            var fromMiddle = spot.Place.Y * 2 - 1;
            var shade = Fade(spot.Depth, 2);
            var lip = Bump(spot.Depth, 0.5f, 0.5f) * Math.Clamp(fromMiddle, 0, 1) * 0.55f;

            var dark = colour * (fromMiddle < 0 ? 1 - 0.6f * shade : 1);
            var cover = opacity + (1 - opacity) * Math.Clamp(shade + lip, 0, 1);
            return Layers.None.Cover(Vector3.Lerp(dark, Colours.Brass, lip), cover * Ramp(spot.Depth, 0));
        }, slice);
    }

    // A rail with a round back and a brass thread inside it. The middle stays open, for a fill to lie below.
    private static Drawing Frame(string name, int size, float radius, float rail, int slice)
    {
        const float threadWidth = 2;
        var box = new RoundBox(size, size, radius);
        float Shade(float depth) => Fade(depth - rail - threadWidth, 3.2f);

        return new Drawing(name, size, size, point =>
        {
            var spot = box.Find(point);
            var wood = Colours.Walnut * (0.82f + 0.30f * MitredGrain(spot.Place, size));
            var colour = spot.Light(depth => HalfRound(Math.Clamp(depth / rail, 0, 1) * 2) * rail * 0.34f, wood, 0.2f);

            var pastRail = spot.Depth - rail;
            var brass = spot.Light(depth => HalfRound(depth - rail) * 0.9f, Colours.Brass, 0.7f, metal: true);
            colour = Vector3.Lerp(colour, brass, Ramp(pastRail, 0) * (1 - Ramp(pastRail, threadWidth)));

            // Inside the thread only the shadow of the rail is left. It ends where the middle begins, which panels leave out.
            return pastRail > threadWidth - 0.25f
                ? Layers.None.Cover(new Vector3(0.05f, 0.03f, 0.02f), 0.5f * MathF.Max(0, Shade(spot.Depth) - Shade(slice)))
                : Layers.None.Cover(colour, Ramp(spot.Depth, 0));
        }, slice);
    }

    // The grain follows each rail, so that the corners look mitred.
    private static float MitredGrain(Vector2 place, int size)
    {
        var fromMiddle = Vector2.Abs(place - new Vector2(0.5f));
        var lines = size * 6 / 5;
        return fromMiddle.Y > fromMiddle.X ? Noise.Smooth(place, 5, lines, 3) : Noise.Smooth(place, lines, 5, 4);
    }

    // A bevelled plate, brushed, with an engraved line.
    private static Drawing Plaque(string name, string above, string below)
    {
        var box = new RoundBox(48, 48, 9);
        var (top, bottom) = (Colours.Hex(above), Colours.Hex(below));

        return new Drawing(name, 48, 48, point =>
        {
            var spot = box.Find(point);
            var brushed = 1 + 0.07f * (Noise.Smooth(spot.Place, 3, 96, 11) - 0.5f);
            var metal = Vector3.Lerp(top, bottom, spot.Place.Y) * brushed;
            var lit = spot.Light(depth => Math.Clamp(depth / 2.4f, 0, 1) * 2 - Bump(depth, 4.6f, 0.55f) * 0.55f, metal, 0.55f, metal: true);
            return Layers.None.Cover(lit, Ramp(spot.Depth, 0));
        }, Slice: 14);
    }

    private static Drawing Plank(string name, string colour)
    {
        var box = new RoundBox(48, 48, 8);
        var wood = Colours.Hex(colour);

        return new Drawing(name, 48, 48, point =>
        {
            var spot = box.Find(point);
            var grain = Noise.Smooth(spot.Place, 2, 48, 21) * 0.6f + Noise.Smooth(spot.Place, 3, 96, 22) * 0.4f;
            var lit = spot.Light(depth => (1 - Fade(depth, 1.8f)) * 2.2f, wood * (0.84f + 0.26f * grain), 0.22f);
            return Layers.None.Cover(lit, Ramp(spot.Depth, 0));
        }, Slice: 12);
    }

    // Paper with a darker edge and a printed line; a line above the edge (below 0) isn't seen.
    private static Drawing Sheet(string name, float radius, Vector3 paper, float lineDepth, int slice)
    {
        var box = new RoundBox(48, 48, radius);

        return new Drawing(name, 48, 48, point =>
        {
            var spot = box.Find(point);
            var dark = 1 - 0.20f * Fade(spot.Depth, 2.2f) - 0.05f * Fade(spot.Depth, 9);
            var yellowed = Vector3.One - new Vector3(0, 0.03f, 0.08f) * Fade(spot.Depth, 5);
            var line = 0.75f * Bump(spot.Depth, lineDepth, 0.42f);
            return Layers.None.Cover(Vector3.Lerp(paper * dark * yellowed, Colours.PaperLine, line), Ramp(spot.Depth, 0));
        }, slice);
    }

    // Leads from a sheet of "sheet-plain" up to who says what stands on it.
    private static Drawing SpeechTip()
    {
        const int width = 36;
        const int height = 90;
        var tip = Shape.Solid($"M18 1L{width - 1} {height}H1z");
        return new Drawing("speech-tip", width, height, point => Layers.None
            .Fill(tip.Inside(point), Colours.Paper * 0.8f)
            .Fill(tip.Inside(point) - 1.5f, Colours.Paper));
    }

    // A ring around the control that the keys go to, two pixels outside its edge.
    private static Drawing Focus(string name, int size, float radius, int slice)
    {
        var box = new RoundBox(size, size, radius);
        return new Drawing(name, size, size, point =>
        {
            var depth = box.Find(point).Depth;
            return Layers.None.Line(depth - 2.75f, 4.5f, Colours.Outline, 0.85f).Line(depth - 2.75f, 2.5f, Colours.Hex("FFE6A6"));
        }, Slice: slice);
    }

    // A blurred rounded square to lie below a part. It reaches beyond the part on each side.
    private static Drawing Shadow(string name, Vector3 colour, int reach, float sigma, float opacity)
    {
        var size = 2 * reach + 36;
        var box = new RoundBox(size, size, 12, reach);
        return new Drawing(name, size, size, point =>
            Layers.None.Cover(colour, opacity * Blur(box.Find(point).Depth, sigma)), reach + 16, reach);
    }
}
