using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Carries a part of an effect along the line that it hangs on, from the far end to the near one and in an arc over who stands
/// between: so one sees from whom a gift comes.
/// </summary>
public sealed class EffectFlow : Component
{
    private LineRenderer? _line;
    private float _elapsed;

    /// <summary>How long it is on its way.</summary>
    public float seconds { get; set; } = 0.5f;

    /// <summary>Of the arc.</summary>
    public float height { get; set; }

    protected override void OnEnabled()
    {
        _line = Object.Parent?.Get<LineRenderer>();
        _elapsed = 0;
        place();
    }

    protected override void OnLateFrame(float seconds)
    {
        _elapsed += seconds;
        place();
    }

    private void place()
    {
        if (_line is not { Points: [var end, .., var start] }) return;

        var share = MathF.Min(_elapsed / seconds, 1);
        Transform.LocalPosition = Vector3.Lerp(start, end, share) + new Vector3(0, 4 * height * share * (1 - share), 0);
    }
}
