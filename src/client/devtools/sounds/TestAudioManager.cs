using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Plays the sounds of a test scene on one of its objects.</summary>
public sealed class TestAudioManager(SceneObject gameObject)
{
    private readonly AudioSource audioSource = gameObject.GetOrAdd<AudioSource>();

    public void play(AudioClip clip)
    {
        audioSource.Clip = clip;
        audioSource.Play();
    }
}
