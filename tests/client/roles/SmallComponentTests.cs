using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

/// <summary>Small components that templates of effects and models carry.</summary>
public sealed class SmallComponentTests
{
    [Fact]
    public void ADelayedEffectIsSeenAsOftenAndAsLongAsItsTemplateSays()
    {
        using var game = new HeadlessGame();
        var (holder, light) = (new SceneObject("effect"), new SceneObject("light"));
        var ends = 0;
        holder.Add(new EffectDelay { particle = light, startDelay = 2, lifeTime = 1, loopTimes = 3, loopDelay = 0.5f, onPlayEnd = () => ends++ });

        var seen = "";
        for (var quarter = 0; quarter < 28; quarter++)
        {
            game.Play(frames: 1, secondsEach: 0.25f);
            seen += light.IsActive ? '#' : '.';
        }

        Assert.Equal(".......####..####..####.....", seen);
        Assert.Equal(4, ends);
    }

    [Fact]
    public void VisibleModelsStandInARow()
    {
        using var game = new HeadlessGame();
        var row = new SceneObject("row", isActive: false);
        SceneObject[] models = [new("a", row), new("b", row, isActive: false), new("c", row), new("d", row)];
        row.Add(new Object3DLayout { Childs = [.. models.Select(model => model.Transform)], XOffSize = 2 });

        row.SetActive(true);
        Assert.Equal([-2, 0, 0, 2], models.Select(model => model.Transform.LocalPosition.X));
    }
}
