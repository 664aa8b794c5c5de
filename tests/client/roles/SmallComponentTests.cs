/*
 * Attaches components to scene objects in a headless game and checks what shows from outside:
 * visibility, the current clip, a material's shader or a position. Each test sets its component up
 * first and only then advances frames with Play or switches the object on. The two timed tests add
 * one character per step to a string, so the expected literal reads as a timeline.
 */
using Orveline.Client.DevTools;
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

        // Each character is the state after a frame of 0.25 seconds. The start delay of 2 seconds
        // takes 8 frames, so the eighth character is the first #; 1 second of life gives four of
        // them and the loop delay two dots.
        var seen = "";
        for (var quarter = 0; quarter < 28; quarter++)
        {
            game.Play(frames: 1, secondsEach: 0.25f);
            seen += light.IsActive ? '#' : '.';
        }

        Assert.Equal(".......####..####..####.....", seen);
        Assert.Equal(4, ends);
    }

    /// <summary>The opening comes once, the others go round.</summary>
    [Fact]
    public void AModelPlaysItsRowOfClips()
    {
        using var game = new HeadlessGame();
        var model = new SceneObject("model");
        var player = model.Add(new ClipPlayer { Clips = [new Clip("a", 1, []), new Clip("b", 1, []), new Clip("c", 1, [])] });
        model.Add(new StoreAnimatorPlayer { animationClips1 = [new() { clip = "a", times = 1 }, new() { clip = "b", times = 2 }, new() { clip = "c", times = 1 }] });
        model.Add<RoleBindler>();
        model.Add<TestStoreAin>();

        var seen = "";
        for (var second = 0; second < 7; second++)
        {
            // Looking in the middle of each second keeps the sample away from the moment one clip
            // of 1 second gives way to the next.
            game.Play(frames: 5, secondsEach: 0.1f);
            seen += player.Current?.Name;
            game.Play(frames: 5, secondsEach: 0.1f);
        }

        Assert.Equal("abbcbbc", seen);
    }

    [Fact]
    public void TheSpaceKeyBringsShadersUpToDate()
    {
        using var game = new HeadlessGame();
        var text = "#pragma fragment\nvec4 fragment() { return vec4(1); }";
        var old = Shader.Register("test/glow", text);
        var (model, light) = (new Material(old), new Material(old));
        new SceneObject("model").Add(new ModelRenderer { SharedMaterials = [model] });
        new SceneObject("light").Add(new ParticleSystem { SharedMaterials = [light] });
        _ = new FixShader();
        // Registering the name again has to yield a different object, even for the same text, or
        // the checks below could not tell old from new.
        var present = Shader.Register("test/glow", text);

        game.Play();
        Assert.Same(old, model.Shader);
        FakeInput.Hold(Key.Space);
        game.Play();
        Assert.Equal((present, present), (model.Shader, light.Shader));
    }

    [Fact]
    public void VisibleModelsStandInARow()
    {
        using var game = new HeadlessGame();
        var row = new SceneObject("row", isActive: false);
        SceneObject[] models = [new("a", row), new("b", row, isActive: false), new("c", row), new("d", row)];
        // Only a, c and d are visible, so they are centred at -2, 0 and 2. The hidden b takes no
        // place and keeps its 0.
        row.Add(new Object3DLayout { Childs = [.. models.Select(model => model.Transform)], XOffSize = 2 });

        row.SetActive(true);
        Assert.Equal([-2, 0, 0, 2], models.Select(model => model.Transform.LocalPosition.X));
    }
}
