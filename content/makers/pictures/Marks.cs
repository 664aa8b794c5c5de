using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Pictures that the game's core finds by fixed names: bars and equipment over heroes, the counter of heroes beside the
/// board, and the bonds that light up over them.
/// </summary>
internal static class Marks
{
    private const int DigitWidth = 32;
    private const int DigitHeight = 48;

    // The counter is blue while there is room on the board, grey when it is full and red above that.
    private static readonly (string Above, string Below)[] _counterColours = [("DCEBFF", "5B9CF5"), ("F1EEE8", "A79C8E"), ("FFD9CC", "E2574B")];

    public static IEnumerable<Drawing> All => Health.Concat(Counter).Concat(Bonds);

    private static IEnumerable<Drawing> Health =>
    [
        Bars.LifeFill("zd_bar_xuetiao01", Bars.EnemyLife),
        Bars.LifeFill("zd_bar_xuetiao02", Bars.OwnLife),
        .. Colours.Quality.Select((colour, i) => Cards.Tile($"bag_pinzhi_s_0{i + 1}", colour)),
    ];

    private static IEnumerable<Drawing> Counter
    {
        get
        {
            for (var digit = 0; digit <= 9; digit++)
            {
                yield return Sign($"renkou_{digit}", Digit(digit), Colours.White, Colours.White, outline: 0);
                for (var i = 0; i < _counterColours.Length; i++)
                    yield return Coloured($"rk_{i + 1}_shuzi{digit}", Digit(digit), i);
            }

            var figure = IconShapes.Get("people").Place(DigitWidth / IconShapes.Size, 0, 8);
            var stroke = Shape.Lines("M22 10L10 38", 5);
            for (var i = 0; i < _counterColours.Length; i++)
            {
                yield return Coloured($"rk_touxiang{i + 1}", figure, i);
                yield return Coloured($"rk_gang{i + 1}", stroke, i);
            }
        }
    }

    // A bond gained shines in its colour (01), a bond lost is plain wood (02); its level stands beside it.
    private static IEnumerable<Drawing> Bonds
    {
        get
        {
            foreach (var badge in Badges.All)
            {
                var lost = badge.Name.EndsWith("-off");
                var bond = badge.Name.Split('-')[1];
                yield return badge with { Name = (lost ? "02_" : "01_") + bond };
            }

            for (var level = 0; level <= 3; level++)
            {
                yield return Sign($"num01_0{level}", Digit(level), Colours.Hex("FFF4D2"), Colours.Hex("F3C968"), outline: 2.5f);
                yield return Sign($"num02_0{level}", Digit(level), Colours.Hex("D9BF96"), Colours.Hex("A08868"), outline: 2.5f);
            }
        }
    }

    private static Drawing Coloured(string name, Shape shape, int counter) =>
        Sign(name, shape, Colours.Hex(_counterColours[counter].Above), Colours.Hex(_counterColours[counter].Below), outline: 2.5f);

    private static Drawing Sign(string name, Shape shape, Vector3 above, Vector3 below, float outline) =>
        new(name, DigitWidth, DigitHeight, point =>
        {
            var inside = shape.Inside(point);
            return Layers.None
                .Fill(inside + outline, Colours.Outline)
                .Fill(inside, Vector3.Lerp(above, below, point.Y / DigitHeight));
        });

    private static Shape Digit(int digit)
    {
        const float size = 46;
        var text = digit.ToString();
        return Letters.Set(text, size, (DigitWidth - Letters.Measure(text, size)) / 2, y: 38)[0];
    }
}
