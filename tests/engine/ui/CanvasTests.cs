/*
 * Checks two things a canvas decides for what lies on it, each by building a small tree, playing a
 * frame and then changing the tree: which particle effects are listed with the interface, and how
 * the alpha of nested groups multiplies.
 */
using Orveline.Engine.UI;

namespace Orveline.Engine.Tests.UI;

public sealed class CanvasTests
{
    [Fact]
    public void AnEffectOnACanvasLiesAmongItsPictures()
    {
        using var screen = new Screen();
        var low = screen.Add<Image>("low", 0, 0, 100, 100);
        screen.Add<Image>("high", 0, 0, 100, 100);
        var particles = new SceneObject("sparks", low.Object).Add<ParticleSystem>();
        screen.Play();
        // Only "low" comes before the effect in the tree, hence one graphic below it; "high"
        // follows and isn't counted.
        Assert.Equal([new DrawnEffect(particles, low.Object.GetInParents<Canvas>()!, GraphicsBelow: 1)], InterfaceTree.Effects);

        // Out in the world the cameras draw it.
        particles.Transform.SetParent(null);
        screen.Play();
        Assert.Empty(InterfaceTree.Effects);
        Assert.False(particles.IsOnCanvas);
    }

    [Fact]
    public void GroupsFadeAllThatIsBelowThem()
    {
        using var screen = new Screen();
        var outer = screen.Add<CanvasGroup>("outer", 0, 0, 100, 100);
        var inner = screen.Add<CanvasGroup>("inner", 0, 0, 100, 100, outer.Object);
        var image = screen.Add<Image>("image", 0, 0, 100, 100, inner.Object);
        (outer.Alpha, inner.Alpha) = (0.5f, 0.5f);
        screen.Play();
        // 0.5 * 0.5 = 0.25; once the inner group ignores its parents, only its own 0.5 is left.
        Assert.Equal(0.25f, image.Place.Alpha);

        inner.IgnoresParents = true;
        screen.Play();
        Assert.Equal(0.5f, image.Place.Alpha);
    }
}
