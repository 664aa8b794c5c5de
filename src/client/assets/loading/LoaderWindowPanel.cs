using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>A small window with the progress as text; no template of the game uses it.</summary>
public sealed class LoaderWindowPanel : LoaderPanel
{
    public Text progressText { get; set; } = null!;

    public override void show()
    {
        base.show();
        setText("");
    }

    public override void setProperss(float value) => setText($"正在努力加载... {percentOf(value)}%");

    public override void setText(string text)
    {
        progressText.Content = text;
    }
}
