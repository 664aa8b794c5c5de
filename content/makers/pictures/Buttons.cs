/*
 * Draws the buttons, raised and pressed, and a key cap. All pairs each enamel with both states;
 * for each point Draw finds its spot in a rounded box and asks Enamel.At for the colour. Enamel
 * lights the rim and the body separately and blends them where they meet, with Raised or Pressed
 * supplying the body. The key cap goes its own way, with plain layers and one state.
 */
using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>What is pressed: glazed enamel in a brass rim, each also pressed ("-down").</summary>
internal static class Buttons
{
    private const string GreyRim = "B9AD9C";

    public static IEnumerable<Drawing> All
    {
        get
        {
            (string Name, string Above, string Below)[] enamels =
            [
                ("blue", "4F8DEB", "2A5DB8"),
                ("ivory", "FBF3E0", "DCC9A2"),
                ("red", "E2574B", "A92B28"),
                ("green", "4C9A74", "2A6449"),
                ("grey", "A79C8E", "7C7267"),
            ];

            foreach (var (name, above, below) in enamels)
            {
                var enamel = new Enamel(above, below, name == "grey" ? GreyRim : "E8BE5C", RimWidth: 3);
                foreach (var pressed in new[] { false, true })
                {
                    yield return Draw($"btn-{name}", 48, 12, enamel, pressed, slice: 16);
                    // The radius stays just below half of the 40 pixels, so the ends are
                    // practically half circles.
                    yield return Draw($"pill-{name}", 40, 19.9f, enamel, pressed, slice: 0);
                }
            }

            var play = new Enamel("4F8DEB", "2459B4", "E8BE5C", RimWidth: 6);
            yield return Draw("play", 80, 18, play, pressed: false, slice: 28);
            yield return Draw("play", 80, 18, play, pressed: true, slice: 28);
            yield return KeyCap();
        }
    }

    // The cap of a key of the keyboard, seen a little from below.
    private static Drawing KeyCap()
    {
        const int size = 24;
        const float edge = 1.2f, side = 2;
        // The cap is 21.6 wide but only 19.6 high and is moved by edge from the top left. That
        // leaves 1.2 pixels of the key above and beside it but 3.2 below, which shows as its front
        // side.
        var (key, cap) = (new RoundBox(size, size, 6.2f), new RoundBox(size - 2 * edge, size - 2 * edge - side, 5));
        return new Drawing("key-cap", size, size, point => Layers.None
            .Fill(key.Find(point).Depth, Colours.Outline)
            .Fill(key.Find(point).Depth - edge, Colours.Hex("8F6A45"))
            .Fill(cap.Find(point - new Vector2(edge)).Depth, Vector3.Lerp(Colours.Hex("FFFAF0"), Colours.Hex("E6D5B2"), point.Y / size)), Slice: 8);
    }

    private static Drawing Draw(string name, int size, float radius, Enamel enamel, bool pressed, int slice)
    {
        var box = new RoundBox(size, size, radius);
        return new Drawing(pressed ? name + "-down" : name, size, size, point =>
        {
            var spot = box.Find(point);
            // Enamel gives a colour for points outside too; only the ramp over the depth cuts the
            // button out, with a soft edge.
            return Layers.None.Cover(enamel.At(spot, size, pressed), Ramp(spot.Depth, 0));
        }, slice);
    }

    private sealed record Enamel(string Above, string Below, string Rim, float RimWidth)
    {
        private readonly Vector3 _above = Colours.Hex(Above);
        private readonly Vector3 _below = Colours.Hex(Below);
        private readonly Vector3 _rim = Colours.Hex(Rim);

        public Vector3 At(Spot spot, int size, bool pressed)
        {
            // The function gives Light the height of the surface at a depth, from which the rim
            // gets its roundness. With a RimWidth of 3, the argument of HalfRound reaches 1 at a
            // depth of 1.5, halfway across the rim.
            var rim = spot.Light(depth => HalfRound(depth / (RimWidth / 2)) * RimWidth / 2, _rim, 0.75f, metal: true);
            var pastRim = spot.Depth - RimWidth;
            var body = pressed ? Pressed(spot, size) : Raised(spot, size);
            // Darkens the seam between rim and body to both sides: by 0.55 right on it, by about
            // 0.2 at 0.55 pixels away, and hardly at all beyond 2 pixels.
            var joint = 0.55f * MathF.Exp(-MathF.Abs(pastRim) / 0.55f);
            return Vector3.Lerp(rim, body, Ramp(pastRim, 0)) * (1 - joint);
        }

        private Vector3 Raised(Spot spot, int size)
        {
            var colour = Vector3.Lerp(_above, _below, Downwards(spot));
            // Cushion is 0 up to the inner edge of the rim and rises to 1 over the next 12 pixels,
            // so the body bulges by 3.2 here and by only 1.2 when pressed.
            var lit = spot.Light(depth => Cushion(depth) * 3.2f, colour, 0.42f);

            // The glaze mirrors the room as one soft band below the upper rim.
            var fromTop = spot.Place.Y * size;
            // The ramp keeps the band off the rim. Its strength is full down to 5 pixels from the
            // top, then falls to 0 over 0.4 of the size, so on a button of 48 it ends at 24.2.
            var glaze = Ramp(spot.Depth - RimWidth, 1.6f, 1.2f) * Math.Clamp(1 - (fromTop - 5) / (size * 0.4f), 0, 1);
            return lit + new Vector3(0.2f * glaze);
        }

        private Vector3 Pressed(Spot spot, int size)
        {
            // Starts with the darker colour and gets lighter downwards, the reverse of Raised, so
            // that the button seems pushed in below its rim. The shadow in the last step
            // strengthens this at the top.
            var colour = Vector3.Lerp(_below, _below * 0.55f + _above * 0.45f, Downwards(spot));
            var lit = spot.Light(depth => Cushion(depth) * 1.2f, colour, 0);
            return lit * (1 - 0.45f * Fade(spot.Place.Y * size - 3, 3));
        }

        // Quite flat in the middle: a rest of slope would show as a crease from corner to corner.
        private float Cushion(float depth) => 1 - MathF.Pow(1 - Math.Clamp((depth - RimWidth) / 12, 0, 1), 3.5f);

        /// <summary>
        /// Place.Y runs from 0 at the top to 1 at the bottom. The stretch holds the upper colour
        /// until about 0.09 and reaches the lower one at about 0.96, so both show pure near the rim
        /// instead of being lost beneath it.
        /// </summary>
        private static float Downwards(Spot spot) => Math.Clamp(spot.Place.Y * 1.15f - 0.1f, 0, 1);
    }
}
