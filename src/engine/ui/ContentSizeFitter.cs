namespace Orveline.Engine.UI;

/// <summary>Gives its object the size that its content prefers.</summary>
public sealed class ContentSizeFitter : Component, ILayoutController
{
    private bool _fitsWidth;
    private bool _fitsHeight = true;

    public bool FitsWidth { get => _fitsWidth; set => Set(ref _fitsWidth, value); }

    public bool FitsHeight { get => _fitsHeight; set => Set(ref _fitsHeight, value); }

    /// <summary>Sizes the object and lays out what lies below it inside the call.</summary>
    public void FitNow()
    {
        LayoutQueue.Add(Object.Rect);
        LayoutQueue.Run();
    }

    void ILayoutController.Arrange(LayoutAxis axis)
    {
        var rect = Object.Rect;
        if (axis == LayoutAxis.Horizontal && _fitsWidth) rect.Size = rect.Size with { X = LayoutGroup.PreferredSizeOf(rect).X };
        if (axis == LayoutAxis.Vertical && _fitsHeight) rect.Size = rect.Size with { Y = LayoutGroup.PreferredSizeOf(rect).Y };
    }

    protected override void OnEnabled() => LayoutQueue.Add(Object.Rect);

    private void Set(ref bool field, bool value)
    {
        field = value;
        if (Object != null) LayoutQueue.Add(Object.Rect);
    }
}
