using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Gives two objects the pictures of two sprites, which lie on one texture.</summary>
public sealed class TestChangeTex : Component
{
    public Sprite? a { get; set; }

    public Sprite? b { get; set; }

    public SceneObject? A { get; set; }

    public SceneObject? B { get; set; }

    protected override void OnStart()
    {
        show(a!, A!, "pixels.length :{0} , targetTexA:{1}");
        show(b!, B!, "pixelsB.length :{0} , targetTexB:{1}");
    }

    private static void show(Sprite sprite, SceneObject target, string line)
    {
        var texture = SystemTools.SpriteTotexture2D(sprite)!;
        Log.Info("===== " + string.Format(null, line, texture.Pixels.Length / 4, texture.Width * texture.Height));
        var material = target.Get<Renderer>()!.Material!;
        Log.Info(material.Name);
        material.MainTexture = texture;
    }
}
