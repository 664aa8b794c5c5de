using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>
/// The gallery's board: forty heroes that live, fight and cheer, on a table with candlelight, spells and
/// lightning. One unit is one cell; the player sits at −z.
/// </summary>
public static class GalleryStage
{
    private const int Cells = 8;
    private const int FieldRows = 4;

    // Heroes are a little larger than their cells would have them: they are what one looks at.
    private const float HeroScale = 1.14f;
    private const float BenchDistance = 5.02f;
    private const float BenchHeight = -0.06f;

    internal static readonly string[] Races = ["human", "elf", "orc", "fox", "bone", "dwarf"];
    internal static readonly string[] Jobs = ["knight", "mage", "hunter", "rogue", "priest", "berserk"];

    /// <summary>Builds everything below one new object, which it gives back.</summary>
    public static SceneObject Build()
    {
        var stage = new SceneObject("stage");
        AddCamera(stage);
        AddTable(stage, cell: 1);
        var heroes = AddHeroes(stage);
        GalleryEffects.AddTo(stage, heroes);
        return stage;
    }

    /// <summary>The table in candlelight, with the board unless something else lies there; its cells are so many units wide.</summary>
    internal static void AddTable(SceneObject stage, float cell, bool hasBoard = true)
    {
        AddLight(stage, cell);
        if (hasBoard) AddScenery(stage, "board", cell);
        AddScenery(stage, "table", cell);
    }

    /// <summary>Shows on a hero's model whose it is and how many stars it has: 1 to 3.</summary>
    internal static void PaintHero(SceneObject hero, bool isOwn, int stars)
    {
        foreach (var part in hero.GetAllInChildren<SkinnedRenderer>())
        {
            part.Material!.SetColour("_TeamColor", isOwn ? Look.Own : Look.Enemy);
            part.Material.SetColour("_StarColor", Look.Stars[stars - 1]);
        }
    }

    private static void AddCamera(SceneObject stage)
    {
        var camera = new SceneObject("camera", stage) { Tag = "MainCamera" };
        camera.Transform.Position = new Vector3(0, 14.6f, -16.4f);
        camera.Transform.LookAt(new Vector3(0, 0, -0.8f));
        camera.Add(new Camera { FieldOfView = 25, Near = 2, Far = 60 });
    }

    private static void AddLight(SceneObject stage, float cell)
    {
        var light = new SceneObject("light", stage);
        light.Transform.Position = new Vector3(-1, 0, 0.5f) * cell;
        light.Transform.LocalRotation = Angles.LookAlong(new Vector3(0.50f, -0.88f, 0.30f));
        light.Add(new Light { Range = 10 * cell, ShadowArea = 21 * cell });
    }

    private static void AddScenery(SceneObject stage, string name, float cell)
    {
        var scenery = Assets.Load<Model>($"models/{name}.glb").CreateObject(name, stage);
        scenery.Transform.LocalScale = new Vector3(cell);
        foreach (var part in scenery.GetAllInChildren<ModelRenderer>()) part.IsScenery = true;
    }

    private static List<SceneObject> AddHeroes(SceneObject stage)
    {
        var heroes = new List<SceneObject>();
        for (var i = 0; i < Cells * FieldRows; i++)
        {
            // Two rows of each side, set apart in the middle so that every figure is seen.
            var (column, row) = (i % Cells, i / Cells);
            var isOwn = row < FieldRows / 2;
            var place = new Vector3(CentreOf(column), 0, CentreOf(isOwn ? row * 2 : row * 2 + 1));
            heroes.Add(AddHero(stage, i, place, isOwn));
        }

        for (var column = 0; column < Cells; column++)
            heroes.Add(AddHero(stage, heroes.Count, new Vector3(CentreOf(column), BenchHeight, -BenchDistance), isOwn: true));
        return heroes;

        static float CentreOf(int cell) => cell - (Cells - 1) / 2f;
    }

    private static SceneObject AddHero(SceneObject stage, int number, Vector3 place, bool isOwn)
    {
        // Steps that meet every pair of race and job before one comes again.
        var (race, job) = (Races[number % Races.Length], Jobs[(number + number / Races.Length) % Jobs.Length]);
        var hero = Assets.Load<Model>($"models/hero_{race}_{job}.glb").CreateObject($"hero_{race}_{job}", stage);
        hero.Transform.LocalPosition = place;
        hero.Transform.LocalScale = new Vector3(HeroScale);
        // Each side looks at the other: ours away from the player.
        hero.Transform.LocalEulerAngles = new Vector3(0, isOwn ? 0 : 180, 0);

        PaintHero(hero, isOwn, stars: 1 + number % 3);
        hero.Add(new GalleryFigure { Seed = number });
        return hero;
    }
}
