/*
 * Listens from startHook to removeHook for the scripts' round change, reads its Lua table as a
 * BattleRoundStateChangeNotify and hands that to CopyProxy.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Takes the course of the match from the scripts.</summary>
public sealed class CopyProxyGuideHook : Participant, IGuideHook
{
    public void startHook() => listen(GuideEventType.GUIDE_SC_BATTLE_ROUND_STATE_CHANGE, onGuideSCBattleRoundStateChange);

    public void removeHook() => takeLeave();

    private void onGuideSCBattleRoundStateChange(LuaTable table)
    {
        try
        {
            retrieve<CopyProxy>().changeRound(ScriptMessage.read<Wire.BattleRoundStateChangeNotify>(table));
        }
        catch (Exception error)
        {
            Log.Error($"onGuideSCBattleRoundStateChange error:{error}");
            // Rethrown with its stack trace: the log entry alone doesn't make a failed round
            // change count as handled.
            throw;
        }
    }
}
