using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Lets a part of an effect grow, turn and rise, anew each time the effect starts. Curves go by its seconds.</summary>
public sealed class EffectMotion : Component
{
    private float _seconds;

    public Curve? size { get; set; }

    public Curve? height { get; set; }

    /// <summary>In degrees a second.</summary>
    public Vector3 spin { get; set; }

    protected override void OnEnabled()
    {
        _seconds = 0;
        apply();
    }

    protected override void OnFrame(float seconds)
    {
        _seconds += seconds;
        Transform.LocalRotation *= Angles.FromEuler(spin * seconds);
        apply();
    }

    private void apply()
    {
        if (size != null) Transform.LocalScale = new Vector3(size.At(_seconds));
        if (height != null) Transform.LocalPosition = Transform.LocalPosition with { Y = height.At(_seconds) };
    }
}
