using System.Numerics;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Scenery;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>Takes the pictures that fill the screen behind panels: heroes on the table, in candle light.</summary>
public static class Backdrops
{
    private const int Width = 1280;
    private const int Height = 720;

    /// <summary>How heroes stand on the board: a little larger than they are modelled.</summary>
    private const float HeroScale = 1.14f;

    private static readonly Vector3 _candleFlame = new(-6.3f, 0.85f, -3.2f);

    public static void Make(string folder)
    {
        Login().Save(Path.Combine(folder, "login.png"));
        Hall().Save(Path.Combine(folder, "hall.png"));
    }

    /// <summary>Seven heroes look out at the player; the right third is left to the panel.</summary>
    private static Picture Login()
    {
        var stage = Table();
        AddHero(stage, Race.Elf, Job.Mage, -0.5f, 2.6f, 0.12f, stars: 3);
        AddHero(stage, Race.Human, Job.Knight, -2.5f, 1.5f, 0.30f, stars: 2);
        AddHero(stage, Race.Fox, Job.Rogue, 1.5f, 1.5f, -0.10f, stars: 2);
        AddHero(stage, Race.Dwarf, Job.Berserk, -3.5f, -0.5f, 0.35f, stars: 1);
        AddHero(stage, Race.Elf, Job.Hunter, -1.5f, -0.5f, 0.15f, stars: 1);
        AddHero(stage, Race.Orc, Job.Knight, 0.5f, -1.5f, 0, stars: 2);
        AddHero(stage, Race.Bone, Job.Priest, 2.5f, -0.5f, -0.2f, stars: 3);
        return Take(stage, new Camera(new(1.05f, 6.2f, 12.2f), new(1.05f, 0.75f, 0.5f), 26.5f), Light.Table with { Sun = Light.PortraitSun });
    }

    /// <summary>A game under way, out of focus: the player's own hero stands before it.</summary>
    private static Picture Hall()
    {
        var stage = Table();
        AddHero(stage, Race.Human, Job.Knight, -1.5f, -1.5f, 0.4f, stars: 2);
        AddHero(stage, Race.Dwarf, Job.Berserk, -0.5f, -3.5f, 0, stars: 1);
        AddHero(stage, Race.Bone, Job.Priest, 1.5f, -3.5f, -0.2f, stars: 3);
        AddHero(stage, Race.Elf, Job.Mage, 0.5f, 0.5f, MathF.PI, stars: 2);
        AddHero(stage, Race.Fox, Job.Hunter, 2.5f, -0.5f, MathF.PI, stars: 1);
        AddHero(stage, Race.Orc, Job.Knight, 3.5f, -1.5f, 2.6f, stars: 2);
        return Take(stage, new Camera(new(-2.2f, 8.4f, 12.2f), new(0.2f, 0, -0.2f), 29), Light.Table).Blur(6);
    }

    private static Stage Table() => new Stage().Add(BoardMaker.Build()).Add(TableMaker.Build());

    private static void AddHero(Stage stage, Race race, Job job, float x, float z, float turn, int stars)
    {
        // Each at another moment of its idling, so that they don't look drilled.
        var pose = HeroClips.Of(job).Single(clip => clip.Name == "idle_1").PoseAt(MathF.Abs(x + 2 * z) % 3);
        var place = Matrix4x4.CreateScale(HeroScale) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, 0, z);
        stage.Add(HeroMaker.Build(race, job, detail: 1.4f), pose, place, Stage.OwnSide, Stage.Stars[stars - 1]);
    }

    private static Picture Take(Stage stage, Camera camera, Light light)
    {
        var picture = new Renderer(stage, camera, light).Draw(Width, Height, samples: 3);
        AddGlow(picture, camera.ToPicture(_candleFlame, Width, Height), Height * 0.3f);
        return picture;
    }

    private static void AddGlow(Picture picture, Vector2 middle, float reach)
    {
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                var near = MathF.Max(0, 1 - Vector2.Distance(new(x, y), middle) / reach);
                picture[x, y] += new Vector4(0.9f, 0.5f, 0.2f, 0) * (near * near * near);
            }
        }
    }
}
