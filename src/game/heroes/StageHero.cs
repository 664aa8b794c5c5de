using System.Numerics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Game.Heroes;

/// <summary>One hero on the stage: plays its clips, and casts its skills with all that belongs to them.</summary>
internal sealed class StageHero
{
    private readonly RoleAction _action = new();
    private readonly RoleMediator _models = GameFacade.instance.retrieve<RoleMediator>();
    private readonly SceneObject _model;

    public StageHero(uint id, SceneObject layer, Vector3 place, bool isOwn, int stars = 1)
    {
        Data = DataOf(id);
        _model = _models.getRoleResource(Data.currentFightModelId!) ?? throw new ArgumentException($"hero {id}: no model {Data.currentFightModelId}");
        _model.Transform.SetParent(layer.Transform, keepsWorldPose: false);
        _model.Transform.LocalPosition = place;
        _model.SetActive(true);

        View = _model.Get<RoleBindler>()!;
        View.recoveryOriginShader();
        View.showOwner(isOwn, (uint)stars);
        _action.setAnimatorPlayer(View.animatorPlayer);
        _action.idle();
    }

    private static SkillDataManager Skills => GameFacade.instance.retrieve<SkillProxy>().dataManager;

    public RoleData Data { get; }

    public RoleBindler View { get; }

    public Transform Transform => _model.Transform;

    public IEnumerable<string> Clips => View.animatorPlayer!.States.Select(state => state.Name);

    public static RoleData DataOf(uint id) =>
        GameFacade.instance.retrieve<RoleProxy>().dataManager.getBaseRoleData(id)
        ?? throw new ArgumentException($"there is no hero {id}");

    /// <summary>In seconds.</summary>
    public float LengthOf(string clip) => _action.getGetClipLength(clip);

    /// <summary>Gives the model back for the next hero of its kind.</summary>
    public void Leave()
    {
        _action.destory();
        _models.reciveRoleResource(_model);
    }

    public void Play(string clip) => _action.startAction(clip, loop: false, _ => _action.idle());

    /// <summary>Plays a skill as a fight shows it: what it throws flies to each target, and who is hit feels it.</summary>
    public void Cast(int skillId, IReadOnlyList<StageHero> targets)
    {
        var skill = Skills.getSkillDataBy(skillId)!;
        Transform.LookAt(targets[0].Transform.Position);
        var effects = EffectManager.instance;
        effects.play(skill.actionEffectsId ?? [], Transform, null, null);

        if (skill.effectIds != null)
        {
            foreach (var target in targets)
            {
                effects.play(skill.effectIds, Transform, target.Transform, null);
                Timmer.instance.addDelayCallBack(SecondsTo(target, skill.effectIds[0]), _ => target.Suffer(skill), null);
            }

            Play(skill.actionName![0]);
            return;
        }

        var isFirst = true;
        _action.startAction(skill.actionName![0], loop: false, _ => _action.idle(), _ =>
        {
            foreach (var target in targets)
            {
                // Of several blows only the first bursts.
                if (isFirst) target.Suffer(skill);
                else target.Flinch();
            }

            isFirst = false;
        });
    }

    /// <summary>When a shot arrives. In a fight the server knows.</summary>
    private float SecondsTo(StageHero target, uint effectId)
    {
        var row = Skills.getEffectDataBy(effectId)!;
        return row.delay + Vector3.Distance(Transform.Position, target.Transform.Position) / row.selfMoveData!.Value.speed;
    }

    /// <summary>Only who does nothing else: a blow under way isn't broken off.</summary>
    private void Flinch()
    {
        if (View.animatorPlayer!.Current?.Name == "idle_1") Play("hurt");
    }

    private void Suffer(SkillData skill)
    {
        Flinch();
        EffectManager.instance.play(skill.targetEffectIds ?? [], Transform, null, null);
    }
}
