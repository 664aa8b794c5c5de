using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Logs the player in to the game server and keeps the login alive.</summary>
public class LoginProxy : Proxy
{
    public const string NAME = "LoginProxy";

    public LoginProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
