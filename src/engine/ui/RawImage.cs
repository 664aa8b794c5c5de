using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Shows a whole texture: a render target, a video frame, a picture that changes.</summary>
public sealed class RawImage : Graphic
{
    private Texture? _picture;
    private Vector2 _from;
    private Vector2 _to = Vector2.One;

    public Texture? Picture
    {
        get => _picture;
        set => Set(ref _picture, value);
    }

    public override Texture? Texture => _picture;

    internal override bool MayRest => false;

    /// <summary>Shows a part of the texture, 0 to 1 from its top left corner; beyond that it repeats.</summary>
    public void ShowPart(Vector2 from, Vector2 to)
    {
        Set(ref _from, from);
        Set(ref _to, to);
    }

    /// <summary>Gives the rectangle the size of the texture.</summary>
    public void SetNativeSize()
    {
        if (_picture != null) Rect.Size = new Vector2(_picture.Width, _picture.Height);
    }

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        var min = Rect.LocalMin;
        Quads.Add(vertices, min, min + Rect.Size, _from, _to, Colour);
    }
}
