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
}
