/*
 * Starts a headless client whose script holds small tables, for tests that need real proxies but
 * no full data. The constructor runs the tables, then the caller's changes to them, then the
 * functions that the client calls, and after that registers the proxies and lets them load. Tests
 * reach the managers through the static properties, which look in the shared facade, so an
 * instance has to be made first and kept until the test is over.
 */
using Orveline.Client.Framework;
using Orveline.Client.Tests.Script;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

/// <summary>
/// A client whose proxies of roles, skills, buffs, triggers and fetters have read small tables: hero 10 (job 1,
/// race 20) with two skills at each level, hero 11 with none, hero 12 whose skill is missing.
/// </summary>
internal sealed class RoleTablesGame : IDisposable
{
    /// <summary>
    /// The helpers fill a row with defaults, and row() then writes the given cells over them, so a
    /// row names just what differs. level(10, 2, 1) gives 200 health, a range of 2 and model_2. Of
    /// the helpers effect alone is global, so other chunks can use it too. GetCurrentGameMode reads
    /// mode when it is called, which lets setMode change the answer later. Some rows are odd on
    /// purpose: hero 11 has AI 0, which has no row, and the AI of hero 12 names the missing skill
    /// 999.
    /// </summary>
    public const string Tables = """
        local function row(cells, more)
            for key, value in pairs(more) do cells[key] = value end
            return cells
        end

        local function skill(more)
            return row({ actionName = { "attack" }, attackSpeed = 1000, hideSelf = 0, effectEndStopSelf = 0, nextSkill = 0 }, more)
        end

        function effect(more)
            return row({ resourceId = "spark", type = 1, link = 0, catapult = 0, catapultOffset = 0, isHook = 0, isScale = 0,
                delay = 0, lifeTime = 0, containerType = "self", containerPath = "zero", followTargetPoint = 0, attackRange = 0,
                attackNumber = 3, catapultAim = 0, p2p = 0, showType = 0, attackTimes = 0, delayHurt = 0 }, more)
        end

        local function buff(more)
            return row({ type = 1, typevalue = "", delay = 0, changeShader = "", shaderType = 0, effectID = 0, stopAction = 0 }, more)
        end

        local function level(id, lv, aiId)
            return { id = id, lv = lv, maxHp = lv * 100, atk = 10, def = 1, mDef = 1, atkSpeed = 0, mp = 0, maxMp = 100, crit = 0,
                critDamage = 0, evasionRate = 0, moveStep = 1, attackRang = lv, battleModelId = "model_" .. lv, showModelId = "show_" .. lv,
                effectScale = 1, aiId = aiId }
        end

        local function hero(id, more)
            return row({ id = id, winSoundId = 1, buySoundId = 2, deathSoundId = 3, deathEffectId = 4, moveSpeed = 5, quality = 1,
                nameId = "name", HeroDesc = "desc", heroLocation = "place", icon = id }, more)
        end

        tables = tables or {}
        tables.AIConf = {
            [1] = { type = 1, skillIds = { 100, 101 }, aiFrequency = 0 },
            [2] = { type = 1, skillIds = { 999 }, aiFrequency = 0 },
            [3] = { type = 1, skillIds = { 101 }, aiFrequency = 0 },
        }
        tables.RoleLevelDataConf = {
            [10] = { level(10, 1, 1), level(10, 2, 1), level(10, 3, 1) },
            [11] = { level(11, 1, 0) },
            [12] = { level(12, 1, 2) },
        }
        tables.RoleDataConf = { { hero(10, { job = { 1 }, race = { 20 } }), hero(11, { race = { 99 } }) }, { hero(12, {}) } }
        tables.SkillDataConf = {
            skill { id = 100, attackSpeed = 1200, targetEffectIds = { 50 }, attackShape = { 3, 2, 60 }, selfMove = { 1, 2, 500, 3.5, 4 },
                shakeCamera = { 2, 0.3 }, hideSelf = 2, effectEndStopSelf = 1 },
            skill { id = 101, attackSpeed = 800 },
        }
        tables.EffectDataConf = { effect { id = 50, targetEffectIds = { 51 } }, effect { id = 51, lifeTime = 2500 } }
        tables.BuffDataConf = {
            [5] = buff { delay = 1500, effectID = 50, stopAction = 1, bubbingStart = { { "a", "1" }, { "b" } }, bubbingEnd = { "" } },
            [6] = buff {},
        }
        tables.TriggerConf = {
            [1] = { { triggerActionType = 6, triggerPropertyValue = "0,7", targetEffectIds = { 51 } } },
            [2] = { { triggerActionType = 5, triggerPropertyValue = "0,7" } },
            [3] = { { triggerActionType = 6, triggerPropertyValue = "7" } },
            [4] = { { triggerActionType = 1, triggerPropertyValue = "", effectID = { 51 } } },
        }
        tables.GroupBuffConf = { [1] = { upStarNumNeed = { 2, 4 }, icon = "knight" }, [20] = { icon = "fox" } }
        tables.GroupTechConf = { [1] = { icon = "tech knight" } }
        tables.MiscConf = {
            { property = " gridPosition ", value = "1,2;;3,4;5,4" },
            { property = "attackChessRange", value = "12,-12,10,-12" },
            { property = "attackPlayerDelayTime", value = "500" },
        }
        tables.HurtPerformanceConf = {}
        tables.PlayModeConf = { [10001] = { triggerListIdScene = { 4 } } }

        mode = 10001
        function GetCurrentGameMode() return { gameMode = mode, triggerListIdScene = { 4 } } end
        function CalculateAttackSpeed(speed, rate) return speed / rate + 0.9 end
        function CheckMyFetterIsActive(id) return { active = id == 20 and "true" or "false", buffId = 1 } end
        """;

