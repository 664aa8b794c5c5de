using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Fetches the game's announcement and hands it to the scripts.</summary>
public class AnnouncerProxy : Proxy
{
    public const string NAME = "AnnouncerProxy";

    public AnnouncerProxy() : base(NAME)
    {
    }

    public override void onAwake()
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
