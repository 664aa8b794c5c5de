using Orveline.Engine;

namespace Orveline.Client;

/// <summary>How the board answers while the player has a hero in the hand: where it would stand, whom it would reach, and who would have to make room.</summary>
internal sealed class TargetMarks(CopyMediator mediator)
{
    private const string TargetOutline = "227,16,16,255";
    private const float OutlineWidth = 0.1f;

    private IScene? scene => mediator.sceneCtrl?.currentScene;

    /// <param name="isReady">the hero may go on to the board too</param>
    public void show(Role held, GridBindler? cell, bool isReady)
    {
        removeOutlines(held);
        var isOpen = cell != null && (BoardCells.isOnBench(cell.index - 1) || isReady && cell.index > BoardCells.firstOwn);
        scene?.bindler?.showTarget(isOpen ? cell : null);
        if (isOpen && cell!.hasRole && cell.roleId != held.serverId)
        {
            if (scene?.getRoleById(cell.roleId) is { } target) target.showEquipSelectSelfEffect(TargetOutline, OutlineWidth);
            else Log.Error($"{cell.index}格子上的role：{cell.roleId}不存在");
        }

        mediator.auxilliary?.setGridColor(held, cell, isReady);
    }

    public void clear()
    {
        removeOutlines(null);
        scene?.bindler?.showTarget(null);
        mediator.auxilliary?.resetGridColor();
    }

    private void removeOutlines(Role? held)
    {
        foreach (var other in scene?.roles ?? [])
        {
            if (other != held) other.removeEquipSelectSelfEffect(null, -1);
        }
    }
}
