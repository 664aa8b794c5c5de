namespace Orveline.Engine.UI;

/// <summary>Calls back when it is clicked, or when Enter is pressed while it is selected.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerEvent pointer) => Press();

    public virtual void OnSubmit()
    {
        if (!IsInteractable) return;
        ShowPress();
        Press();
    }

    private void Press()
    {
        if (IsInteractable) Clicked?.Invoke();
    }
}
