using Google.Protobuf;

namespace Orveline.Server.Matches;

/// <summary>A person at a table, as long as the match goes on for him.</summary>
public sealed class Guest(Player player, Seat seat)
{
    // As many as a hand makes, and a second's worth of them at once.
    private const double SecondsEachGesture = 0.2, GesturesAhead = 1;

    // Faster than any hand: each request is told to the others, and kept for who comes back.
    private const double SecondsEachRequest = 0.02, RequestsAhead = 10;

    private double _lastGesture;
    private double _lastRequest;

    public Player Player { get; } = player;
    public Seat Seat { get; } = seat;
    public FightFeed Feed { get; } = new(player);

    /// <summary>Percent of what the client loads for the match.</summary>
    public int Progress { get; set; }

    /// <summary>The client can show the match.</summary>
    public bool HasLoaded { get; set; }

    public bool HasGivenUp { get; set; }

    public bool IsHere => Player.Client != null;

    /// <summary>Whether the others are told of one more gesture at this time.</summary>
    public bool MakesGesture(double now) => IsInTime(ref _lastGesture, now, SecondsEachGesture, GesturesAhead);

    /// <summary>Whether one more request at this time is listened to.</summary>
    public bool MakesRequest(double now) => IsInTime(ref _lastRequest, now, SecondsEachRequest, RequestsAhead);

    private static bool IsInTime(ref double last, double now, double secondsEach, double ahead)
    {
        if (last > now + ahead) return false;
        last = Math.Max(last, now) + secondsEach;
        return true;
    }

    public void Push(string route, IMessage message) => Feed.Push(route, message);
}
