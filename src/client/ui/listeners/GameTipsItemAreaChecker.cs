using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Sits on the frame of a tip and tells the scripts when the player presses beside it: they close the tip.</summary>
public sealed class GameTipsItemAreaChecker : Component
{
    // The press that opened the tip may belong to the same frame.
    private bool _isNew;

    protected override void OnEnabled() => _isNew = true;

    protected override void OnFrame(float seconds)
    {
        var isNew = _isNew;
        _isNew = false;
        if (isNew || !Input.PointerWentDown || Object.GetInParents<Canvas>() is not { } canvas) return;

        var point = canvas.ScreenToLocal(Object.Rect, EventSystem.Pointer.PressPosition);
        if (!Object.Rect.ContainsLocal(point)) GameFacade.instance.dispatch(UIManagerEvent.CLICK_NOT_CONTAIN_GAME_TIPS_ITEM, toLua: true);
    }
}
