using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The server's numbers for the values of a role.</summary>
public enum RolePropID
{
    UNKNOW = 0,
    HP = 1,
    MAX_HP = 2,
    MP = 3,
    MAX_MP = 4,
    ATK = 5,
    DEF = 6,
    MDEF = 7,
    MPA = 8,
    SPEED = 9,
    AI = 10,
    MODEL = 11,
    MOVE_SPEED_ADD = 12,
    SKILL_SPEED_ADD = 13,
    EFFECT_SPEED_ADD = 14,
    GENERATECRIT = 15,
    SKILLCRIT = 16,
}

/// <summary>
/// One hero: what the tables say about it, and its live values in a match. The tables' own objects are shared
/// and never change; a match makes its heroes with <see cref="createRoleData"/>.
/// </summary>
[ScriptVisible]
public sealed class RoleData
{
    private const uint LastJobId = 9;
    private const uint MonsterId = 99;

    /// <summary>The values before the fight.</summary>
    private RoleData? _baseRoleData;

    private Dictionary<int, SkillData>? _skillDatas;
    private List<RoleLevelData> _levelDatas = [];
    private List<uint>? _equipIds;
    private int _currenttGridIndex = -1;
    private RoleRow _row = RoleRow.Empty;
    private RoleTraits _jobs = new([]);
    private RoleTraits _races = new([]);

    public RoleData()
    {
    }

    public RoleData(int confId)
    {
        configId = confId;
        _equipIds = [];
    }

    /// <summary>What a row of "RoleDataConf" and the role's levels say.</summary>
    public RoleData(int confId, LuaTable data, List<RoleLevelData> levelData)
    {
        _levelDatas = levelData;
        resetData(confId, data);
        (_jobs, _races) = (new(_row.jobs), new(_row.races));
    }

    // ---- Who it is ----

    public int configId { get; private set; }

    /// <summary>The server's id in the match; 0 for what the tables say.</summary>
    public uint serverId { get; set; }

    public string? ownerUserID { get; set; }

    public uint sceneId { get; set; }

    public bool isSummon { get; set; }

    /// <summary>Scripts read it; it has no meaning yet.</summary>
    public int flag { get; }

    /// <summary>Scripts read it; it has no meaning yet.</summary>
    public int buyIndex { get; }

    /// <summary>Text id.</summary>
    public string nameId => _row.nameId;

    /// <summary>Text id.</summary>
    public string HeroDesc => _row.HeroDesc;

    /// <summary>Text id.</summary>
    public string HeroLocation => _row.HeroLocation;

    /// <summary>Text ids.</summary>
    public string[] raceNameId => _row.raceNameId;

    /// <summary>Text ids.</summary>
    public string[] jobNameId => _row.jobNameId;

    public uint icon => _row.icon;

    public uint quality => _row.quality;

    public uint buySoundId => _row.buySoundId;

    public uint winSoundId => _row.winSoundId;

    public uint deathSoundId => _row.deathSoundId;

    public uint deathEffectId => _row.deathEffectId;

    /// <summary>With those gained in the match.</summary>
    public uint[] jobIds => _jobs.all;

    /// <summary>With those gained in the match.</summary>
    public uint[] races => _races.all;

    /// <summary>The role's own.</summary>
    public uint[] owedJobs => _jobs.own;

    /// <summary>The role's own.</summary>
    public uint[] owedRaces => _races.own;

    public bool isMyRole => ownerUserID == GameCommon.instance.myUserData.uid;

    public bool isMonster => jobIds.Contains(MonsterId) || races.Contains(MonsterId);

    // ---- Its values ----

    /// <summary>Stars: 1 to 3.</summary>
    public uint level { get; set; } = 1;

    public int hp { get; set; }

    public int maxHp { get; set; }

    /// <summary>The maximum with which it came into the fight.</summary>
    public int logicMaxHp { get; set; }

