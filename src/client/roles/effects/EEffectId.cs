namespace Orveline.Client;

/// <summary>The effects that the core asks for itself. The table "EffectDataConf" says what each looks like.</summary>
public static class EEffectId
{
    // The opening of a match, in the player's language, and its last seconds.
    public const uint OPENING_CN = 20000004;
    public const uint OPENING_TW = 20000049;
    public const uint OPENING_EN = 20000048;
    public const uint OPENING_ENDS = 20000003;

    // The players' avatars. What brings experience is also seen at a hero that was bought in a bid round.
    public const uint EXPERIENCE = 20000001;
    public const uint LEVEL_UP = 20000002;
    public const uint NEW_CARDS = 20000015;
    public const uint AVATAR_LANDS = 20000009;
    public const uint AVATAR_ARRIVES = 20000011;
    public const uint AVATAR_STRIKES = 20000023;
    public const uint AVATAR_HURT = 20000012;
    public const uint SURRENDER = 20000045;
    public const uint FOOTPRINT = 20000013;

    /// <summary>Where an avatar leaves a board, and where a guest's hero comes to one.</summary>
    public const uint LEAVES_BOARD = 20000010;

    // Heroes on the board.
    public const uint SET_DOWN = 20000035;
    public const uint USED_UP = 20000019;
    public const uint STAR_FLIES = 20000020;
    public const uint STAR_RISES = 20000021;
    public const uint SHIELDED = 20000051;
    public const uint SHIELD_BREAKS = 20000052;
    public const uint STRIKES_AVATAR = 20000029;

    // A piece of equipment is held above a hero, and no longer.
    public const uint EQUIPMENT_ABOVE = 20000025;
    public const uint EQUIPMENT_GONE = 20000026;

    /// <summary>Under a hero that the scripts recommend.</summary>
    public const uint RECOMMENDED_MARK = 20000044;

    /// <summary>Under a hero whose technology counts for nothing: its player has too many.</summary>
    public const uint TOO_MANY_MARK = 20000050;

    /// <summary>How many heroes there are on the board, and how many may be.</summary>
    public const uint POPULATION = 20000042;

    // The bid round: the merchant's entrance, and the hero that the player has chosen.
    public const uint MERCHANT_LIGHT = 20000032;
    public const uint MERCHANT_KNOCKS = 20000033;
    public const uint CHOSEN_MARK = 410005002;

    /// <summary>Where the player presses.</summary>
    public const uint TOUCH = 20000047;
}
