using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>Lets a hero do one thing after the other, each fading into the next.</summary>
public sealed class GalleryFigure : Component
{
    private const float FadeSeconds = 0.25f;

    private static readonly string[] Deeds = ["attack", "skill_1", "win", "hurt", "attack", "run"];

    private Random _random = new(0);
    private ClipPlayer _player = null!;
    private float _secondsLeft;

    /// <summary>Heroes with different seeds act differently.</summary>
    public int Seed { get; set; }

    protected override void OnStart()
    {
        _random = new Random(Seed);
        if (Object.Get<ClipPlayer>() is not { } player)
        {
            // Where the content is missing, a placeholder stands still.
            Enabled = false;
            return;
        }

        _player = player;
        Rest();
        // Not all in step.
        _player.Seconds = _random.NextSingle() * _player.LengthOf("idle_1");
    }

    protected override void OnFrame(float seconds)
    {
        _secondsLeft -= seconds;
        if (_secondsLeft > 0) return;

        if (_player.Current?.Name == "idle_1") Act();
        else Rest();
    }

    private void Act()
    {
        var deed = Deeds[_random.Next(Deeds.Length)];
        _player.Play(deed, isLooping: false, FadeSeconds);
        _secondsLeft = _player.LengthOf(deed);
    }

    private void Rest()
    {
        _player.Play("idle_1", isLooping: true, FadeSeconds);
        _secondsLeft = 0.5f + 3 * _random.NextSingle();
    }
}
