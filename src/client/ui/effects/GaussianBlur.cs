using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Blurs what its camera shows above and below a band that stays sharp; only the gallery shows it.</summary>
public class GaussianBlur : PictureEffect
{
    // The blur is soft enough for a picture of this height.
    private const float WorkingHeight = 512;
    private const int Rounds = 2;

    private Texture? _from;
    private Texture? _to;
    private Material? _material;

    public Shader gaussianBlurShader { get; set; } = Shader.Find("UI/GaussianBlur");

    /// <summary>0 leaves the picture as it is.</summary>
    public float BlurSize { get; set; } = 0.5f;

    /// <summary>Middle of the sharp band, as a part of the picture's height.</summary>
    public float Center { get; set; } = 0.45f;

    /// <summary>How far from there the blur is full.</summary>
    public float Range { get; set; } = 0.2f;

    protected override Texture? Change(Texture picture)
    {
        if (BlurSize == 0) return null;

        fit((int)(picture.Width * WorkingHeight / picture.Height), (int)WorkingHeight);
        _material ??= new Material(gaussianBlurShader);
        _material.SetFloat("_blurSize", BlurSize);
        _material.SetFloat("_center", Center);
        _material.SetFloat("_range", Range);

        var source = picture;
        for (var i = 0; i < 2 * Rounds; i++)
        {
            _material.SetKeyword("SIDEWAYS", i % 2 == 1);
            Paint(source, _to!, _material);
            (source, _from, _to) = (_to!, _to, _from);
        }

        return source;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _from?.Unload();
        _to?.Unload();
        (_from, _to, _material) = (null, null, null);
    }

    private void fit(int width, int height)
    {
        if (_from?.Width == width) return;
        _from = Texture.Blank("blurred picture", width, height);
        _to = Texture.Blank("blurred picture", width, height);
    }
}
