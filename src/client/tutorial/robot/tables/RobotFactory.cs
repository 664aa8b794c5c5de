/*
 * Turns Lua tables and an XML document into dictionaries by id for the robot fight. The result of
 * getSkillDatas goes into getRoleDatas, which swaps the skill ids of each AI row for those skill
 * objects, then joins hero rows, level rows and AI rows into one object per hero. Triggers come
 * from XML through static methods that need no Lua table, and hero levels hold only their ids. A
 * missing table, a repeated id in a result or a gap in the levels throws, while an unknown skill
 * or a missing hero row is logged and left out.
 */
using System.Xml;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>Builds the rows that fights use from the game's tables.</summary>
public sealed class RobotFactory(Func<string, LuaTable?> getConfData)
{
    /// <summary>
    /// Used only where the table gives 0 for attackSpeed. It is no lower bound: 50 in the table
    /// still becomes 0.05 seconds.
    /// </summary>
    private const float ShortestCastSeconds = 0.1f;

    public Dictionary<uint, RobotSkillDataBase> getSkillDatas() =>
        ConfTable.read("SkillDataConf", find("SkillDataConf"), (_, row) => getSkillData(row)).ToDictionary(skill => skill.id);

    /// <summary>All heroes that have levels and a row of their own.</summary>
    public Dictionary<uint, RobotRoleDataBase> getRoleDatas(IReadOnlyDictionary<uint, RobotSkillDataBase> skills)
    {
        // Heroes are looked up by the id column of their row. TryAdd keeps the first row of an id
        // and ignores later ones, where ToDictionary would throw.
        var heroRows = new Dictionary<int, LuaTable>();
        foreach (var (id, row) in ConfTable.readGroups("RoleDataConf", find("RoleDataConf"), (_, row) => (SystemTools.toInt(row, "id"), row)))
            heroRows.TryAdd(id, row);

        // Level rows name an AI and not its skills, so each list is built once here and shared by
        // the levels that name that AI.
        var skillsByAi = ConfTable.read("AIConf", find("AIConf"), (id, row) => (id, skills: getSkillsOfAi(row, skills)))
            .ToDictionary(ai => (uint)ai.id, ai => ai.skills);
        // The key of the outer table is the hero's id and its value the table of that hero's
        // levels. A hero without a row reaches getRoleData as null and comes back as null, which
        // OfType drops before ToDictionary reads the id.
        return ConfTable.read("RoleLevelDataConf", find("RoleLevelDataConf"), (id, levels) => getRoleData((uint)id, heroRows.GetValueOrDefault(id), levels, skillsByAi))
            .OfType<RobotRoleDataBase>().ToDictionary(hero => hero.id);
    }

    /// <summary>
    /// Ids must be unique, or ToDictionary throws. A document without a "data" element gives an
    /// empty dictionary.
    /// </summary>
    public static Dictionary<uint, RobotTriggerData> getTriggerDatas(XmlDocument document) =>
        getXmlRows(document).Select(getTriggerData).ToDictionary(trigger => trigger.id);

    /// <summary>The elements below "data", wherever that is.</summary>
    public static IEnumerable<XmlElement> getXmlRows(XmlDocument document) =>
        document.SelectSingleNode("//data")?.ChildNodes.OfType<XmlElement>() ?? [];

    /// <summary>
    /// The table holds percentages and milliseconds, the result fractions and seconds: an attackAdd
    /// of 150 becomes 1.5, an attackSpeed of 1500 becomes 1.5. checkFail stays out of 100. Casts to
    /// enums aren't checked, so a number without a named member passes through unchanged.
    /// </summary>
    private static RobotSkillDataBase getSkillData(LuaTable row) => new()
    {
        id = SystemTools.toUint(row, "id"),
        skillType = (SkillType)SystemTools.toInt(row, "skillType"),
        consumeValue = SystemTools.toInt(row, "consumeValue"),
        cd = SystemTools.toFloat(row, "cd"),
        attackAdd = SystemTools.toFloat(row, "attackAdd") / 100,
        magicAdd = SystemTools.toFloat(row, "magicAdd") / 100,
        attackType = (AttackType)SystemTools.toInt(row, "attackType"),
        attackDistance = SystemTools.toInt(row, "attackDistance"),
        chackType = (ChackType)SystemTools.toInt(row, "checkType"),
        chackFail = SystemTools.toFloat(row, "checkFail"),
        attackSpeed = SystemTools.toFloat(row, "attackSpeed") is var milliseconds and not 0 ? milliseconds / 1000 : ShortestCastSeconds,
        hurtType = (HurtType)SystemTools.toInt(row, "hurtType"),
        hurtBase = SystemTools.toString(row, "hurtBaseValue") == "" ? 0 : SystemTools.toFloat(row, "hurtBaseValue"),
        hitRate = SystemTools.toFloat(row, "hitRate") / 100,
        ignoreDodge = SystemTools.toBool(row, "ignoreDodge"),
        ignoreDefense = SystemTools.toBool(row, "ignoreDefense"),
        targetBuffs = SystemTools.toUintArray(row, "targetBuffs") ?? [],
        selfBuffs = SystemTools.toUintArray(row, "selfBuffs") ?? [],
        attackNumber = SystemTools.toInt(row, "attackNumber"),
        canBreak = SystemTools.toIntArray(row, "canBreak") ?? [],
        nextSkillId = SystemTools.toUint(row, "nextSkill"),
    };

