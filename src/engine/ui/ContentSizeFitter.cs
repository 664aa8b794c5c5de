namespace Orveline.Engine.UI;

/// <summary>Makes its object as high as its content prefers.</summary>
public sealed class ContentSizeFitter : Component, ILayoutController
{
    /// <summary>Sizes the object and lays out what lies below it inside the call.</summary>
    public void FitNow()
    {
        LayoutQueue.Add(Object.Rect);
        LayoutQueue.Run();
    }

    void ILayoutController.Arrange(LayoutAxis axis)
    {
        var rect = Object.Rect;
        if (axis == LayoutAxis.Vertical) rect.Size = rect.Size with { Y = LayoutGroup.PreferredSizeOf(rect).Y };
    }

    protected override void OnEnabled() => LayoutQueue.Add(Object.Rect);
}