    public int mp { get; set; }

    public int maxMp { get; set; }

    public int attack { get; set; }

    public int attackSpeed { get; set; }

    public int defend { get; set; }

    public int mdef { get; set; }

    public int skillMpa { get; set; }

    public int attackCrit { get; set; }

    public int skillCrit { get; set; }

    /// <summary>In cells.</summary>
    public int attackDistance { get; set; }

    public float moveSpeed { get; set; }

    public int moveSpeedAdd { get; set; }

    public int skillSpeedAdd { get; set; }

    public int effectSpeedAdd { get; set; }

    public bool isDeath { get; private set; }

    /// <summary>What shields it has in a fight: against magic, and against everything.</summary>
    public (int magic, int physical) shield { get; set; }

    /// <summary>The buffs that it has in a fight, by their ids, in the order in which they came.</summary>
    public List<int> buffIds { get; } = [];

    /// <summary>It fights: when that is over, <see cref="reset"/> brings it home.</summary>
    public bool isInFight => _baseRoleData != null;

    public float hpProgress => hp / (float)maxHp;

    public float mpProgress => mp / (float)maxMp;

    public float attackCritPercent => attackCrit / 100f;

    public float skillCritPercent => skillCrit / 100f;

    /// <summary>Server ids of the equipment it carries.</summary>
    public List<uint> equipIds
    {
        get => _equipIds ?? [];
        set => _equipIds = value;
    }

    // ---- Its level, skills and models ----

    public RoleLevelData? curLevelData { get; private set; }

    public RoleBaseAiData? aIData { get; set; }

    public int[]? skillIds { get; private set; }

    public uint[]? reviveEffect => curLevelData?.reviveEffect;

    public string? showModelId { get; private set; }

    /// <summary>The level's model, or what the role was last turned into.</summary>
    public string? currentFightModelId { get; private set; }

    /// <summary>The model before the first change.</summary>
    public string? preFightMode { get; private set; }

    /// <summary>The model of the change before the last one.</summary>
    public string lastFightModelId { get; private set; } = "";

    /// <summary>The model of the last change.</summary>
    public string curChangedModeId { get; private set; } = "";

    // ---- Where it stands, by the numbers of BoardCells ----

    /// <summary>The cell that it belongs to.</summary>
    public int initGridIndex { get; private set; }

    /// <summary>The cell that it belonged to before.</summary>
    public int frontGridIndex { get; set; }

    /// <summary>The cell on which it stands in the scene; -1 for none.</summary>
    public int currenttGridIndex
    {
        get => _currenttGridIndex;
        set
        {
            _currenttGridIndex = value;
            setGxGy();
            if (GameCommon.isTest) tellUpdated();
        }
    }

    /// <summary>Column of the present cell, from 1; 0 on the bench.</summary>
    public int gx { get; set; }

    /// <summary>Row of the present cell, from 1; 0 on the bench.</summary>
    public int gy { get; set; }

    /// <summary>It is on the bench.</summary>
    public bool inWait { get; set; }

    /// <summary>In the technology mode its place among its owner's heroes on the board, from 1; 0 for none.</summary>
    public uint tectIndex { get; private set; }

    // ---- Changes ----

    public void setRoleDataInitGridIndex(int index)
    {
        Log.Info($"===== 更新位置，拥有者id:{ownerUserID},serverId:{serverId},格子:{initGridIndex},需要更新到的格子：{index}");
        frontGridIndex = initGridIndex;
        initGridIndex = index;
        inWait = BoardCells.isOnBench(index);
    }

