using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>An account and what belongs to it, whether its player is connected or not.</summary>
public sealed class Player(string name, string password, UserInfo info)
{
    public string Name { get; } = name;

    public UserInfo Info { get; } = info;

    /// <summary>What the client's scripts have stored here, by their own keys.</summary>
    public Dictionary<string, string> Notes { get; } = [];

    /// <summary>The player's connection, if there is one.</summary>
    public Client? Client { get; internal set; }

    /// <summary>The numbered messages of the fight that the player is in.</summary>
    public FightFeed? Fight { get; set; }

    public bool IsPassword(string text) => text == password;

    /// <summary>Tells the client something. Who isn't connected misses it.</summary>
    public void Push(string route, IMessage message) => Client?.Send(route, message);

    /// <summary>Sends the player away; the client closes the connection itself when it has read why.</summary>
    public void KickOut(TickoutType reason)
    {
        Push(MessageType.SC_USER_KICKOUT, new UserTickout { Type = reason });
        Client?.Leave();
    }
}
