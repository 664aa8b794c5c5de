using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The shared objects of the interface, as its root announces them.</summary>
[ScriptVisible]
public sealed class BindlerCommon
{
    private static readonly Singleton<BindlerCommon> _instance = new(() => new BindlerCommon());

    public static BindlerCommon instance => _instance.Value;

    public UIRoot? uiRoot { get; set; }

    public Camera? mainCamera { get; set; }

    public Camera? uiCamera { get; set; }

    /// <summary>Whether the screen is narrower than 16:9.</summary>
    public bool isPad => uiRoot is { isPad: true };

    /// <summary>The place on the interface that is seen over this place of the world; none without cameras.</summary>
    public Vector3? toInterface(Vector3 place)
    {
        if (!mainCamera.Exists() || uiRoot?.mainCanvas is not { } canvas) return null;
        var seen = mainCamera.WorldToScreen(place);
        return canvas.ScreenToWorld(new Vector2(seen.X, seen.Y));
    }
}
