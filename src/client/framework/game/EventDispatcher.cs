namespace Orveline.Client;

/// <summary>
/// The event bus of the game: what is dispatched with <c>toLua</c> set reaches the scripts too, after
/// the core's own listeners and whether or not one of them stopped the event.
/// </summary>
public class EventDispatcher : Framework.EventDispatcher
{
    public override void removeEventListeners(string type, bool toLua)
    {
        base.removeEventListeners(type, toLua);
        if (toLua) CsCallLua.removeEventListeners(type);
    }

    public override void dispatchEventWith(string type, object? data, bool toLua, Framework.CallBack? cb = null)
    {
        base.dispatchEventWith(type, data, cb);
        if (toLua) CsCallLua.dispatchEventWith(type, data is Framework.IToldAsList told ? told.toList() : data);
    }
}
