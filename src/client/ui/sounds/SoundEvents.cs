using Orveline.Engine;

namespace Orveline.Client;

/// <summary>How the interface asks for a sound. The scripts hear of it too.</summary>
internal static class SoundEvents
{
    public static void play(uint id) => GameFacade.instance.dispatchEventWith("playSound", id, toLua: true);

    public static void playOneOf(List<uint> ids) => play(ids[Chance.Range(0, ids.Count)]);

    /// <summary>The usual sound for a kind of button.</summary>
    public static void play(ESoundType type) => GameFacade.instance.dispatchEventWith("playBtnSoundByType", (uint)type, toLua: true);
}
