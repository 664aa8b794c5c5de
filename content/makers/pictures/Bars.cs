/*
 * Describes each picture as a function from a point to its colour layers. Most begin with the
 * depth of the point inside the outline, positive inside, and subtract from it to get smaller
 * outlines for borders and grooves. All lists the pictures with their names and colours, and the
 * helpers below hold the forms that several of them share. The two timer pictures are drawn to fit
 * over each other.
 */
using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>Bars, switches, counters and the timer: whatever shows an amount or a state.</summary>
internal static class Bars
{
    public static IEnumerable<Drawing> All =>
    [
        // Round ends stay round at any height, because a border shrinks with a part that is too low for it.
        Panels.Well("bar", 32, 15.9f, slice: 15),
        Fill("bar-white", "FFFFFF", "FFFFFF"),
        Fill("bar-green", "68C860", "68C860"),
        Fill("bar-amber", "EEB03C", "EEB03C"),
        Fill("bar-red", "E4573F", "E4573F"),
        Fill("bar-blue", "8FC2FF", "3A78DC"),
        Fill("bar-enemy", "F58A78", "D6402F"),
        Fill("bar-gold", "FFE79A", "F0B83C"),
        Fill("bar-old-gold", "F2C869", "C98A28"),
        Fill("bar-hits", "F0A04A", "F0A04A"),
        Fill("bar-magic", "6FA8F5", "6FA8F5"),

        Flat("life", 12, 3, "1D120E", 0.9f),

        Switch("switch-on", "3F8A62", "4FA577"),
        Switch("switch-off", "4A3428", "5D4536"),

        Counter(),
        Flat("chip", 20, 9, "2A160E", 0.8f),
        Flat("white", 4, 0, "FFFFFF", 1),
        Tick(),

        TimerBack(),
        TimerRing(),
    ];

    private static Drawing Fill(string name, string above, string below)
    {
        const int height = 14;
        const int width = 28;
        var box = new RoundBox(width, height, height / 2f);
        var (top, bottom) = (Colours.Hex(above), Colours.Hex(below));
        return new Drawing(name, width, height, point =>
        {
            var depth = box.Find(point).Depth;
            // The colours cover the whole rectangle and only Within cuts out the round form, so it
            // has to stay last. The gloss and shade ask for the depth of a shifted point and
            // appear where that falls outside. In the middle of the bar, y = 1 moves to -0.5 and
            // gets the white, while y = 5 moves to 3.5 and does not.
            return Layers.None
                .Cover(Vector3.Lerp(top, bottom, point.Y / height))
                .Cover(Colours.White, 0.4f * (1 - Ramp(box.Find(point - new Vector2(0, 1.5f)).Depth, 0)))
                .Cover(Colours.Black, 0.2f * (1 - Ramp(box.Find(point + new Vector2(0, 3)).Depth, 0, 3)))
                .Within(depth);
        }, Slice: 6);
    }

    private static Drawing Flat(string name, int size, float radius, string colour, float opacity)
    {
        var box = new RoundBox(size, size, radius);
        var fill = Colours.Hex(colour);
        // The slice is the radius rounded up, so a corner fits wholly inside its border. For
        // "chip" that is 9 on each side of 20, which leaves 2 in between; "white" has no corners
        // and gets 0.
        return new Drawing(name, size, size, point => Layers.None.Fill(box.Find(point).Depth, fill, opacity), (int)MathF.Ceiling(radius));
    }

    private static Drawing Switch(string name, string above, string below)
    {
        const int width = 56;
        const int height = 28;
        var box = new RoundBox(width, height, height / 2f);
        var (top, bottom) = (Colours.Hex(above), Colours.Hex(below));
        return new Drawing(name, width, height, point =>
        {
            var depth = box.Find(point).Depth;
            // Looking 2 pixels higher makes the depth small just below the upper edge, so the
            // shade gathers there and the switch looks sunken.
            var shade = 1 - Blur(box.Find(point - new Vector2(0, 2)).Depth - 1, 1.5f);
            // The brass line catches light from above on the lower lip only: its opacity is 0 down
            // to the middle, 0.25 at y = 21 and 0.5 at the bottom.
            return Layers.None
                .Fill(depth, Colours.Hex("2A1810"))
                .Fill(depth - 1.5f, Vector3.Lerp(top, bottom, point.Y / height) * (1 - 0.45f * shade))
                .Line(depth - 0.5f, 1, Colours.Brass, 0.5f * Math.Clamp(point.Y / height * 2 - 1, 0, 1));
        });
    }

    // The red dot at a button's corner; it grows sideways for longer numbers.
    private static Drawing Counter()
    {
        const int size = 20;
        var box = new RoundBox(size, size, size / 2f);
        // A slice of 9 on each side leaves 2 of the 20 pixels between the round ends. The red
        // starts 2 pixels further in, which leaves a pale border of that width.
        return new Drawing("dot", size, size, point => Layers.None
            .Fill(box.Find(point).Depth, Colours.Hex("FFE9B8"))
            .Fill(box.Find(point).Depth - 2, Colours.Red), Slice: 9);
    }

    // "Done", at the corner of a portrait.
    private static Drawing Tick()
    {
        const int size = 16;
        // The sign is 9 pixels wide with 3.5 on each side, which adds up to the 16 of the picture;
        // these numbers must change along with size.
        var check = IconShapes.Get("check").Place(9 / IconShapes.Size, 3.5f, 3.5f);
        return new Drawing("done", size, size, point =>
        {
            var inside = size / 2f - Vector2.Distance(point, new Vector2(size / 2f));
            return Layers.None
                .Fill(inside, Colours.Hex("FFE9B8"))
                .Fill(inside - 1.5f, Colours.Hex("3F9A4C"))
                .Fill(check.Inside(point), Colours.White);
        });
    }

    private static Drawing TimerBack()
    {
        const int size = 60;
        return new Drawing("timer", size, size, point =>
        {
            // Measured from radius 26, so the fills have radii of 30, 28.5, 26 and 20, each
            // covering the middle of the one before. The largest just touches the edge of the
            // picture. Between 20 and 26 a dark groove stays open for the ring.
            var inside = 26 - Vector2.Distance(point, new Vector2(size / 2f));
            return Layers.None
                .Fill(inside + 4, Colours.Outline)
                .Fill(inside + 2.5f, Colours.Hex("F3CF7A"))
                .Fill(inside, Colours.Hex("2A1810"))
                .Fill(inside - 6, Colours.Hex("332017"));
        });
    }

    // What is left of the time, white to be tinted; shown as a growing or shrinking sector.
    private static Drawing TimerRing()
    {
        const int size = 60;
        // A band 6 wide around radius 23 reaches from 20 to 26 and so fills the groove of
        // TimerBack. Both need the same size and these radii to stay aligned.
        return new Drawing("timer-ring", size, size, point =>
            Layers.None.Line(23 - Vector2.Distance(point, new Vector2(size / 2f)), 6, Colours.White));
    }
}
