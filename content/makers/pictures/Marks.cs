using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Pictures that the game's core finds by fixed names: bars and equipment over heroes, the counter of heroes beside the
/// board, and the bonds that light up over them.
/// </summary>
internal static class Marks
{
    // Square, for in the world they are shown so.
    private const int Size = 48;

    // What is cut off at the end of a life can't be stretched, so the whole bar is drawn.
    private const int LifeWidth = 47;

    // The counter is blue while there is room on the board, grey when it is full and red above that.
    private static readonly (string Above, string Below)[] _counterColours = [("DCEBFF", "5B9CF5"), ("F1EEE8", "A79C8E"), ("FFD9CC", "E2574B")];

    // The frame of a health bar has room for its stars, and grows with them.
    private static readonly (int Width, int Height, string Colour)[] _frames = [(77, 24, "D98A55"), (78, 24, "E6ECF5"), (83, 29, "FFCF45")];

    /// <summary>The sets by the names under which a match loads them.</summary>
    public static (string Name, IEnumerable<Drawing> Drawings)[] Atlases =>
    [
        ("PopulationNumAtlas", Enumerable.Range(0, 10).Select(digit => Sign($"renkou_{digit}", Digit(digit), Colours.White, Colours.White, outline: 0))),
        ("NewPopulationNumAtlas", Counter),
        ("PaiMingAtlas", Health),
        ("lianshenglianbaiAtlas", Bonds),
    ];

    private static IEnumerable<Drawing> Health =>
    [
        Life("zd_bar_xuetiao01", "E8543F"),
        Life("zd_bar_xuetiao02", "62CD5C"),
        Life("zd_bar_hudun", "FFFFFF"),
        Life("zd_bar_qishou01", "E8543F"),
        Life("zd_bar_qishou02", "5B9CF5"),
        .. _frames.Select((frame, i) => Stars($"zd_bar_xing{i + 1}", frame.Width, frame.Height, count: i + 1, frame.Colour)),
        .. Colours.Quality.Select((colour, i) => Cards.Tile($"bag_pinzhi_s_0{i + 1}", colour)),
    ];

    private static IEnumerable<Drawing> Counter
    {
        get
        {
            for (var digit = 0; digit <= 9; digit++)
            {
                for (var i = 0; i < _counterColours.Length; i++)
                    yield return Coloured($"rk_{i + 1}_shuzi{digit}", Digit(digit), i);
            }

            var figure = IconShapes.Get("people").Place(32 / IconShapes.Size, 8, 8);
            var stroke = Shape.Lines("M30 10L18 38", 5);
            for (var i = 0; i < _counterColours.Length; i++)
            {
                yield return Coloured($"rk_touxiang{i + 1}", figure, i);
                yield return Coloured($"rk_gang{i + 1}", stroke, i);
            }
        }
    }

    // A bond gained shines in its colour (01), one that is lost (02) or not yet gained (03) is plain wood; its level stands
    // beside it.
    private static IEnumerable<Drawing> Bonds
    {
        get
        {
            foreach (var badge in Badges.All)
            {
                var lost = badge.Name.EndsWith("-off");
                var bond = badge.Name.Split('-')[1];
                yield return badge with { Name = (lost ? "02_" : "01_") + bond };
                if (lost) yield return badge with { Name = "03_" + bond };
            }

            for (var level = 0; level <= 3; level++)
            {
                yield return Sign($"num01_0{level}", Digit(level), Colours.Hex("FFF4D2"), Colours.Hex("F3C968"), outline: 2.5f);
                yield return Sign($"num02_0{level}", Digit(level), Colours.Hex("D9BF96"), Colours.Hex("A08868"), outline: 2.5f);
            }
        }
    }

    // The health over a hero's head: so low that it only has room for one lit line.
    private static Drawing Life(string name, string colour)
    {
        var box = new RoundBox(LifeWidth, 5, 2);
        var fill = Colours.Hex(colour);
        return new Drawing(name, LifeWidth, 5, point => Layers.None
            .Fill(box.Find(point).Depth, point.Y < 1 ? Vector3.Lerp(fill, Colours.White, 0.33f) : fill), Slice: 2);
    }

    // In a row at the upper edge; the bar itself lies below.
    private static Drawing Stars(string name, int width, int height, int count, string colour)
    {
        const int bar = 11;
        var size = height - bar - 0.5f;
        var first = (width - size * count) / 2;
        var stars = Enumerable.Range(0, count).Select(i => IconShapes.Get("star").Place(size / IconShapes.Size, first + i * size, 0)).ToArray();
        return new Drawing(name, width, height, point =>
        {
            var inside = stars.Max(star => star.Inside(point));
            return Layers.None.Fill(inside + 1.25f, Colours.Outline).Fill(inside, Colours.Hex(colour));
        });
    }

    private static Drawing Coloured(string name, Shape shape, int counter) =>
        Sign(name, shape, Colours.Hex(_counterColours[counter].Above), Colours.Hex(_counterColours[counter].Below), outline: 2.5f);

    private static Drawing Sign(string name, Shape shape, Vector3 above, Vector3 below, float outline) =>
        new(name, Size, Size, point =>
        {
            var inside = shape.Inside(point);
            return Layers.None
                .Fill(inside + outline, Colours.Outline)
                .Fill(inside, Vector3.Lerp(above, below, point.Y / Size));
        });

    private static Shape Digit(int digit)
    {
        const float size = 46;
        var text = digit.ToString();
        return Letters.Set(text, size, (Size - Letters.Measure(text, size)) / 2, y: 38)[0];
    }
}
