using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>The values of a role that change during the fight.</summary>
public sealed class RobotRoleData
{
    private readonly RobotClock _clock;

    public RobotRoleData(RobotRoleDataBase data, RobotRoleInfo info, RobotClock clock)
    {
        this.data = data;
        this.info = info;
        _clock = clock;
        initSkillData();
        setLevel(info.level);
    }

    /// <summary>How the role joined the fight.</summary>
    public RobotRoleInfo info { get; }

    /// <summary>Its hero.</summary>
    public RobotRoleDataBase data { get; }

    /// <summary>What the hero is on the role's level. The role's own copy: the tutorial sets other maxima.</summary>
    public RoleLevelData levelData { get; private set; }

    public uint level => levelData.level;

    /// <summary>Those that need the most MP first.</summary>
    public List<RobotSkillData> skillDatas { get; private set; } = [];

    public RobotGridData? grid { get; private set; }

    /// <summary>The place of its cell in the world: x and z.</summary>
    public Vector2 position => grid?.pos ?? Vector2.Zero;

    public int hp { get; private set; }

    public int mp { get; private set; }

    public int maxHp => levelData.maxHp;

    public int maxMp => levelData.maxMp;

    public bool isFullMp => mp >= maxMp;

    /// <summary>Seconds that it waits between two actions.</summary>
    public float aiFrequency { get; private set; }

    /// <summary>Begins the fight anew on another level; the present one changes nothing.</summary>
    [MemberNotNull(nameof(levelData))]
    public void setLevel(uint level)
    {
        if (levelData?.level == level) return;
        if (level < 1 || level > data.levelDatas.Length)
            throw new ArgumentOutOfRangeException(nameof(level), level, $"Hero {data.id} has the levels 1 to {data.levelDatas.Length}");

        levelData = data.levelDatas[level - 1] with { };
        mp = 0;
        hp = maxHp;
        updateSkillData();
    }

    public void updateHp(int value)
    {
        hp = Math.Min(Math.Max(value, 0), maxHp);
    }

    public void addHp(int change) => updateHp(hp + change);

    public void updateMp(int value)
    {
        mp = Math.Min(Math.Max(value, 0), maxMp);
    }

    public void addMp(int change) => updateMp(mp + change);

    /// <summary>Changes the maximum alone: HP stay as they are.</summary>
    public void updateMaxHp(int value)
    {
        levelData.maxHp = value;
    }

    /// <summary>Changes the maximum alone: MP stay as they are.</summary>
    public void updateMaxMp(int value)
    {
        levelData.maxMp = value;
    }

    public void updateAiFrequency(float change)
    {
        aiFrequency = Math.Max(aiFrequency + change, 0);
    }

    /// <summary>The index of the cell to its left; on the left edge, of the one to its right.</summary>
    public int getCanFightGrideIndex()
    {
        var (column, row) = (grid?.col ?? 0, grid?.row ?? 0);
        return row * RobotScene.size + (column == 0 ? 1 : column - 1);
    }

    /// <summary>Stands on a cell from now on, and no longer on the old one.</summary>
    public void updateGrid(RobotGridData cell)
    {
        if (grid == cell) return;

        leaveGrid();
        grid = cell;
        cell.roleId = info.serverId;
    }

    public void leaveGrid()
    {
        grid?.reset();
        grid = null;
    }

    /// <summary>What to cast next.</summary>
    public RobotSkillData? getCanUseSkillData()
    {
        var skill = isFullMp ? skillDatas.FirstOrDefault() : skillDatas.Find(skill => skill.canUse(mp));
        if (skill == null) Log.Error($"不应该出现找不到可以使用的技能的情况，请策划查看技能表普通攻击是否配置错误?role id:{info.serverId}");
        return skill;
    }

    public RobotSkillData? getSkillDataBy(uint id)
    {
        var skill = skillDatas.Find(skill => skill.baseData.id == id);
        if (skill == null) Log.Error($"找不到技能数据,skill id:{id}");
        return skill;
    }

    private void initSkillData()
    {
        if (data.levelDatas is [var first, ..]) setSkills(first.skillDatas);
    }

    /// <summary>The level's skills take the places of the old ones, which stay where the level has fewer.</summary>
    private void updateSkillData()
    {
        var kept = skillDatas.Skip(levelData.skillDatas.Length).Select(skill => skill.baseData);
        setSkills([.. levelData.skillDatas, .. kept]);
    }

    private void setSkills(RobotSkillDataBase[] rows)
    {
        skillDatas = [.. rows.OrderByDescending(row => row.consumeValue).Select(row => new RobotSkillData(row, _clock))];
    }
}
