/*
 * Makes the sounds of buttons, cards, coins and set-down figurines by striking materials and
 * adding noise for whatever slides or brushes. SoundMaker brings each finished effect to the same
 * loudness, so a gain here only balances the parts of one recipe against each other. SetOnBoard
 * and Tick also serve FightEffects and SignalEffects, whose sounds change along with them.
 */
using static Orveline.Content.Sound.Air;
using static Orveline.Content.Sound.Curves;
using static Orveline.Content.Sound.Material;

namespace Orveline.Content.Sound.Effects;

/// <summary>Buttons, panels, cards, coins and figurines: small things of wood, porcelain and brass on one table.</summary>
public static class TableEffects
{
    /// <summary>
    /// SoundMaker joins this table with those of the other effect classes, and a key that occurs
    /// twice among them makes its dictionary throw.
    /// </summary>
    public static readonly Dictionary<string, Func<Random, MonoSound>> All = new()
    {
        ["click"] = _ => Wood.Hit(1150, contact: 0.3).With(Wood.Hit(430), gain: 0.4),
        ["panel_open"] = chance => Slide(chance, from: 700, to: 1500).With(Wood.Hit(560, contact: 0.8), at: 0.1),
        ["panel_close"] = chance => Slide(chance, from: 1500, to: 700).With(Wood.Hit(400, contact: 0.8), at: 0.1),
        ["error"] = _ => DullKnock(294).With(DullKnock(247), at: 0.13),
        ["tick"] = _ => Tick(),

        ["card_flip"] = FlipCard,
        ["coin"] = _ => Coin.Hit(2950).With(Coin.Hit(3500), at: 0.065, gain: 0.8)
            .With(Board.Hit(330, contact: 0.6), gain: 0.5),
        ["sell"] = DropCoins,
        ["bid"] = _ => Wood.Hit(690, contact: 0.5).With(Coin.Hit(3500, damping: 2), at: 0.05, gain: 0.5),
        ["bid_hammer"] = _ => Gavel().With(Gavel(), at: 0.21, gain: 1.4),

        ["drag_start"] = chance => Noise(chance, 0.12, Swell(0.03, 0.025), Glide(500, 1600, 0.1))
            .With(Porcelain.Hit(2350, damping: 1.5), at: 0.012, gain: 0.25),
        ["place"] = _ => SetOnBoard(glaze: 1900).With(SetOnBoard(glaze: 2050), at: 0.048, gain: 0.22),
        ["place_bench"] = SetOnFelt,
    };

    /// <summary>A figurine's foot meets the board.</summary>
    public static MonoSound SetOnBoard(double glaze) =>
        Board.Hit(190, contact: 0.8)
            .With(Wood.Hit(510, contact: 0.5))
            .With(Porcelain.Hit(glaze, damping: 1.6), gain: 0.4);

    public static MonoSound Tick() => Wood.Hit(1500, contact: 0.2).With(Wood.Hit(620), gain: 0.5);

    /// <summary>
    /// Long contacts make the felt: Hit leaves the porcelain's 1750 Hz only 1/13 of its strength at
    /// 1 millisecond, but about a third at its usual 0.4.
    /// </summary>
    private static MonoSound SetOnFelt(Random chance) =>
        Board.Hit(215, contact: 2)
            .With(Noise(chance, 0.1, Swell(0.004, 0.018), _ => 1100, Band.Low), gain: 0.8)
            .With(Porcelain.Hit(1750, contact: 1, damping: 2), gain: 0.2);

    private static MonoSound DullKnock(double pitch) =>
        Board.Hit(pitch, contact: 1.2).With(Wood.Hit(pitch * 2, contact: 1.2), gain: 0.8);

    private static MonoSound Gavel() =>
        Wood.Hit(440, contact: 0.3).With(Board.Hit(150, contact: 0.8), gain: 0.7);

    private static MonoSound Slide(Random chance, double from, double to)
    {
        // The slide is the sound that others are added to, and With's gain weighs only what is
        // added, so it is softened through its own level.
        var level = Swell(0.07, 0.02);
        return Noise(chance, 0.16, time => 0.45 * level(time), Glide(from, to, 0.12), width: 0.8);
    }

    private static MonoSound FlipCard(Random chance)
    {
        // The swish has finished its glide of 0.05 seconds by then, and both the slap and the
        // board's knock start at this moment.
        const double landing = 0.055;
        return Noise(chance, 0.1, Swell(0.035, 0.012), Glide(1800, 4200, 0.05), width: 0.9)
            .With(Noise(chance, 0.03, Swell(0.0005, 0.005), _ => 2600), landing, gain: 1.3)
            .With(Board.Hit(420, contact: 0.8, damping: 1.5), landing, gain: 0.5);
    }

    private static MonoSound DropCoins(Random chance)
    {
        var coins = new MonoSound();
        for (var i = 0; i < 5; i++)
        {
            var at = i * 0.055;
            var pitch = 2900 + chance.NextDouble() * 1500;
            // The coin strays by less than 20 milliseconds from a step of 55, so the coins keep
            // their order, while the knock below stays on the beat. The gain falls from 1 to 0.52
            // and would drop below zero at a tenth coin.
            coins.With(Coin.Hit(pitch, damping: 1.5), at + chance.NextDouble() * 0.02, gain: 1 - i * 0.12);
            coins.With(Board.Hit(300), at, gain: 0.3);
        }
        return coins;
    }
}
