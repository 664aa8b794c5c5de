using System.Numerics;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Scenery;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>
/// Takes the pictures that fill the screen behind panels: heroes on the table, in candle light. Each shows more table on
/// all sides than the 1280 x 720 canvas has room for, so that higher and wider windows are filled too; "slices.json" says
/// how large it is on the canvas.
/// </summary>
public static class Backdrops
{
    private const int CanvasHeight = 720;
    private const int Width = 1680;
    private const int Height = 1024;

    public static void Make(string folder)
    {
        Parallel.Invoke(
            () => Login().Save(Path.Combine(folder, "login.png")),
            () => Hall().Save(Path.Combine(folder, "hall.png")),
            () => Podium().Save(Path.Combine(folder, "podium.png")),
            () => Seats().Save(Path.Combine(folder, "seats.png")));
        var measures = $"{{ \"width\": {Width}, \"height\": {Height} }}";
        File.WriteAllText(Path.Combine(folder, "slices.json"), $"{{\n  \"hall\": {measures},\n  \"login\": {measures},\n  \"podium\": {measures},\n  \"seats\": {measures}\n}}\n");
    }

    /// <summary>Seven heroes look out at the player; the right third is left to the panel.</summary>
    /// <param name="inWood">The same heroes before they are painted.</param>
    private static Picture Login(bool inWood = false)
    {
        var stage = Table();
        Add(Race.Elf, Job.Mage, -0.75f, 2.6f, 0.12f, stars: 3);
        Add(Race.Human, Job.Knight, -2.5f, 1.6f, 0.2f, stars: 2);
        Add(Race.Fox, Job.Rogue, 1.05f, 1.65f, -0.10f, stars: 2);
        Add(Race.Dwarf, Job.Berserk, -3.5f, -0.35f, 0.25f, stars: 1);
        Add(Race.Elf, Job.Hunter, -1.65f, -1.05f, 0.15f, stars: 1);
        Add(Race.Orc, Job.Knight, 0.55f, -1.05f, 0, stars: 2);
        Add(Race.Bone, Job.Priest, 2.2f, 0.1f, -0.2f, stars: 3);
        return Take(stage, new Camera(new(1.25f, 5.6f, 13.3f), new(1.1f, 0.6f, 0.1f), 26.8f), density: inWood ? 1 : 1.6f);

        void Add(Race race, Job job, float x, float z, float turn, int stars) => AddHero(stage, race, job, x, z, turn, 1.4f, Stage.OwnSide, stars, inWood);
    }

    /// <summary>A game under way, out of focus: the player's own hero stands before it.</summary>
    private static Picture Hall()
    {
        var stage = Table();
        Add(Race.Elf, Job.Mage, 0.5f, 1.5f, MathF.PI, Stage.OwnSide, stars: 1);
        Add(Race.Fox, Job.Hunter, 2.5f, 0.5f, MathF.PI, Stage.OwnSide, stars: 1);
        Add(Race.Human, Job.Knight, -1.5f, -0.5f, MathF.PI, Stage.EnemySide, stars: 1);
        Add(Race.Dwarf, Job.Berserk, -0.5f, -2.5f, 0, Stage.EnemySide, stars: 2);
        Add(Race.Bone, Job.Priest, 1.5f, -3.5f, 0, Stage.EnemySide, stars: 2);
        Add(Race.Orc, Job.Knight, 3.5f, -1.5f, 0, Stage.EnemySide, stars: 2);
        return Take(stage, new Camera(new(2.2f, 7.25f, 13.6f), new(0.4f, 0.5f, 2.2f), 24.9f), density: 0.5f).Blur(3.5f);

        void Add(Race race, Job job, float x, float z, float turn, Vector3 side, int stars) => AddHero(stage, race, job, x, z, turn, HeroMaker.Scale, side, stars);
    }

    /// <summary>The table from the side of its eight seats; those who play stand there later.</summary>
    private static Picture Seats() => Take(Table(), new Camera(new(0, 5.9f, 15.6f), new(0, 0.7f, 4.35f), 26), density: 1);

    /// <summary>The stage of the ranking, in a warm light from above; its heroes come with the ranking.</summary>
    private static Picture Podium()
    {
        var light = Light.Table with { PoolCentre = new(-3.1f, 0.6f), PoolSize = new(5.2f, 5.5f), Sun = Vector3.Normalize(new(-0.45f, 0.8f, 0.55f)) };
        var camera = new Camera(new(0, 4.3f, 15.4f), new(0, 1.55f, 0), 23.5f).Widened(Height / (float)CanvasHeight);
        return new Renderer(new Stage().Add(StageMaker.BuildPodium()), camera, light).Draw(Width, Height, samples: 3);
    }

    /// <summary>The login's heroes in plain wood, for the update: only needed where there is something to update.</summary>
    public static void MakeWooden(string folder) => Login(inWood: true).Save(Path.Combine(folder, "login.png"));

    private static Stage Table() => new Stage().Add(BoardMaker.Build()).Add(TableMaker.Build());

    private static void AddHero(Stage stage, Race race, Job job, float x, float z, float turn, float scale, Vector3 side, int stars, bool inWood = false)
    {
        var mesh = HeroMaker.Build(race, job, detail: 1.4f);
        var pose = JobClips.Idle(job).PoseAt(0);
        var place = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, 0, z);
        stage.Add(inWood ? InWood(mesh) : mesh, pose, place, side, Stage.Stars[stars - 1]);
    }

    /// <summary>Pale wood that keeps a little of the paint's light and dark, so that faces show.</summary>
    private static Mesh InWood(Mesh mesh) => mesh with
    {
        Vertices = Array.ConvertAll(mesh.Vertices, vertex =>
        {
            var light = MathF.Min(1, Vector3.Dot(vertex.Paint.Colour, new(0.3f, 0.59f, 0.11f)));
            return vertex with { Paint = new Paint(0xE0B584, Surface.Matte).Shade(0.62f + 0.4f * light) };
        }),
    };

    /// <param name="camera">Its field of view is that of the canvas.</param>
    /// <param name="density">Pixels of the picture for one of the canvas.</param>
    private static Picture Take(Stage stage, Camera camera, float density)
    {
        var (width, height) = ((int)(Width * density), (int)(Height * density));
        camera = camera.Widened(Height / (float)CanvasHeight);
        var sharp = new Renderer(stage, camera, Light.Table).Draw(width, height, samples: 2);
        var soft = sharp.Blur(2 * density);

        var middle = new Vector2(width, height) / 2;
        var flame = camera.ToPicture(TableMaker.Flame, width, height);
        return Picture.Paint(width, height, (x, y) =>
        {
            // What lies far from the heroes is darker and a little out of focus.
            var outwards = ((new Vector2(x, y) - middle) / density / new Vector2(560, 400)).Length();
            var colour = Vector4.Lerp(sharp[x, y], soft[x, y], Curves.Ease(outwards, 0.95f, 1.5f)) * (1 - 0.35f * Curves.Ease(outwards, 0.9f, 2));

            var glow = MathF.Max(0, 1 - Vector2.Distance(new(x, y), flame) / density / 150);
            return (colour + new Vector4(0.6f, 0.33f, 0.13f, 0) * (glow * glow * glow)) with { W = 1 };
        });
    }
}
