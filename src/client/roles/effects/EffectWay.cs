using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>From where to where an effect goes, and who is told of its end.</summary>
/// <param name="player">whom it leaves from; none: from <see cref="playerPosition"/></param>
/// <param name="targetPosition">before that of the target, for those that don't fly to somebody</param>
internal readonly record struct EffectWay(Transform? player, Transform? target, Vector3? targetPosition, Action<Effect>? complete)
{
    public Vector3 playerPosition { get; init; }

    /// <summary>The effect that it follows.</summary>
    public Effect? prevEffect { get; init; }

    /// <summary>Those of a sequence are only played at the server's word.</summary>
    public bool isFromServer { get; init; }
}
