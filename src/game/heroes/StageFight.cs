using System.Numerics;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Game.Gallery;

namespace Orveline.Game.Heroes;

/// <summary>Two rows of eight heroes that strike at each other without end, every fourth time with their skill.</summary>
public sealed class StageFight : Component
{
    private const int InRow = 8;
    private const int Heroes = 36;
    private const uint FirstHero = 10001;
    private const int BlowsToSkill = 4;

    private readonly List<Fighter> _fighters = [];
    private readonly Dictionary<int, int> _targets = [];
    private readonly Random _random = new(1);

    /// <summary>Heroes stand on cells of this width.</summary>
    internal const float Cell = 2.5f;

    /// <summary>Builds the fight with its board, and a camera that sees it all.</summary>
    /// <param name="content">where the built content lies</param>
    public static StageFight Build(string content)
    {
        var stage = new SceneObject("fight");
        StageClient.Start(stage, content + "/packaged");
        GalleryStage.AddTable(stage, Cell);
        var camera = new SceneObject("camera", stage).Add(new Camera { FieldOfView = 25, Near = 2, Far = 150 });
        PlaceCamera(camera.Transform);
        return new SceneObject("heroes", stage).Add<StageFight>();
    }

    internal static void PlaceCamera(Transform camera)
    {
        camera.Position = new Vector3(1.4f, 36, -46);
        camera.LookAt(new Vector3(1.4f, 0, -1.5f));
    }

    protected override void OnStart()
    {
        foreach (var row in CsCallLua.getConfData("Heroes")!)
        {
            var hero = (LuaTable)row.Value!;
            _targets[SystemTools.toInt(hero, "id")] = CountTargets((LuaTable)hero["skill"]!);
        }

        for (var i = 0; i < 2 * InRow; i++)
        {
            var isOwn = i < InRow;
            var place = new Vector3((i % InRow - 3.5f) * Cell, 0, isOwn ? -1.5f * Cell : Cell / 2);
            // Steps that meet every job and race.
            var id = FirstHero + (uint)(i * 7 % Heroes);
            _fighters.Add(new Fighter(new StageHero(id, Object, place, isOwn, 1 + i % 3), i) { Wait = 2 * _random.NextSingle() });
        }
    }

    protected override void OnFrame(float seconds)
    {
        foreach (var fighter in _fighters)
        {
            fighter.Wait -= seconds;
            if (fighter.Wait > 0) continue;

            var isSkill = ++fighter.Blows % BlowsToSkill == 0;
            var count = isSkill ? _targets[fighter.Hero.Data.configId] : 1;
            fighter.Hero.Cast(fighter.Hero.Data.skillIds![isSkill ? 1 : 0], FindTargets(fighter.Place, count));
            fighter.Wait = fighter.Hero.LengthOf(isSkill ? "skill_1" : "attack") + 0.4f * _random.NextSingle();
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var fighter in _fighters) fighter.Hero.Leave();
    }

    /// <summary>The hero opposite, and those beside it.</summary>
    private List<StageHero> FindTargets(int place, int count)
    {
        var (column, row) = (place % InRow, place < InRow ? InRow : 0);
        var first = Math.Clamp(column - count / 2, 0, InRow - count);
        var targets = _fighters.GetRange(row + first, count).ConvertAll(static fighter => fighter.Hero);
        return [.. targets.OrderBy(target => MathF.Abs(target.Transform.LocalPosition.X - _fighters[place].Hero.Transform.LocalPosition.X))];
    }

    /// <summary>How many heroes of a row a skill hits. The table of the heroes tells what its words mean.</summary>
    private static int CountTargets(LuaTable skill) => skill["spread"] switch
    {
        "all" => InRow,
        "around" or "burst" => 1 + 2 * (skill["radius"] == null ? 1 : SystemTools.toInt(skill, "radius")),
        "some" or "bounce" => SystemTools.toInt(skill, "count"),
        _ => 1,
    };

    private sealed class Fighter(StageHero hero, int place)
    {
        public StageHero Hero { get; } = hero;

        public int Place { get; } = place;

        public float Wait { get; set; }

        public int Blows { get; set; } = place;
    }
}
