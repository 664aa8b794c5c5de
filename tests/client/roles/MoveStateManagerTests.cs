/*
 * Drives one object with MoveStateManager and checks where it is and how often a motion reports
 * its end. The constructor hands over the object and starts the manager; tests then give orders
 * and play frames of a fixed length. Order counts the ends in _ends, which tells a finished motion
 * from one that was replaced, stopped or refused.
 */
using System.Numerics;
using Orveline.Client.Move;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public sealed class MoveStateManagerTests : IDisposable
{
    private static readonly Vector3 Ten = new(10, 0, 0);

    private readonly HeadlessGame _game = new();
    private readonly MoveStateManager _mover = new();
    private readonly Transform _object = new SceneObject("Piece").Transform;
    private int _ends;

    public MoveStateManagerTests()
    {
        _mover.updateTransform(_object);
        _mover.start();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Where the object is after a half and after a whole second.</summary>
    [Theory]
    [InlineData(MoveStateType.MOVE, true, 0, 0, 5f, 10f)]
    [InlineData(MoveStateType.MOVE, false, 3, 6, 3f, 3f)]  // 3 of the 10 units, at 6 a second
    [InlineData(MoveStateType.MOVE, false, 3, 0, 0f, 0f)]  // without speed
    [InlineData(MoveStateType.JUMP, false, 0, 0, 5f, 10f)]
    [InlineData(MoveStateType.ROTATE, false, 0, 0, 0f, 0f)]
    public void AMotionEndsOnceAtItsPlace(MoveStateType type, bool hitStop, float distance, float speed, float half, float whole)
    {
        // With hitStop the whole way is made in the given duration. Without it a distance of 3 at
        // speed 6 takes half a second, so the object stands at 3 both times; at speed 0 it doesn't
        // move, yet still ends.
        Order(type, new MoveData { targetPosition = Ten, duration = 1, hitStop = hitStop, distance = distance, moveSpeed = speed });

        _game.Play(frames: 10, secondsEach: 0.05f);
        Assert.Equal(half, _object.Position.X, tolerance: 0.001f);
        // Goes on to 1.5 seconds, half a second past the duration, so that a second end or an
        // overshoot would be noticed.
        _game.Play(frames: 20, secondsEach: 0.05f);
        Assert.Equal(whole, _object.Position.X, tolerance: 0.001f);
        Assert.Equal(1, _ends);
        if (type == MoveStateType.ROTATE) Assert.Equal(90, _object.EulerAngles.Y, tolerance: 0.001f);
    }

    [Fact]
    public void AJumpRisesAndCanBeginAnewInTheAir()
    {
        Order(MoveStateType.JUMP, new MoveData { targetPosition = Ten, lookAtPosition = Ten, duration = 1, jumpPower = 2 });
        _game.Play(frames: 5, secondsEach: 0.1f);
        // Half of the time is the top of the jump: half the way and the full jumpPower of 2.
        Assert.Equal(new Vector3(5, 2, 0), Round(_object.Position));
        Assert.Equal(90, _object.EulerAngles.Y, tolerance: 0.001f);

        Order(MoveStateType.MOVE, new MoveData { targetPosition = Vector3.Zero, duration = 0.5f });
        _game.Play(frames: 10, secondsEach: 0.1f);
        // The jump was replaced in the air and doesn't report an end; the one that counts is the
        // move's.
        Assert.Equal((Vector3.Zero, 1), (Round(_object.Position), _ends));
    }

    [Fact]
    public void AMoveTakesNoOtherOrderButCanBeStopped()
    {
        Order(MoveStateType.MOVE, new MoveData { targetPosition = Ten, duration = 1, hitStop = true });
        // Ignored, because a move is under way: the object is at 5 after half a second, not at -5.
        Order(MoveStateType.MOVE, new MoveData { targetPosition = -Ten, duration = 1, hitStop = true });
        _game.Play(frames: 5, secondsEach: 0.1f);
        _mover.stop();
        _game.Play(frames: 10, secondsEach: 0.1f);
        // Stopping leaves the object where it is and reports no end.
        Assert.Equal((5f, 0), (MathF.Round(_object.Position.X, 3), _ends));
    }

    [Fact]
    public void TheNextMotionCanBeOrderedFromTheEndOfTheLast()
    {
        // Given to the manager directly, as Order would overwrite this onComplete. The manager
        // must be free for a new move by the time it calls it, or the way back would be refused.
        _mover.input(MoveStateType.MOVE, new MoveData
        {
            targetPosition = Ten, duration = 0.5f, hitStop = true,
            onComplete = () => Order(MoveStateType.MOVE, new MoveData { targetPosition = Vector3.Zero, duration = 0.5f, hitStop = true }),
        });
        _game.Play(frames: 20, secondsEach: 0.1f);
        Assert.Equal((Vector3.Zero, 1), (Round(_object.Position), _ends));
    }

    [Fact]
    public void AFollowerReachesATargetThatMoves()
    {
        var target = new SceneObject("Target").Transform;
        // Behind the object, which looks along positive Z, so it has to turn as well as move.
        target.Position = new Vector3(0, 0, -8);
        Order(MoveStateType.FOLLOW, new MoveData { targetTransform = target, moveSpeed = 8, angularVelocity = 10 });

        // Ends at the first report or after 300 frames, so a follower that never arrives fails the
        // test instead of hanging it.
        for (var frame = 0; frame < 300 && _ends == 0; frame++)
        {
            target.Position += new Vector3(0.02f, 0, 0);
            _game.Play();
        }

        Assert.Equal(1, _ends);
        // The end comes near the target, not exactly on it.
        Assert.InRange(Vector3.Distance(_object.Position, target.Position), 0, 1.6f);
    }

    [Fact]
    public void WithoutATargetNothingMoves()
    {
        _game.ExpectError("移动没有目标位置");
        _game.ExpectError("旋转没有任何数据");
        Order(MoveStateType.MOVE, new MoveData { duration = 1 });
        _mover.input(MoveStateType.ROTATE, null);

        // And it is free for the next order.
        Order(MoveStateType.MOVE, new MoveData { targetPosition = Ten, duration = 0.1f, hitStop = true });
        _game.Play(frames: 5);
        // The single end belongs to the last order: the refused ones report none.
        Assert.Equal((10f, 1), (_object.Position.X, _ends));
    }

    /// <summary>
    /// Takes away small floating-point errors so that places can be compared with Equal.
    /// </summary>
    private static Vector3 Round(Vector3 place) => new(MathF.Round(place.X, 3), MathF.Round(place.Y, 3), MathF.Round(place.Z, 3));

    private void Order(MoveStateType type, MoveData data)
    {
        // Replaces any onComplete that the data already has.
        data.onComplete = () => _ends++;
        _mover.input(type, data);
    }
}
