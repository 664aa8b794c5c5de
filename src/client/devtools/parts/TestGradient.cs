using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets a graphic glow in orange.</summary>
public sealed class TestGradient : Component
{
    public UIGradient? iGradient { get; set; }

    public void onButtonClick()
    {
        iGradient!.gradient = GlowGradients.orange;
        iGradient.Done();
    }
}
