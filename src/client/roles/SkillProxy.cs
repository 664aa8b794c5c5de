using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the tables of skills and effects, and knows what is played on whom they hurt.</summary>
public class SkillProxy : Proxy
{
    public const string NAME = "SkillProxy";

    public SkillProxy() : base(NAME)
    {
    }

    public SkillDataManager dataManager { get; private set; } = null!;

    /// <summary>Reads its tables this early because the roles need them when they are registered.</summary>
    public override void onAwake()
    {
        dataManager = new SkillDataManager();
        answer(HurtGetEffectType.HURT_SKILL_GET_EFFECT, id => dataManager.getEffectById((int)id));
        answer(HurtGetEffectType.HURT_EFFECT_GET_EFFECT, id => getEffectDataByEffectId(id)?.targetEffectIds);
    }

    public EffectData? getEffectDataByEffectId(uint effectId) => dataManager.getEffectDataBy(effectId);
}
