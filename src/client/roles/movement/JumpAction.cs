using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Lets a model jump towards a target, with the clips of a jump. For trying such clips out: the match moves roles itself;
/// only the gallery shows it.
/// </summary>
public class JumpAction : Component
{
    private const float g = 98;

    // Where the model waits, in its parent's space.
    private static readonly Vector3 _start = new(1.28f, 0, 9.03f);

    private AnimatorPlayer? _player;
    private float totalTime;
    private float verticalSpeed;
    private float time;
    private float hight;
    private bool isJumping;
    private bool isUp;

    public SceneObject? roleBindler { get; set; }

    public Transform? target { get; set; }

    /// <summary>Units of the world a second.</summary>
    public float horizontalSpeed { get; set; } = 20;

    public void startJump()
    {
        if (roleBindler == null || target == null) return;

        reset();
        var model = roleBindler.Transform;
        model.LookAt(target.Position);
        totalTime = Vector3.Distance(model.Position, target.Position) / horizontalSpeed;
        // It rises for half the time.
        verticalSpeed = totalTime * g / 2;
        (time, hight, isUp) = (0, 0, true);
        play("jump_1", () =>
        {
            play("jump_2");
            isJumping = true;
        });
    }

    protected override void OnCreated()
    {
        _player = roleBindler?.GetInChildren<AnimatorPlayer>();
        reset();
    }

    protected override void OnFrame(float seconds)
    {
        if (!isJumping) return;

        time += seconds;
        if (isUp && time >= totalTime / 2)
        {
            isUp = false;
            verticalSpeed = 0;
            play("jump_3");
        }

        verticalSpeed += isUp ? -g * seconds : g * seconds;
        hight += isUp ? verticalSpeed * seconds : -verticalSpeed * seconds;
        var model = roleBindler!.Transform;
        model.Position += new Vector3(0, Math.Max(0, hight) - model.Position.Y, -horizontalSpeed * seconds);
        if (hight > 0) return;

        isJumping = false;
        play("jump_4", () => play("idle_1"));
    }

    private void reset()
    {
        isJumping = false;
        if (roleBindler == null) return;
        roleBindler.Transform.LocalPosition = _start;
        play("idle_1");
    }

    private void play(string clip, Action? then = null)
    {
        if (_player == null) return;
        _player.OnAnimationComplete = _ =>
        {
            _player.OnAnimationComplete = null;
            then?.Invoke();
        };
        _player.Play(clip, loop: then == null && clip == "idle_1", transitionDuration: 0);
    }
}