    /// <summary>Takes a value that the server has changed. Numbers that mean nothing here are left out.</summary>
    /// <param name="index">A <see cref="RolePropID"/>.</param>
    public void setProprty(int index, int value)
    {
        switch ((RolePropID)index)
        {
            case RolePropID.HP: hp = value; break;
            case RolePropID.MAX_HP: maxHp = value; break;
            case RolePropID.MP:
                Log.Info($"英雄属性更新 英雄：{CsCallLua.getTipsText(nameId)}，蓝量：{value}");
                mp = value;
                break;
            case RolePropID.MAX_MP: maxMp = value; break;
            case RolePropID.ATK: attack = value; break;
            case RolePropID.DEF: defend = value; break;
            case RolePropID.MDEF: mdef = value / 100; break;
            case RolePropID.MPA: skillMpa = value / 100; break;
            case RolePropID.SPEED when aIData != null:
                if (getFirstSkill() is { } skill)
                    attackSpeed = (int)CsCallLua.CalculateAttackSpeed(skill.attackSpeed, value / 10000f + 1);
                break;
            case RolePropID.AI:
                if (GameFacade.instance.ask(RoleEventType.GET_AI_DATA_BY_ID, value) is { } ai) upgrade(level, ai);
                break;
            case RolePropID.MOVE_SPEED_ADD: moveSpeedAdd = value; break;
            case RolePropID.SKILL_SPEED_ADD: skillSpeedAdd = value; break;
            case RolePropID.EFFECT_SPEED_ADD: effectSpeedAdd = value; break;
            case RolePropID.GENERATECRIT: attackCrit = value; break;
            case RolePropID.SKILLCRIT: skillCrit = value; break;
            default: return;
        }

        tellUpdated();
    }

    public void updateHp(int hp)
    {
        this.hp = hp;
        GameFacade.instance.dispatch(RoleEventType.UPDATE_HP, this);
    }

    public void updateMp(int mp)
    {
        this.mp = mp;
        GameFacade.instance.dispatch(RoleEventType.UPDATE_MP, this);
    }

    public void death()
    {
        isDeath = true;
    }

    public void setTechIndex(uint index)
    {
        tectIndex = index;
    }

    /// <summary>Takes the column and row of the present cell.</summary>
    public void setGxGy()
    {
        if (_currenttGridIndex < 0) return;

        var isOnBench = BoardCells.isOnBench(_currenttGridIndex);
        gx = isOnBench ? 0 : BoardCells.columnOf(_currenttGridIndex);
        gy = isOnBench ? 0 : BoardCells.rowOf(_currenttGridIndex);
    }

    public Vector2 getCurrentGridPos() => new(gx, gy);

    // ---- Levels and skills ----

    /// <summary>Sets the stars, and with them models, range and skills. Other levels than 1 to 3 change nothing.</summary>
    /// <param name="aiData">Takes the place of the level's own AI row.</param>
    public void upgrade(uint lv, RoleBaseAiData? aiData)
    {
        if (lv is < 1 or > 3) return;

        level = lv;
        if (getRoleDataByLevel(lv) is not { } row) return;

        curLevelData = row;
        currentFightModelId = row.battleModelId;
        preFightMode = row.battleModelId;
        showModelId = row.showModelId;
        attackDistance = row.attackRang;
        aIData = aiData ?? row.aIData;
        skillIds = aIData?.skillIds;
        if (aIData != null)
            _skillDatas = GameFacade.instance.retrieve<SkillProxy>().dataManager.getSkillDatasBy(skillIds);
    }

    public RoleLevelData? getRoleDataByLevel(uint lv)
    {
        var found = _levelDatas.Find(data => data.lv == lv);
        if (found == null) Log.Error($"角色：{configId}，沒有lv：{lv}的数据");
        return found;
    }

    public string? getShowModelIdByLevel(uint lv) => getRoleDataByLevel(lv)?.showModelId;

    /// <summary>The first skill; 0 for none.</summary>
    public int getCurrentSkillId() => skillIds is [var first, ..] ? first : 0;

    public void addSkillDatas(Dictionary<int, SkillData>? data)
    {
        _skillDatas = data;
    }

    public SkillData? getSkillDataBy(int skillId) => _skillDatas?.GetValueOrDefault(skillId);

