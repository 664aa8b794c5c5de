/*
 * Runs the path as a chain of callbacks: JumpStart plays the take-off, its end calls fly, the end
 * of the flight calls onComplete, and the end of the landing clip calls JumpStart again until
 * _CurIndex has passed the last point. Meanwhile OnFrame calls followJump, which picks the clip
 * for the air from the change in height.
 */
using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

// The role jumps along the path, point by point, with its four clips: off, up, down and landing.
public sealed partial class JumpTest
{
    private const int TakeOff = 1;
    private const int Rising = 2;
    private const int Falling = 3;
    private const int Landed = 4;

    /// <summary>The next point to jump to.</summary>
    private int _CurIndex;

    private bool isStart;
    /// <summary>
    /// Set once no point is left. Only then does JumpStart place the role; between two jumps it
    /// goes on from where it landed.
    /// </summary>
    private bool isJumpEnd;
    private int curActionIndex;
    private float frontY;

    /// <summary>Where the next run begins; none before the first jump.</summary>
    private Vector3 ChangePoint;

    public void JumpStart()
    {
        if (isJumpEnd)
        {
            isJumpEnd = false;
            // Dropping the role on an earlier point's cell lowers _CurIndex, and the run then
            // continues from there instead of from firstPoint.
            var isAnew = ChangePoint == Vector3.Zero || _CurIndex >= _PlayerModePoints.Count;
            if (isAnew) _CurIndex = 0;
            role.Position = isAnew ? firstPoint : ChangePoint;
        }

        isStart = _CurIndex < _PlayerModePoints.Count;
        isJumpEnd = !isStart;
        BtnJump?.SetActive(!isStart);
        BtnStop?.SetActive(isStart);
        if (!isStart)
        {
            roleAnim.idle();
            return;
        }

        curActionIndex = TakeOff;
        frontY = role.Position.Y;
        roleAnim.startAction("jump_1", loop: false, _ => fly());
    }

    public void OnBtnStop()
    {
        isStart = false;
        Tweens.KillAllOf(role);
        role.Position = firstPoint;
        roleAnim.idle();
        BtnJump?.SetActive(true);
        BtnStop?.SetActive(false);
        _CurIndex = 0;
    }

    private void fly()
    {
        // Counts on before the flight, so that JumpStart finds the next point after landing.
        var jump = _PlayerModePoints[_CurIndex++];
        var target = jump.PointObj.Transform.Position with { Y = 0 };
        // Uses the true distance, not the rounded one: 10 units at speed 5 take 2 seconds.
        var duration = Vector3.Distance(role.Position, target) / jump.HorizontalSpeed;
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"duration{duration}"));
        role.LookAt(target);
        Tweens.Jump(role, target, jump.VerticalSpeed, duration).OnComplete(onComplete);
    }

    private void onComplete()
    {
        role.Position = role.Position with { Y = 0 };
        roleAnim.startAction("jump_4", loop: false, _ =>
        {
            roleAnim.idle();
            curActionIndex = Landed;
            ChangePoint = role.Position;
            JumpStart();
        });
    }

    /// <summary>The clip goes by whether the role rises or falls.</summary>
    private void followJump()
    {
        var rise = role.Position.Y - frontY;
        frontY = role.Position.Y;
        if (!isStart || rise == 0) return;

        // The phase only grows within a jump, so each clip starts once, and a role that sinks at
        // once goes straight from TakeOff to Falling.
        if (rise > 0 && curActionIndex <= TakeOff) play("jump_2", Rising);
        else if (rise < 0 && curActionIndex <= Rising) play("jump_3", Falling);

        void play(string clip, int phase)
        {
            roleAnim.startAction(clip, loop: false);
            curActionIndex = phase;
        }
    }
}
