/*
 * Builds the stage that the lab's scenes share, a table with cells as wide as in the fight and a
 * camera looking at it, and sets models on it.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Game.Gallery;
using Orveline.Game.Heroes;

namespace Orveline.Game.Lab;

/// <summary>The board on its table, as large as in a match, with a camera.</summary>
internal static class LabStage
{
    /// <param name="middle">of the board</param>
    public static SceneObject Build(Vector3 eye, Vector3 aim, Vector3 middle = default)
    {
        var stage = new SceneObject("stage");
        var table = new SceneObject("table", stage);
        // Only the table is shifted; the stage stays at the origin.
        table.Transform.Position = middle;
        GalleryStage.AddTable(table, StageFight.Cell);

        var camera = new SceneObject("camera", stage) { Tag = "MainCamera" };
        camera.Add(new Camera { FieldOfView = 25, Near = 2, Far = 150 });
        camera.Transform.Position = eye;
        // Needs the position set before it, as the direction is taken from there.
        camera.Transform.LookAt(aim);
        return stage;
    }

    public static SceneObject AddModel(SceneObject stage, string name, Vector3 place, Vector3 scale)
    {
        // The place is in world coordinates even under a shifted parent, while the scale is
        // relative to that parent.
        var model = Assets.Load<Model>($"models/{name}.glb").CreateObject(name, stage);
        (model.Transform.Position, model.Transform.LocalScale) = (place, scale);
        return model;
    }
}