    /// <summary>
    /// Made before the constructor's body runs, so the engine is there when the script starts and
    /// the proxies load.
    /// </summary>
    private readonly HeadlessGame _game = new();

    /// <param name="script">changes the tables before they are read</param>
    /// <param name="expectedError">what the log says of them</param>
    public RoleTablesGame(string script = "", string? expectedError = null)
    {
        // Has to be announced before the tables are read, since the message comes while this
        // constructor still runs.
        if (expectedError != null) _game.ExpectError(expectedError);
        ClientGame.WriteConfig();
        // The script machine must run before the proxies load, because GetConfData hands them
        // their tables. The caller's script stands after Tables and can replace rows or functions
        // such as CalculateAttackSpeed, but not the functions below it, whose later definitions
        // win. luaReceiveEvent keeps just the type of the last event, and getLastEvent gives nil
        // until one has come.
        GameCommon.instance.luaMgr = ScriptPackages.Start(("Main.lua", $"""
            {Tables}
            {script}
            function Main() end
            function luaReceiveEvent(type) lastEvent = type end
            function getLastEvent() return lastEvent end
            function LuaGetLanguageText(id) return id end
            function GetConfData(name) return tables[name] end
            function setMode(id) mode = id end
            """));

        var facade = GameFacade.instance;
        foreach (var proxy in new Proxy[] { new SkillProxy(), new RoleProxy(), new CopyProxy(), new FightProxy(), new GroupBuffProxy(), new BuffProxy(), new TriggerProxy() })
            facade.registerProxy(proxy);
        // Runs after the loop, so that a proxy which looks for another while it loads finds it
        // registered, whatever their order in the list.
        facade.onAwake();
        facade.onRegister();
    }

    /// <summary>
    /// Looked up at each use and not kept, so it gives the manager of the proxy that is registered
    /// at that moment.
    /// </summary>
    public static RoleDataManager Roles => GameFacade.instance.retrieve<RoleProxy>().dataManager;

    public static SkillDataManager Skills => GameFacade.instance.retrieve<SkillProxy>().dataManager;

    /// <summary>
    /// For messages that come after construction; those from reading the tables go through the
    /// constructor's parameter.
    /// </summary>
    public void ExpectError(string text) => _game.ExpectError(text);

    public void Play(int frames, float secondsEach) => _game.Play(frames, secondsEach);

    public void Dispose() => _game.Dispose();
}
