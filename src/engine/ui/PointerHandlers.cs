namespace Orveline.Engine.UI;

// A component that implements one of these is told of the event. An event that nobody on the object
// under the pointer takes goes up to the nearest object that does; entering and leaving is told to all.

public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExitHandler
{
    void OnPointerExit(PointerEvent pointer);
}

public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Told to the object that took the press, wherever the pointer is by then.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>The right button was pressed: the player wants to know more.</summary>
public interface IPointerAskHandler
{
    void OnPointerAsk(PointerEvent pointer);
}

/// <summary>The pointer went down on something that can be dragged.</summary>
public interface IPotentialDragHandler
{
    void OnPotentialDrag(PointerEvent pointer);
}

public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Needed for a drag to begin at all.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDragHandler
{
    void OnEndDrag(PointerEvent pointer);
}

public interface IScrollHandler
{
    void OnScroll(PointerEvent pointer);
}

/// <summary>The object became the selected one, which takes the keys.</summary>
public interface ISelectHandler
{
    void OnSelect();
}

public interface IDeselectHandler
{
    void OnDeselect();
}

/// <summary>Each frame while the object is selected.</summary>
public interface IUpdateSelectedHandler
{
    void OnUpdateSelected();
}

/// <summary>Enter was pressed while the object was selected.</summary>
public interface ISubmitHandler
{
    void OnSubmit();
}

/// <summary>Takes characters, and the keys that it uses, one by one, while the object is selected.</summary>
internal interface IKeyHandler
{
    /// <summary>What it doesn't use goes from control to control, or to the open window.</summary>
    bool Uses(Key key);

    void OnKey(InputEvent input);
}
