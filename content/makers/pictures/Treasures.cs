/*
 * Describes the coins, the ticket, the stars and the league medals as drawings, each a function
 * that gives the layers of colour at one point. A builder prepares its shapes and colours once,
 * and the function it hands to Drawing only measures how far the point lies inside each of them.
 * Circles do so by radius minus distance, which is positive inside, just as Shape.Inside is. Most
 * outlines are written in small units and multiplied by a scale to reach the size of the picture.
 * Metal supplies the shades that coins, ticket and medals share.
 */
using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>What players win and count: coins, tickets, stars and the medals of the leagues.</summary>
internal static class Treasures
{
    private const int PipsOfMedal = 3;

    /// <summary>
    /// Built anew at each enumeration. The names become file names and keys in "slices.json", so
    /// each must be unique.
    /// </summary>
    public static IEnumerable<Drawing> All
    {
        get
        {
            yield return Coin("coin-gold", new Metal("FFE08A", "E0A02E", "8A5A16"));
            yield return Coin("coin-silver", new Metal("F4F7FB", "B3BECB", "66717F"));
            yield return Ticket();

            (string Metal, string Colour)[] stars = [("copper", "D98A55"), ("silver", "E6ECF5"), ("gold", "FFCF45")];
            // The order of the metals sets the number: one copper star, two silver or three gold
            // ones.
            for (var i = 0; i < stars.Length; i++)
            {
                yield return Stars("star-" + stars[i].Metal, count: 1, places: 1, stars[i].Colour);
                yield return Stars($"stars-{i + 1}", count: i + 1, places: 3, stars[i].Colour);
            }

            // Runs from 0 up to and including the full count, so each league has four medals, the
            // first with no pip lit.
            for (var pips = 0; pips <= PipsOfMedal; pips++)
            {
                yield return Medal($"league-copper-{pips}", new Metal("F0B48A", "A8623A", "58301A"), pips);
                yield return Medal($"league-silver-{pips}", new Metal("F4F7FB", "9EABBB", "4F5A68"), pips);
                yield return Medal($"league-gold-{pips}", new Metal("FFE08A", "D08F24", "6E430E"), pips);
            }
        }
    }

    private static Drawing Coin(string name, Metal metal)
    {
        const int size = 40;
        const float scale = size / 24f;
        var centre = new Vector2(12, 11.5f) * scale;
        var diamond = Shape.Solid("M12 6.5l3 5-3 5-3-5z").Place(scale, 0, 0);

        return new Drawing(name, size, size, point =>
        {
            var fromCentre = Vector2.Distance(point, centre);
            // A slightly larger disc, set 1.1 units lower, shows as the coin's edge: it ends at
            // 23.6 units and the face at 22.1, which leaves 1.5 dark units below.
            var thickness = 11 * scale - Vector2.Distance(point, centre + new Vector2(0, 1.1f * scale));
            return Layers.None
                .Fill(thickness, metal.Dark)
                .Fill(10.6f * scale - fromCentre, metal.Shade(point / size))
                .Line(7.8f * scale - fromCentre, 1.3f * scale, metal.Dark, 0.55f)
                .Fill(diamond.Inside(point), metal.Dark, 0.75f);
        });
    }

    private static Drawing Ticket()
    {
        // The outline ends at 27 units; with the same margin of 2 on the right that is 29 * 34 /
        // 24, or about 41.
        const int width = 41;
        const int height = 34;
        const float scale = height / 24f;
        var metal = new Metal("FF9C86", "CC3F36", "7A1F1C");
        // The two arcs bend inwards and make the notches at the sides.
        var outline = Shape.Solid("M2 4h25v5a3 3 0 0 0 0 6v5H2v-5a3 3 0 0 0 0-6z").Place(scale, 0, 0);
        var star = Shape.Solid("M14.5 7l1.5 3.2 3.5.4-2.6 2.4.7 3.5-3.1-1.8-3.1 1.8.7-3.5-2.6-2.4 3.5-.4z").Place(scale, 0, 0);

        return new Drawing("ticket", width, height, point => Layers.None
            .Fill(outline.Inside(point), metal.Shade(point / new Vector2(width, height)))
            .Line(outline.Inside(point), 1.8f * scale, metal.Dark)
            .Fill(star.Inside(point), Colours.Hex("FFECCB")));
    }

    // A row of stars in the middle of a picture that has places for more.
    private static Drawing Stars(string name, int count, int places, string colour)
    {
        const int size = 24;
        const float distance = 23;
        var width = places * size;
        // Centres the row. With three places the width is 72, so one star starts at 24, two at
        // 12.5 and three at 1.
        var first = (width - size - distance * (count - 1)) / 2;
        // Kept as an array, or the shapes would be placed again for every point. Count must be at
        // least 1, since Max fails on an empty row.
        var stars = Enumerable.Range(0, count).Select(i => IconShapes.Get("star").Place(1, first + i * distance, 0)).ToArray();
        var fill = Colours.Hex(colour);
        return new Drawing(name, width, size, point =>
        {
            // The largest value joins the stars into one shape, so the outline runs around the
            // whole row and not over a neighbour's fill.
            var inside = stars.Max(star => star.Inside(point));
            return Layers.None.Fill(inside + 1.75f, Colours.Outline).Fill(inside, fill);
        });
    }

