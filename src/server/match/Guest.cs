using Google.Protobuf;

namespace Orveline.Server.Matches;

/// <summary>A person at a table, as long as the match goes on for him.</summary>
public sealed class Guest(Player player, Seat seat)
{
    public Player Player { get; } = player;
    public Seat Seat { get; } = seat;
    public FightFeed Feed { get; } = new(player);

    /// <summary>Percent of what the client loads for the match.</summary>
    public int Progress { get; set; }

    /// <summary>The client can show the match.</summary>
    public bool HasLoaded { get; set; }

    public bool HasGivenUp { get; set; }

    public bool IsHere => Player.Client != null;

    public void Push(string route, IMessage message) => Feed.Push(route, message);
}
