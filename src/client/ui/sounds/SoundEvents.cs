using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>How the interface asks for a sound. The scripts hear of it too.</summary>
internal static class SoundEvents
{
    public static void play(uint id) => GameFacade.instance.dispatch(SoundEvent.PLAY_SOUND, id, toLua: true);

    public static void playOneOf(List<uint> ids) => play(ids[Chance.Range(0, ids.Count)]);

    /// <summary>The usual sound for a kind of button.</summary>
    public static void play(ESoundType type) => GameFacade.instance.dispatch(SoundEvent.PLAY_BTN_SOUND_BY_TYPE, (uint)type, toLua: true);
}
