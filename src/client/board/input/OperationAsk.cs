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
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_ASK, onAsk, 0);
    }

    public void Dispose() => Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_ASK, onAsk);

    private void onAsk(Event e)
    {
        if (BoardTouch.findRole((RayHit[])e.data!, _mediator.sceneCtrl?.currentScene) is { } role)
            Facade.instance.dispatchEventWith(FightEvent.TELL_ABOUT_ROLE, OperationClickResult.describe(role), toLua: true);
        else
            Facade.instance.dispatchEventWith(FightEvent.CLICK_IS_NONE, null, toLua: true);
    }
}
