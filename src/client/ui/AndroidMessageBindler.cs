using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Receives messages from the phone's own side of the game.</summary>
public sealed class AndroidMessageBindler : Component
{
    public void getJavaMsg(string oaid)
    {
    }
}
