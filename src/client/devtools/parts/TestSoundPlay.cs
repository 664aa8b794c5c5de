using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Plays one of several sounds.</summary>
public sealed class TestSoundPlay : Component
{
    public AudioSource? audioSource { get; set; }

    public List<AudioClip> audioClips { get; set; } = [];

    public void playSound(int index)
    {
        if (index < 0 || index >= audioClips.Count) return;
        audioSource!.Clip = audioClips[index];
        audioSource.Play();
    }

    protected override void OnStart() => audioSource ??= Object.Add<AudioSource>();
}
