using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A right click or a long press on a hero, on a board or on the bid stage: the scripts tell about it.</summary>
public sealed class OperationAsk : IDisposable
{
    private readonly CopyMediator _mediator;

    public OperationAsk(CopyMediator mediator)
    {
        _mediator = mediator;
        Facade.instance.listen(InputEventType.ON_RAYCAST_ASK, onAsk);
    }

    public void Dispose() => Facade.instance.unlisten(InputEventType.ON_RAYCAST_ASK, onAsk);

    private void onAsk(RayHit[] hits)
    {
        if (BoardTouch.findRole(hits, _mediator.sceneCtrl?.currentScene) is { } role)
            Facade.instance.dispatch(FightEvent.TELL_ABOUT_ROLE, OperationClickResult.describe(role), toLua: true);
        else
            Facade.instance.dispatch(FightEvent.CLICK_IS_NONE, toLua: true);
    }
}
