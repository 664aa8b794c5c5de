using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Shows a whole texture: a render target, a video frame, a picture that changes.</summary>
public sealed class RawImage : Graphic
{
    private Texture? _picture;

    public Texture? Picture
    {
        get => _picture;
        set => Set(ref _picture, value);
    }

    public override Texture? Texture => _picture;

    internal override bool MayRest => false;

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        var min = Rect.LocalMin;
        Quads.Add(vertices, min, min + Rect.Size, Vector2.Zero, Vector2.One, Colour);
    }
}
