using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

// Small components that only hold something for others, or mark a node.

/// <summary>The widgets of the panel that a match is loaded behind.</summary>
[ScriptVisible]
public sealed class LoaderCopyPanelBindle : Component
{
    /// <summary>Its children are the places of the players.</summary>
    public Transform playerRootObject { get; set; } = null!;

    public Transform movingTrans { get; set; } = null!;

    public RawImage movingEffect { get; set; } = null!;

    public VideoPlayer movingVideo { get; set; } = null!;

    public TextMulti tips { get; set; } = null!;
}

/// <summary>A curve that is drawn in a template and read by scripts; no template of the game uses it.</summary>
[ScriptVisible]
public sealed class AnimationCurveBindle : Component
{
    public Curve animationCurve { get; set; } = new();
}

/// <summary>Keeps shaders at hand; no template of the game uses it.</summary>
public sealed class ShaderDatas : Component
{
    public Shader[] shaders { get; set; } = [];
}

public enum NormalBtnType
{
    BTN_RED,
    BTN_YELLOW,
    BTN_GRAY,
}

/// <summary>Describes a button of the usual kind; no template of the game uses it.</summary>
public sealed class Button_std : Component
{
    public NormalBtnType btnType { get; set; }

    public Image? btnImage { get; set; }

    public TextMulti? btnText { get; set; }

    public Sprite[] btnSprites { get; set; } = [];
}

/// <summary>Marks a cell for tools; no template of the game uses it.</summary>
public sealed class GridExportBindler : Component;

/// <summary>Marks a prize of the lucky fish; no template of the game uses it.</summary>
public sealed class LuckyFishRewardItemBindle : Component;

/// <summary>Marks the way into the world's chat; no template of the game uses it.</summary>
public sealed class ChatWorldCommondBindler : Component;
