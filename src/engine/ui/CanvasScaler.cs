using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Scales a root canvas, so that what was laid out for one screen size fits all.</summary>
public sealed class CanvasScaler : Component
{
    /// <summary>The screen size that the interface is laid out for.</summary>
    private static readonly Vector2 ReferenceSize = new(1280, 720);

    private float _match;

    /// <summary>0: the canvas always is as wide as the reference; 1: as high; between: a mix of both.</summary>
    public float MatchWidthOrHeight
    {
        get => _match;
        set
        {
            _match = Math.Clamp(value, 0, 1);
            InterfaceChanges.Add();
        }
    }

    public float ScaleFactor
    {
        get
        {
            var ratio = Window.Size / ReferenceSize;
            // The mix of two scales: half way between 1/2 and 2 is 1.
            return MathF.Pow(ratio.X, 1 - _match) * MathF.Pow(ratio.Y, _match);
        }
    }
}
