namespace Orveline.Client;

/// <summary>The sounds that the core asks for itself.</summary>
public static class ESoundId
{
    public const uint BGM_HALL = 1001011;
    public const uint BGM_LOGIN = 1017011;
    public const uint BGM_FIGHT_READY = 1014011;
    public const uint BGM_FIGHT = 1014021;
    public const uint EFFECT_BUTTON_CLICK = 5001021;
    public const uint TOO_MANY_HEROES = 3016111;
}
