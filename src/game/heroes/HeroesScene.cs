using System.Numerics;
using Orveline.Client;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Game.Gallery;

namespace Orveline.Game.Heroes;

/// <summary>
/// All heroes for those who make them: pick one, play its clips, its skill and its looks against three opponents,
/// or watch sixteen fight.
/// </summary>
public sealed class HeroesScene : Component
{
    private const uint OpponentId = 10001;

    private static readonly Vector3 HeroPlace = new(-2.5f, 0, 0);
    private static readonly Vector3[] OpponentPlaces = [new(2.5f, 0, 0), new(5, 0, 2.5f), new(5, 0, -2.5f)];

    private readonly List<StageHero> _opponents = [];
    private SceneObject? _roles;
    private StageFight? _fight;
    private Transform? _camera;

    internal StageHero Hero { get; private set; } = null!;

    internal int Stars { get; private set; } = 1;

    /// <summary>How many opponents a skill meets.</summary>
    internal int Targets { get; set; } = 1;

    public static void Build(string content)
    {
        var stage = new SceneObject("heroes");
        StageClient.Start(stage, content + "/packaged");
        GalleryStage.AddTable(stage, StageFight.Cell);
        stage.Add<HttpListenTest>();
        var scene = stage.Add<HeroesScene>();
        HeroesPanel.Build(scene);
    }

    internal void Pick(uint id)
    {
        Hero?.Leave();
        Hero = new StageHero(id, _roles!, HeroPlace, isOwn: true, Stars);
        FaceOpponents();
        Hero.Play("born");
    }

    internal void SetStars(int stars)
    {
        Stars = stars;
        Pick((uint)Hero.Data.configId);
        EffectManager.instance.play(2, Hero.Transform, null, null);
    }

    /// <summary>The plain attack is the first skill, the hero's own the second.</summary>
    internal void Cast(int skill)
    {
        FaceOpponents();
        Hero.Cast(Hero.Data.skillIds![skill], _opponents.GetRange(0, Targets));
    }

    /// <summary>Changes between the hero with its opponents and the fight of sixteen.</summary>
    internal void TurnFight()
    {
        EffectManager.instance.stopAllEffect();
        var isFight = _fight == null;
        if (_fight != null) _fight.Object.Destroy();
        _fight = isFight ? new SceneObject("fight", Object).Add<StageFight>() : null;
        _roles!.SetActive(!isFight);
        PlaceCamera();
    }

    protected override void OnCreated()
    {
        // As on the real board: effects look for their layer beside that of the roles.
        var board = new SceneObject("board", Object);
        _roles = new SceneObject("roleLayer", board);
        _ = new SceneObject("effectLayer", board);

        var camera = new SceneObject("camera", Object) { Tag = "MainCamera" };
        camera.Add(new Camera { FieldOfView = 25, Near = 2, Far = 150 });
        _camera = camera.Transform;
        PlaceCamera();

        foreach (var place in OpponentPlaces) _opponents.Add(new StageHero(OpponentId, _roles, place, isOwn: false));
        Pick(OpponentId + 6);
    }

    private void PlaceCamera()
    {
        if (_fight != null)
        {
            StageFight.PlaceCamera(_camera!);
            return;
        }

        _camera!.Position = new Vector3(1, 13.5f, -29);
        _camera.LookAt(new Vector3(1, 1.8f, 0));
    }

    private void FaceOpponents()
    {
        Hero.Transform.LookAt(OpponentPlaces[0]);
        foreach (var opponent in _opponents) opponent.Transform.LookAt(HeroPlace);
    }
}
