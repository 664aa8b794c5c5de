using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The ways in which a <see cref="Move.MoveStateManager"/> moves an object.</summary>
public enum MoveStateType
{
    /// <summary>Stands still and takes any order.</summary>
    ANY = 0,

    /// <summary>Straight to a point.</summary>
    MOVE = 1,

    /// <summary>In one hop to a point.</summary>
    JUMP = 2,

    /// <summary>Flies forward and turns after its target.</summary>
    FOLLOW = 3,

    /// <summary>Turns on the spot.</summary>
    ROTATE = 4,
}

/// <summary>Where to and how. Each <see cref="MoveStateType"/> reads what it needs.</summary>
public struct MoveData
{
    public Vector3? targetPosition;

    /// <summary>Followed or faced, before <see cref="targetPosition"/>.</summary>
    public Transform? targetTransform;

    /// <summary>In seconds.</summary>
    public float duration;

    /// <summary>Called once when the motion has ended by itself.</summary>
    public Action? onComplete;

    /// <summary>Called with each step.</summary>
    public Action? onUpdate;

    /// <summary>What to look at before setting off.</summary>
    public Vector3? lookAtPosition;

    /// <summary>Height of a jump.</summary>
    public float jumpPower;

    /// <summary>How fast a follower turns.</summary>
    public float angularVelocity;

    /// <summary>Per second.</summary>
    public float moveSpeed;

    /// <summary>Ends exactly at the target after <see cref="duration"/>; else goes <see cref="distance"/> towards it.</summary>
    public bool hitStop;

    public float distance;
}
