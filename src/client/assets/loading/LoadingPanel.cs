namespace Orveline.Client;

/// <summary>The full-screen panel of the running game. It covers the screen from the launch until its first queue ends.</summary>
public sealed class LoadingPanel : LoaderBarPanel
{
    private const float FadeInSeconds = 0.5f;

    /// <summary>The bar appears when the panel is there.</summary>
    public void PlayFadeIn()
    {
        _canvasGroup.Alpha = 0;
        fade(1, FadeInSeconds).OnComplete(() => showBar(true));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        setProperss(1);
        setText("0%");
        showBar(false);
    }
}
