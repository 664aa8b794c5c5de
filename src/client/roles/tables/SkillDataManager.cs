using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The tables of skills and effects by their ids, read once.</summary>
public sealed class SkillDataManager
{
    private readonly Dictionary<int, SkillData> _skillDatas =
        ConfTable.read("SkillDataConf", (_, row) => new SkillData(row)).ToDictionary(data => data.id);

    private readonly Dictionary<uint, EffectData> _effectDatas =
        ConfTable.read("EffectDataConf", (_, row) => new EffectData(row)).ToDictionary(data => data.id);

    public SkillData? getSkillDataBy(int id) => _skillDatas.GetValueOrDefault(id);

    /// <summary>Another name of <see cref="getSkillDataBy"/>.</summary>
    public SkillData? getBuffDataBy(int id) => getSkillDataBy(id);

    /// <summary>Those of the skills that exist.</summary>
    public Dictionary<int, SkillData>? getSkillDatasBy(int[]? ids) =>
        ids?.Distinct().Where(_skillDatas.ContainsKey).ToDictionary(id => id, id => _skillDatas[id]);

    public EffectData? getEffectDataBy(uint id)
    {
        var found = _effectDatas.GetValueOrDefault(id);
        if (found == null) Log.Error($"找不到特效数据,effect id:{id}");
        return found;
    }

    /// <summary>What is played on those whom a skill hurts.</summary>
    public uint[]? getEffectById(int skillId)
    {
        if (getSkillDataBy(skillId) is { } skill) return skill.targetEffectIds;

        Log.Warning($"该技能策划童鞋没有配特效，技能id：{skillId}");
        return null;
    }

    /// <summary>What is played on those whom an effect hurts.</summary>
    public uint[]? getTargetEffectIdById(uint effectId) => _effectDatas.GetValueOrDefault(effectId)?.targetEffectIds;
}