    // An enamel disc in a metal ring with wings of laurel; the pips below count the steps within the league.
    private static Drawing Medal(string name, Metal metal, int pips)
    {
        const int width = 90;
        const int height = 72;
        const float scale = 1.5f;
        // Leaves and star are drawn around x = 25; the shift by 5 units brings them to the disc's
        // centre at 30, which is 45 pixels, half the width.
        var leaves = LaurelLeaves().Select(leaf => leaf.Place(scale, 5 * scale, 0)).ToArray();
        var star = Shape.Solid("M25 12.5l2.8 6.2 6.7.7-5 4.5 1.4 6.6-5.9-3.4-5.9 3.4 1.4-6.6-5-4.5 6.7-.7z").Place(scale, 5 * scale, 0);
        var centre = new Vector2(30, 22) * scale;
        var enamel = Colours.Hex("2C62BD");

        return new Drawing(name, width, height, point =>
        {
            var layers = Layers.None;
            foreach (var leaf in leaves)
            {
                var insideLeaf = leaf.Inside(point);
                // Leaves more than one unit away from the point are passed over, which spares
                // their layers.
                if (insideLeaf > -scale) layers = layers.Fill(insideLeaf, metal.Between(point.Y / height)).Line(insideLeaf, 1.5f * scale, metal.Dark);
            }

            var fromCentre = Vector2.Distance(point, centre);
            // 44 units is twice the height of the centre, so the ring is halfway between its light
            // and middle colours there.
            layers = layers
                .Fill(16.5f * scale - fromCentre, metal.Between(point.Y / (44 * scale)))
                .Line(16.5f * scale - fromCentre, 1.5f * scale, metal.Dark)
                .Fill(12.5f * scale - fromCentre, enamel)
                .Line(12.5f * scale - fromCentre, 1.5f * scale, metal.Dark)
                .Fill(star.Inside(point), Colours.Hex("FFF0C4"));

            // All three pips are drawn, at 22, 30 and 38 units, evenly about the centre; those
            // from the left up to the count are lit.
            for (var i = 0; i < PipsOfMedal; i++)
            {
                var insidePip = 2.8f * scale - Vector2.Distance(point, new Vector2(22 + 8 * i, 42) * scale);
                layers = layers
                    .Fill(insidePip, i < pips ? metal.Light : Colours.Hex("3A241A"))
                    .Line(insidePip, 1.4f * scale, metal.Dark);
            }

            return layers;
        });
    }

    /// <summary>
    /// Four leaves climb the left side, each followed by its mirror image on the right.
    /// </summary>
    private static IEnumerable<Shape> LaurelLeaves()
    {
        var leaf = Shape.Solid("M0 0c3-3.5 7.5-3.5 10 0-2.5 3.5-7 3.5-10 0z");
        // Takes x to 50 - x, so 13 becomes 37. This reverses the way round the outline, which a
        // Solid shape doesn't mind.
        var mirror = Matrix3x2.CreateScale(-1, 1) * Matrix3x2.CreateTranslation(50, 0);
        foreach (var (x, y, degrees) in new[] { (13f, 37f, 200), (9.5f, 31f, 222), (8f, 24f, 246), (9f, 17f, 268) })
        {
            // Turned first, while the stem is still at the origin, and then moved. The angles go
            // from nearly left at 200 to nearly upright at 268.
            var left = leaf.Place(Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)) * Matrix3x2.CreateTranslation(x, y));
            yield return left;
            yield return left.Place(mirror);
        }
    }

    /// <summary>
    /// Surfaces run from light to middle; dark is kept apart for edges and engraving.
    /// </summary>
    private sealed class Metal(string light, string middle, string dark)
    {
        private readonly Vector3 _middle = Colours.Hex(middle);

        public Vector3 Light { get; } = Colours.Hex(light);
        public Vector3 Dark { get; } = Colours.Hex(dark);

        /// <summary>
        /// Shade relies on the clamp: the lower right corner asks for 1.35 / 1.1225, about 1.2, and
        /// gets the plain middle colour.
        /// </summary>
        public Vector3 Between(float share) => Vector3.Lerp(Light, _middle, Math.Clamp(share, 0, 1));

        /// <summary>The light falls off downwards and a little to the right.</summary>
        public Vector3 Shade(Vector2 place) => Between(Vector2.Dot(place, new Vector2(0.35f, 1)) / 1.1225f);
    }
}