    private static RobotSkillDataBase[] getSkillsOfAi(LuaTable row, IReadOnlyDictionary<uint, RobotSkillDataBase> skills)
    {
        var found = new List<RobotSkillDataBase>();
        foreach (var id in SystemTools.toUintArray(row, "skillIds") ?? [])
        {
            // The order of the ids is kept. An unknown id leaves no gap, so the skills after it
            // move up one place.
            if (skills.TryGetValue(id, out var skill)) found.Add(skill);
            else Log.Error($"找不到技能数据，skill id:{id}");
        }

        return [.. found];
    }

    private static RobotRoleDataBase? getRoleData(
        uint id, LuaTable? row, LuaTable levels, Dictionary<uint, RobotSkillDataBase[]> skillsByAi)
    {
        if (row == null)
        {
            Log.Error($"新手引导机器人初始化棋子时，不存在id：{id}的棋子");
            return null;
        }

        var aiDelay = SystemTools.toFloatArray(row, "AiDelay") ?? [0, 0];
        // A missing AiDelay means no wait, but one with any other count than two throws. That ends
        // the whole of getRoleDatas, not just this hero.
        if (aiDelay.Length != 2) throw new FormatException($"ai 延迟配置表参数错误，应该为2个,role id:{id}");

        // Speed stands in the hero's row, not in those of the levels, so it is handed down and is
        // the same on every level.
        var moveSpeed = SystemTools.toUint(row, "moveSpeed");
        return new RobotRoleDataBase
        {
            id = id,
            quality = (Quality)SystemTools.toInt(row, "quality"),
            race = Array.ConvertAll(SystemTools.toIntArray(row, "race") ?? [], race => (RACE)race),
            job = Array.ConvertAll(SystemTools.toIntArray(row, "job") ?? [], job => (Job)job),
            aiDelayMin = aiDelay[0],
            aiDelayMax = aiDelay[1],
            levelDatas = getLevelDatas(id, levels, moveSpeed, skillsByAi),
        };
    }

    private static RoleLevelData[] getLevelDatas(
        uint id, LuaTable levels, uint moveSpeed, Dictionary<uint, RobotSkillDataBase[]> skillsByAi)
    {
        var table = $"RoleLevelDataConf[{id}]";
        var datas = ConfTable.read(table, levels, (_, row) => getLevelData(row, moveSpeed, skillsByAi))
            .OrderBy(data => data.level)
            .ToArray();
        // After sorting, level n must lie at index n - 1, so that a level can be found by its
        // index. Levels 1, 2, 4 fail at index 2, where 3 is expected, and 1, 1, 2 fail at index 1.
        // An empty table passes and gives a hero without levels.
        for (var i = 0; i < datas.Length; i++)
        {
            if (datas[i].level != i + 1) throw new FormatException($"{table}: level {datas[i].level}, {i + 1} expected");
        }

        return datas;
    }

    /// <summary>
    /// An aiId that the AI table lacks gives a level without skills, and nothing is logged. The
    /// skill array is the shared one from skillsByAi, so changing it would change other levels too.
    /// </summary>
    private static RoleLevelData getLevelData(LuaTable row, uint moveSpeed, Dictionary<uint, RobotSkillDataBase[]> skillsByAi) => new()
    {
        level = SystemTools.toUint(row, "lv"),
        maxHp = SystemTools.toInt(row, "maxHp"),
        maxMp = SystemTools.toInt(row, "maxMp"),
        atk = SystemTools.toUint(row, "atk"),
        def = SystemTools.toUint(row, "def"),
        mDef = SystemTools.toUint(row, "mDef"),
        atkSpeed = SystemTools.toUint(row, "atkSpeed"),
        crit = SystemTools.toFloat(row, "crit"),
        critDamage = SystemTools.toFloat(row, "critDamage"),
        evasionRate = SystemTools.toFloat(row, "evasionRate"),
        moveSpeed = moveSpeed,
        triggerIds = SystemTools.toUintArray(row, "triggerIds") ?? [],
        skillDatas = skillsByAi.GetValueOrDefault(SystemTools.toUint(row, "aiId")) ?? [],
    };

    private static RobotTriggerData getTriggerData(XmlElement row) => new()
    {
        id = StringTools.toUint(row, "id"),
        conditionType = (TriggerConditionType)StringTools.toInt(row, "triggerCondition"),
        conditionValue = StringTools.toString(row, "triggerConditionValue"),
        propertyType = (TriggerActionType)StringTools.toInt(row, "triggerProperty"),
        propertyValue = StringTools.toString(row, "triggerPropertyValue"),
        times = StringTools.toInt(row, "times"),
        frequency = StringTools.toFloat(row, "frequency"),
        targetType = (TriggerTargetType)StringTools.toInt(row, "targetType"),
        delay = StringTools.toFloat(row, "delay"),
        probability = StringTools.toUint(row, "triggerProbability"),
    };

    private LuaTable find(string table) =>
        getConfData(table) ?? throw new KeyNotFoundException($"The robot fight needs the table {table}");
}
