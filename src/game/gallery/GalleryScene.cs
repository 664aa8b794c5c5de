using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>
/// Everything that the game can draw, in one scene: the board with its heroes, a page of controls, and one of things
/// that move. The round button in the corner, or the F1 key, turns the pages.
/// </summary>
public static class GalleryScene
{
    public static void Build()
    {
        var canvas = WidgetMaker.Canvas();
        var stage = GalleryStage.Build();
        var widgets = GalleryWidgets.Build(canvas);
        var motion = GalleryMotion.Build(canvas, stage);

        var pages = new SceneObject("gallery").Add(new Pages { All = [[stage], [widgets], [stage, motion]] });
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
        private int _shown;

        /// <summary>What is seen on each page.</summary>
        public required SceneObject[][] All { get; init; }

        public void Turn() => Show((_shown + 1) % All.Length);

        protected override void OnCreated() => Show(0);

        protected override void OnFrame(float seconds)
        {
            if (Input.WentDown(Key.F1)) Turn();
        }

        private void Show(int page)
        {
            _shown = page;
            foreach (var part in All.SelectMany(parts => parts).Distinct()) part.SetActive(All[page].Contains(part));
        }
    }
}
