using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>
/// Everything that the game can draw, in one scene: the board with its heroes, and a page of controls.
/// The round button in the corner, or the F1 key, changes between the two.
/// </summary>
public static class GalleryScene
{
    public static void Build()
    {
        var canvas = WidgetMaker.Canvas();

        var pages = new SceneObject("gallery").Add(new Pages { Stage = GalleryStage.Build(), Widgets = GalleryWidgets.Build(canvas) });
        AddSwitch(canvas, pages);
    }

    private static void AddSwitch(SceneObject canvas, Pages pages)
    {
        var button = WidgetMaker.RoundButton(canvas, "ivory", "refresh", 0, 0, 40);
        (button.Object.Rect.AnchorMin, button.Object.Rect.AnchorMax, button.Object.Rect.Pivot) = (Vector2.UnitX, Vector2.UnitX, Vector2.UnitX);
        button.Object.Rect.AnchoredPosition = new Vector2(-10, 10);
        button.Clicked = pages.Turn;
    }

    private sealed class Pages : Component
    {
        public required SceneObject Stage { get; init; }

        public required SceneObject Widgets { get; init; }

        public void Turn() => Show(!Stage.IsSelfActive);

        protected override void OnCreated() => Show(stage: true);

        protected override void OnFrame(float seconds)
        {
            if (Input.WentDown(Key.F1)) Turn();
        }

        private void Show(bool stage)
        {
            Stage.SetActive(stage);
            Widgets.SetActive(!stage);
        }
    }
}
