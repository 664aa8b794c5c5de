using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Shows a small effect wherever the player presses, but not on the cells of a match: these answer by themselves.</summary>
public class UIClickEffect
{
    private readonly Canvas? curCanvas = BindlerCommon.instance.uiRoot?.mainCanvas;

    public UIClickEffect()
    {
        Facade.instance.listen(CoreEventType.ENERT_FRAME, onFrame);
    }

    public void removeEvent()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, onFrame);
    }

    private void onFrame()
    {
        if (!Input.PointerWentDown || !curCanvas.Exists() || isOnCell()) return;

        var point = curCanvas.ScreenToLocal(curCanvas.Object.Rect, EventSystem.Pointer.PressPosition);
        var place = new Vector3(point, 0);
        var effect = EffectManager.instance.play(EEffectId.TOUCH, place, null, null);
        // Loaded for the first press only: too late for that one.
        if (effect?.transform is { } shown) shown.LocalPosition = place;
        else effect?.stop();
    }

    private static bool isOnCell() =>
        Facade.instance.retrieve<CopyProxy>().dataManager.copyDataCount > 0 &&
        RayCastController.cast().Any(hit => hit.Object.Get<GridBindler>() != null);
}
