using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Takes one blurred picture of what its camera shows and lays it behind a panel. Between two pictures it and its
/// camera are off.
/// </summary>
[ScriptVisible]
public class UIGaussianBlurLayer : PictureEffect
{
    private const string m_shr_name = "UI/UIGaussianBlurLayer";

    private bool startshot;

    /// <summary>Gets the picture.</summary>
    public RawImage? rImg { get; set; }

    public Shader? m_shr { get; set; }

    /// <summary>How often the picture is halved before it is blurred: 0 to 6.</summary>
    public int DownSampleNum { get; set; } = 2;

    /// <summary>0 to 20.</summary>
    public float BlurSpreadSize { get; set; } = 3;

    /// <summary>0 to 8.</summary>
    public int BlurIterations { get; set; } = 3;

    private Camera? m_camera => Object.Get<Camera>();

    /// <summary>Takes the picture at the end of this frame.</summary>
    public void startRender()
    {
        if (m_camera is not { } camera) return;

        Enabled = camera.Enabled = startshot = true;
    }

    protected override Texture? Change(Texture picture)
    {
        if (!startshot || rImg is not { } image) return null;

        // In a long frame a panel can open and be gone again.
        if (image.Exists())
        {
            // From now on it belongs to the image: another panel may get the next one.
            (image.Picture, image.Colour) = (blur(picture), image.Colour.WithAlpha(1));
            image.Object.GetOrAdd<PictureOwner>().Own(image.Picture);
        }

        Enabled = m_camera!.Enabled = startshot = false;
        rImg = null;
        return null;
    }

    private Texture blur(Texture picture)
    {
        var material = new Material(m_shr ?? Shader.Find(m_shr_name));
        var spread = BlurSpreadSize / (1 << DownSampleNum);
        var (width, height) = (Math.Max(1, picture.Width >> DownSampleNum), Math.Max(1, picture.Height >> DownSampleNum));
        var (blurred, next) = (create(), create());

        material.SetFloat("_DownSampleValue", spread);
        Paint(picture, blurred, material);
        for (var i = 0; i < BlurIterations; i++)
        {
            material.SetFloat("_DownSampleValue", spread + i);
            foreach (var way in new[] { "UPWARDS", "SIDEWAYS" })
            {
                material.SetKeyword(way, true);
                Paint(blurred, next, material);
                material.SetKeyword(way, false);
                (blurred, next) = (next, blurred);
            }
        }

        next.Unload();
        return blurred;

        Texture create() => Texture.Blank("blurred picture", width, height);
    }

    /// <summary>Gives the picture's memory back with the image that it was taken for.</summary>
    private sealed class PictureOwner : Component
    {
        private Texture? _picture;

        public void Own(Texture picture)
        {
            _picture?.Unload();
            _picture = picture;
        }

        protected override void OnDestroyed() => _picture?.Unload();
    }
}
