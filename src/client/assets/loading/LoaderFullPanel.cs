/*
 * Adds a title, a size text and an optional film with music to the shared bar. OnCreated looks
 * these extras up and lets them be absent, so the later code checks them for null. When playMv
 * starts the film, each shown frame is passed to the raw image; at the film's end the still
 * picture returns and the image fades away over it.
 */
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>The full-screen panel of the update, with a film and music behind the bar.</summary>
public sealed class LoaderFullPanel : LoaderBarPanel
{
    private const float FadeOutSeconds = 0.8f;
    private const float FilmFadeSeconds = 1;

    private AudioSource? loadingMusic;
    private VideoPlayer? loadingMv;
    private RawImage? loadingRewImage;
    private SceneObject? loadingBg;
    private Text? _sizeLable;
    private Text? _titleLable;
    /// <summary>
    /// Set by the first playMv and not set back when the film ends, so later calls do nothing.
    /// </summary>
    private bool isPlayingMv;

    public override void show()
    {
        base.show();
        _tipLable.Content = AssetsUpdateLanguage.regeng12 ?? "";
        setSizeLable("");
        setTitle(AssetsUpdateLanguage.preparing);
    }

    /// <summary>What all of it is about, above the step.</summary>
    public void setTitle(string? text)
    {
        if (_titleLable != null) _titleLable.Content = text ?? "";
    }

    /// <summary>Fades out; the object stays, so that the next scene appears below it.</summary>
    public override void hiden()
    {
        clearCounts();
        // This also writes "0%", so the text has to be set to "100%" after it; the bar itself is
        // left at 0.
        setProperss(0);
        setText("100%");
        loadingMusic?.Stop();
        fade(0, FadeOutSeconds);
    }

    /// <summary>
    /// For example, "3" and "10" give "3/10".
    /// </summary>
    public void setSizeText(string current, string total) => setSizeLable($"{current}/{total}");

    /// <summary>Plays the film once, in place of the picture.</summary>
    public void playMv()
    {
        if (isPlayingMv || loadingMv == null) return;
        isPlayingMv = true;
        loadingBg?.SetActive(false);
        loadingMv.Object.SetActive(true);
        loadingMv.ReleaseTarget();
        loadingMv.Play();
        loadingMusic?.Play();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Looked up without find, which would throw where this node is missing.
        _sizeLable = Object.Child("HighLayerEmpty/sizeText")?.Get<Text>();
        _titleLable = Object.Child("HighLayerEmpty/sheet/plaque/title")?.Get<Text>();
        loadingBg = Object.Child("imgBg");
        if (Object.Child("mvBg") is { } film)
        {
            loadingMv = film.Get<VideoPlayer>();
            loadingMusic = film.Get<AudioSource>();
            loadingRewImage = film.Get<RawImage>();
        }

        if (loadingMv != null)
        {
            // Hooked up only when there is a player, which is why onFrameShown can use it without
            // a check.
            loadingMv.FrameShown += onFrameShown;
            loadingMv.EndReached += onFilmEnded;
        }

        // Needs the bar and text that the base call found above.
        setProperss(0);
        setSizeLable("");
    }

    private void setSizeLable(string text)
    {
        if (_sizeLable != null) _sizeLable.Content = text;
    }

    private void onFrameShown()
    {
        if (loadingRewImage != null) loadingRewImage.Picture = loadingMv!.Texture;
    }

    private void onFilmEnded()
    {
        // The picture comes back first, so that it shows through while the film's last frame fades
        // from its present alpha to 0.
        loadingBg?.SetActive(true);
        if (loadingRewImage is not { } image) return;
        Tweens.Value(image, image.Colour.A, 0, FilmFadeSeconds, alpha => image.Colour = image.Colour.WithAlpha(alpha));
    }
}
