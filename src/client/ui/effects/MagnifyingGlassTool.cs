using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Holds a magnifying glass over what its camera shows; only the gallery shows it.</summary>
[ScriptVisible]
public class MagnifyingGlassTool : PictureEffect
{
    // Of its size, a second.
    private const float speed = 2.7f;

    private Vector2 pos = new(0.5f);
    private Texture? _seen;
    private Material? _material;
    private bool startLerp;
    private float sizeMax = 0.15f;

    public Shader myShader { get; set; } = Shader.Find("Hidden/ZoomShader");

    public float zoomFactor { get; set; } = 0.22f;

    /// <summary>Of the glass, as a part of the picture's height.</summary>
    public float size { get; set; } = 0.14f;

    /// <summary>Width of the rim, in the same measure.</summary>
    public float edgeFactor { get; set; } = 0.0176f;

    public Material material => _material?.Shader == myShader ? _material : _material = new Material(myShader);

    /// <summary>Lets the glass open at a point of the screen: pixels, y up.</summary>
    public void SetPos(float pX, float pY, float pSize)
    {
        pos = new Vector2(pX, pY) / Device.Current.ScreenSize;
        (sizeMax, size, startLerp) = (pSize, 0, true);
    }

    protected override void OnFrame(float seconds)
    {
        if (!startLerp) return;

        size = Math.Min(sizeMax, size + sizeMax * Math.Min(1, speed * seconds));
        startLerp = size < sizeMax;
    }

    protected override Texture? Change(Texture picture)
    {
        if (_seen?.Width != picture.Width || _seen.Height != picture.Height)
            _seen = Texture.Blank("seen through a glass", picture.Width, picture.Height);

        material.SetVector("_Pos", new Vector4(pos, 0, 0));
        material.SetFloat("_ZoomFactor", zoomFactor);
        material.SetFloat("_EdgeFactor", edgeFactor);
        material.SetFloat("_Size", size);
        Paint(picture, _seen, material);
        return _seen;
    }
}
