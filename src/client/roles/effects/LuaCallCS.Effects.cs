/*
 * Hands script calls to the shared EffectManager, which plays an effect by id on a transform or at
 * given coordinates.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

// Effects that the scripts play.
public sealed partial class LuaCallCS
{
    public static void PlayEffect(uint effectId, Transform player) => EffectManager.instance.play(effectId, player, null, null);

    public static void PlayEffectOnPoint(uint effectId, float x, float y, float z) =>
        EffectManager.instance.play(effectId, new Vector3(x, y, z), null, null);
}