    /// <summary>Remembers what the role was turned into.</summary>
    public void setCurFightingModelId(string curfightModelId)
    {
        if (string.IsNullOrEmpty(preFightMode)) preFightMode = currentFightModelId;
        lastFightModelId = curChangedModeId;
        currentFightModelId = curfightModelId;
        curChangedModeId = curfightModelId;
    }

    // ---- Races and jobs: numbers up to 9 are jobs ----

    public bool checkHasJobOrRace(uint value, uint[]? list) => list != null && list.Contains(value);

    /// <summary>Grants a race or job. It stays until it was withdrawn as often as it was granted.</summary>
    public void addNewRaceOrJob(uint value) => traitsOf(value).add(value);

    public void removeRaceOrJob(uint value) => traitsOf(value).remove(value);

    // ---- Copies ----

    /// <summary>A copy that shares equipment and grants with this role.</summary>
    public RoleData clone()
    {
        var copy = createRoleData();
        copy._equipIds = _equipIds;
        copy._jobs = _jobs;
        copy._races = _races;
        return copy;
    }

    /// <summary>A role for a match that is as this one, without equipment.</summary>
    public RoleData createRoleData()
    {
        var copy = new RoleData(configId)
        {
            serverId = serverId,
            isDeath = isDeath,
            _jobs = _jobs.copy(),
            _races = _races.copy(),
        };
        copy.takeValues(this);
        return copy;
    }

    /// <summary>Remembers the values before a fight, for <see cref="reset"/>.</summary>
    public void copy()
    {
        _baseRoleData = clone();
    }

    /// <summary>
    /// Brings back the values before the fight. Equipment, races and jobs that came or went meanwhile stay so. Nobody is told.
    /// </summary>
    public void reset()
    {
        if (_baseRoleData is not { } before)
        {
            Log.Warning($"战斗之前没有执行copy方法，server id：{serverId}");
            return;
        }

        _baseRoleData = null;
        logicMaxHp = before.maxHp;
        isDeath = false;
        shield = default;
        buffIds.Clear();
        _currenttGridIndex = -1;
        takeValues(before);
    }

    /// <summary>Reads the row again, after a developer has changed it. The role's own races and jobs stay.</summary>
    public void resetData(int confId, LuaTable data)
    {
        configId = confId;
        initGridIndex = 0;
        frontGridIndex = 0;
        _row = new RoleRow(data);
        _jobs.replace(_row.jobs);
        _races.replace(_row.races);
        moveSpeed = _row.moveSpeed;
        _equipIds = [];

        upgrade(1, null);
        if (getFirstSkill() is { } skill) attackSpeed = skill.attackSpeed;
    }

    /// <summary>What a copy for a match and a return from the fight have in common.</summary>
    private void takeValues(RoleData other)
    {
        maxHp = other.maxHp;
        maxMp = other.maxMp;
        level = other.level;
        _row = other._row;
        moveSpeed = other.moveSpeed;
        attack = other.attack;
        attackSpeed = other.attackSpeed;
        defend = other.defend;
        _levelDatas = other._levelDatas;
        sceneId = other.sceneId;
        frontGridIndex = other.frontGridIndex;
        initGridIndex = other.initGridIndex;
        skillMpa = other.skillMpa;
        attackCrit = other.attackCrit;
        skillCrit = other.skillCrit;
        mdef = other.mdef;
        hp = other.hp;
        mp = other.mp;

        // Models, range and skills are those of the level again.
        upgrade(level, null);
    }

    private RoleTraits traitsOf(uint value) => value <= LastJobId ? _jobs : _races;

    private SkillData? getFirstSkill() => aIData?.skillIds is [var first, ..] ? getSkillDataBy(first) : null;

    private void tellUpdated() => GameFacade.instance.dispatch(RoleEventType.UPDATE_PROP, this, toLua: true);
}
