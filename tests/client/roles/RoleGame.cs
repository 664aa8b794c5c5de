using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Tests.Roles;

/// <summary>
/// Heroes on a board who do what they are told. Each model has one part and clips of one second; the skills 200 and up are
/// those of the test.
/// </summary>
internal sealed class RoleGame : IDisposable
{
    private static readonly string[] Clips = ["idle_1", "attack", "death", "hurt", "jump_2", "jump_3", "jump_4"];

    private const string Rows = """
        tables.JumpDataConfig = { { distance = 0, verticalSpeed = 2, horizontalSpeed = 5 } }
        local function skill(id, hideSelf, attackSpeed, targetMove, selfMove)
            table.insert(tables.SkillDataConf, { id = id, actionName = { "attack" }, attackSpeed = attackSpeed, hideSelf = hideSelf,
                effectEndStopSelf = 0, nextSkill = 0, targetMove = targetMove or { 1, 0, 0, 3, 4.9 }, selfMove = selfMove })
        end
        skill(200, 0, 1000)
        skill(201, 1, 0)
        skill(202, 1, 400)
        skill(203, 0, 1000, { 1, 0, 0, 3, 0 }, { 1, 0, 0, 4, 0 })
        local function buff(delay, shader, effectID, stopAction, changeModel)
            return { type = 1, typevalue = "3", delay = delay, changeShader = shader, shaderType = shader == "" and 0 or 5,
                effectID = effectID, stopAction = stopAction, reviveEffectID = { 7 },
                changeModel = changeModel }
        end
        tables.BuffDataConf = {
            buff(500, "Custom/Effects/Ice", 0, 1), buff(0, "", 7, 1), buff(0, "Custom/Effects/Nether", 0, 0),
            buff(0, "", 0, 0, { "heroes/toad" }), buff(0, "", 0, 0, { "heroes/snail" }),
        }
        """;

    private readonly EffectGame _game;
    private uint _lastId;

    /// <param name="effects">rows of the table, as for <see cref="EffectGame"/>; 7 lasts</param>
    public RoleGame(string effects = "[7] = effect { lifeTime = -1 }")
    {
        _game = new EffectGame(effects, script: Rows);
        GameFacade.instance.registerMediator(new RoleMediator());
    }

    public static RoleMediator Models => GameFacade.instance.retrieve<RoleMediator>();

    public static BuffData Buff(int id) => GameFacade.instance.retrieve<BuffProxy>().dataManager.getBuffData(id)!;

    /// <summary>A hero at a place to the right of the board's middle.</summary>
    public Role Add(float x = 0)
    {
        Models.reciveRoleResource(MakeModel("model_1"));
        return AddWithoutModel(x);
    }

    public Role AddWithoutModel(float x = 0)
    {
        var role = new Role(RoleTablesGame.Roles.addFightRoleData(++_lastId, 10));
        role.setParentAndPosition(_game.Roles.Transform, new Vector3(x, 0, 0));
        return role;
    }

    public static SceneObject MakeModel(string id)
    {
        var model = new SceneObject(id);
        var body = new SceneObject("body", model);
        var part = new SceneObject("body", body);
        part.Add(new SkinnedRenderer { SharedMaterials = [new Material("figure", "body")] });
        foreach (var node in new[] { "effect", "headPos", "zero" }) _ = new SceneObject(node, model);
        body.Add(new ClipPlayer { States = [.. Clips.Select(name => new ClipState(new Clip(name, 1, [])) { IsLooping = name == "idle_1" })] });
        model.Add<RoleBindler>();
        return model;
    }

    public static string LookOf(Role role) => role.gameObject!.GetInChildren<SkinnedRenderer>()!.SharedMaterials[0].Shader.Name;

    /// <summary>The clip that plays; none when the hero is held still.</summary>
    public static string? ClipOf(Role role) => role.Bindler!.animatorPlayer is { IsPlaying: true, Current: { } clip } ? clip.Name : null;

    public static void Use(Role role, uint skill, params Role[] targets) => role.useSkill(new AttackData { skillId = skill, hurter = targets, targetCol = -1, targetRow = -1 });

    /// <summary>Something that a hero can be turned into.</summary>
    public static void AddOther(string id)
    {
        AssetsManager.instance.addPathById(id, id);
        AssetsManager.instance.helper.addAssets(id, Template.Parse(id, """{ "children": [{ "name": "body", "ClipPlayer": {} }] }"""));
    }

    /// <summary>Its bodies that can be seen.</summary>
    public static IEnumerable<string> BodiesOf(Role role) =>
        role.gameObject!.Transform.Children.Where(child => child.IsActive && child.Get<ClipPlayer>() != null).Select(child => child.Name);

    /// <summary>What the loader was asked for is there now.</summary>
    public void Arrive() => _game.Arrive();

    public void Play(float seconds) => _game.Play(seconds);

    public void Dispose() => _game.Dispose();
}
