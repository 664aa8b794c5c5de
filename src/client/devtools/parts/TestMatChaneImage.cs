using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Gives a material the picture of a sprite as its mask.</summary>
public sealed class TestMatChaneImage : Component
{
    public SceneObject? target { get; set; }

    public Sprite? sprite { get; set; }

    protected override void OnStart() => target!.Get<Renderer>()!.Material!.SetTexture("_zhezhao", SystemTools.SpriteTotexture2D(sprite));
}
