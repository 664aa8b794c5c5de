using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Plays a list of sounds, each once and some time after the node has started; no template of the game uses it.</summary>
public sealed class SoundDelay : Component
{
    private readonly Dictionary<uint, AudioSource> audioSourcies = [];

    public Audio[] audios { get; set; } = [];

    protected override void OnStart()
    {
        foreach (var audio in audios)
        {
            if (!audioSourcies.ContainsKey(audio.group)) audioSourcies[audio.group] = Object.Add<AudioSource>();
        }
    }

    protected override void OnFrame(float seconds)
    {
        foreach (var audio in audios)
        {
            if (audio.isPlayed) continue;
            audio.time += seconds;
            if (audio.delay <= audio.time) play(audio);
        }
    }

    private void play(Audio audio)
    {
        audio.isPlayed = true;
        if (audioSourcies[audio.group].OrNull() is not { } source) return;

        if (audio.audioId != 0)
        {
            SoundEvents.play(audio.audioId);
            return;
        }

        source.Clip = audio.audioClip;
        source.Play();
    }

    /// <summary>One sound of the list.</summary>
    public sealed class Audio
    {
        /// <summary>Played when there is no id.</summary>
        public AudioClip? audioClip { get; set; }

        public uint audioId { get; set; }

        /// <summary>Seconds after the start.</summary>
        public float delay { get; set; }

        /// <summary>Of one group only the last sound is heard.</summary>
        public uint group { get; set; }

        internal float time { get; set; }

        internal bool isPlayed { get; set; }
    }
}
