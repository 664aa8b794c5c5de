using System.Numerics;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>Takes the heroes' pictures: the bust for cards, the head for round frames. Those of the guided match lie with them.</summary>
public static class Portraits
{
    private const int Size = 256;

    /// <summary>Finer than the figures on the board.</summary>
    private const float Detail = 1.4f;

    private static readonly Light _light = new() { Sun = Light.PortraitSun };

    public static void Make(string folder)
    {
        Parallel.ForEach(HeroMaker.All, hero =>
        {
            var (race, job) = hero;
            var mesh = HeroMaker.Build(race, job, Detail);
            var name = Path.Combine(folder, HeroMaker.NameOf(race, job));
            Take(mesh, job, turn: 0.42f, BustCamera(job)).Save(name + "_bust.png");
            Take(mesh, job, turn: 0.30f, HeadCamera(job)).Save(name + "_head.png");
        });
        GuidePictures.Make(folder);
    }

    private static Picture Take(Mesh mesh, Job job, float turn, Camera camera)
    {
        var pose = JobClips.Idle(job).PoseAt(0);
        var stage = new Stage().Add(mesh, pose, Matrix4x4.CreateScale(HeroMaker.Scale) * Matrix4x4.CreateRotationY(turn), Stage.OwnSide, Stage.Stars[^1]);
        return new Renderer(stage, camera, _light).Draw(Size, Size, samples: 3);
    }

    // A tall hat needs a wider view.
    private static Camera BustCamera(Job job) => new(new(0, 1.55f, 4.2f), new(-0.02f, 0.80f, 0), job == Job.Mage ? 21.5f : 20.5f);

    private static Camera HeadCamera(Job job) => job switch
    {
        Job.Mage => new(new(0, 1.25f, 4), new(0.02f, 1.08f, 0), 13.5f),
        Job.Priest => new(new(0, 1.25f, 4), new(0.02f, 1.02f, 0), 11.5f),
        _ => new(new(0, 1.25f, 4), new(0.02f, 0.98f, 0), 11.5f),
    };
}
