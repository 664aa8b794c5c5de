/*
 * Builds a fight out of Lua tables and a generated XML document, and writes the events it listens
 * to as lines of text. The constructor runs the tables in its own Lua state, hands the resulting
 * data manager and the seed to RobotFightManager, and subscribes before any role exists. A test
 * then adds roles, moves the fight on through Fight, and compares what Told or ToldOf returns.
 */
using System.Xml;
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Tutorial;

/// <summary>
/// A fight without the client around it, on small tables: heroes 10001 and 10002 with 3 levels, 1000 HP and
/// 100 MP. Their skill 1 is a basic attack on the nearest neighbour, 2 the same as a skill for 100 MP.
/// </summary>
internal sealed class TestFight : IDisposable
{
    /// <summary>
    /// Each helper lays the given cells over a full row of defaults, so a row names only what
    /// differs. The helpers are global, which lets later scripts in the same Lua state call them
    /// too. The closing loop copies each hero's key into the id of its level rows, so 10001 and
    /// 10002 are written once.
    /// </summary>
    public const string Tables = """
        function with(row, cells) for key, value in pairs(cells) do row[key] = value end return row end
        function skill(id, cells)
            return with({ id = id, consumeValue = 0, skillType = 1, cd = 0, attackAdd = 0, magicAdd = 0, attackType = 2,
                attackDistance = 1, checkType = 6, checkFail = 0, attackSpeed = 1000, hurtType = 1, hurtBaseValue = '',
                hitRate = 100, ignoreDodge = 0, ignoreDefense = 0, attackNumber = 1, nextSkill = 0,
                actionName = { 'attack' }, hideSelf = 0, effectEndStopSelf = 0 }, cells)
        end
        function level(lv, cells)
            return with({ lv = lv, maxHp = 1000, maxMp = 100, atk = 0, def = 0, mDef = 0, atkSpeed = 0, crit = 0,
                critDamage = 0, evasionRate = 0, aiId = 1, mp = 0, moveStep = 0, attackRang = 1, battleModelId = '',
                showModelId = '', effectScale = 1 }, cells)
        end
        function hero(id, cells)
            return with({ id = id, quality = 1, moveSpeed = 5, race = { 1 }, job = { 2 }, icon = 0, nameId = '', HeroDesc = '',
                heroLocation = '', winSoundId = 0, buySoundId = 0, deathSoundId = 0, deathEffectId = 0 }, cells)
        end

        tables = tables or {}
        tables.SkillDataConf = { skill(1, {}), skill(2, { skillType = 2, consumeValue = 100 }) }
        tables.AIConf = { { type = 1, skillIds = { 1, 2 }, aiFrequency = 0 } }
        tables.RoleDataConf = { { hero(10001, {}) }, { hero(10002, {}) } }
        tables.RoleLevelDataConf = {
            [10001] = { level(1, {}), level(2, {}), level(3, {}) }, [10002] = { level(1, {}), level(2, {}), level(3, {}) } }
        for id, levels in pairs(tables.RoleLevelDataConf) do for _, row in ipairs(levels) do row.id = id end end
        """;

    private readonly HeadlessGame _game = new();
    private readonly LuaRuntime _lua = new();
    /// <summary>
    /// Each line is time, event and values, parted by spaces. ToldOf depends on this form: it cuts
    /// at the first space and then drops the event name with the space after it, so "500 hurt 1 2"
    /// asked for "hurt" gives "1 2".
    /// </summary>
    private readonly List<string> _told = [];

    /// <param name="changes">Lua that changes the tables</param>
    public TestFight(string changes = "", long seed = 1)
    {
        // The changes run behind the base tables in one script, so they can replace cells or build
        // new rows with the helpers.
        Data = Load(Tables + "\n" + changes);
        Fight = new RobotFightManager(Data, new Orveline.Client.Framework.EventDispatcher(), seed);
        Fight.addEvents();
        // Only the events subscribed here leave a line; a test that needs another one has to add
        // it to this list.
        Remember(ClientEvent.SC_MOVE_ROLE);
        Remember(ClientEvent.SC_SKILL);
        Remember(ClientEvent.SC_ROLE_HURT);
        Remember(ClientEvent.SC_CANCLE_SKILL);
        Remember(CopySceneDataEventType.CS_2_LUA_SHOW_HURTTEXT);
        // The winner is written as the value itself, whereas Remember would write the properties
        // of its type.
        Fight.events.listen(ClientEvent.SC_FIGHT_FINISH, winner => Add(ClientEvent.SC_FIGHT_FINISH, $"{winner}"));
    }

    /// <summary>
    /// The tables the fight was built on. A later call of Load returns another manager and leaves
    /// this one in place.
    /// </summary>
    public RobotDataManager Data { get; }

    public RobotFightManager Fight { get; }

    /// <summary>All that the fight told so far: milliseconds, event and values.</summary>
    public IReadOnlyList<string> Told => _told;

    /// <summary>The cells are 2.5 apart.</summary>
    public static XmlDocument Document(int id)
    {
        var document = new XmlDocument();
        // An 8 by 8 grid, row by row from the top left: i % 8 is the column and the whole-number i
        // / 8 the row. Place 0 is -8.75,8.75, place 9 is -6.25,6.25 and place 63 is 8.75,-8.75.
        var places = string.Join(';', Enumerable.Range(0, 64).Select(i => $"{-8.75 + 2.5 * (i % 8)},{8.75 - 2.5 * (i / 8)}"));
        // Id 6 gets the grid; any other id gets the same single item.
        document.LoadXml(id == 6
            ? $"<root><data><item property='gridPosition' value='{places}'/></data></root>"
            : """
              <root><data><item id='1' triggerCondition='2' triggerConditionValue='0' triggerProperty='1' triggerPropertyValue='3'
                  times='1' frequency='0.5' targetType='1' delay='0' triggerProbability='100'/></data></root>
              """);
        return document;
    }

    /// <summary>The tables after more changes.</summary>
    public RobotDataManager Load(string changes)
    {
        // The Lua state is kept between calls, so changes add up on the tables of earlier calls.
        _lua.Run(changes, "tables");
        // A name that is absent or isn't a table comes back as null, because of the cast with
        // "as".
        return new RobotDataManager(name => ((LuaTable)_lua["tables"]!)[name] as LuaTable, Document);
    }

    /// <summary>Adds a role that deals 10 with its attack and 50 with a skill.</summary>
    public RobotRole Add(uint id, int column, int row, int camp = 1, Func<RobotRoleInfo, RobotRoleInfo>? change = null)
    {
        // The camp picks the hero: camp 1 gives 10001 and camp 2 gives 10002. Another camp needs
        // its own hero row in the changes.
        var info = new RobotRoleInfo
        {
            serverId = id, configId = 10000 + (uint)camp, column = column, row = row, camp = camp, level = 1, atkDamage = 10, skillDemage = 50,
        };
        // The role is made from what change returns, so a test can alter any of the defaults
        // above.
        return Fight.addRobotRole(change?.Invoke(info) ?? info)!;
    }

    /// <summary>What was told of one kind, without the times.</summary>
    public string[] ToldOf(string type) =>
        [.. _told.Select(line => line[(line.IndexOf(' ') + 1)..]).Where(line => line.StartsWith(type)).Select(line => line[(type.Length + 1)..])];

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Dispose()
    {
        _lua.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Writes the public properties of T without their names, so a property added to an event type
    /// adds a word to its lines, and the expected texts have to follow.
    /// </summary>
    private void Remember<T>(Event<T> type) => Fight.events.listen(
        type, told => Add(type, string.Join(' ', typeof(T).GetProperties().Select(property => property.GetValue(told)))));

    private void Add(EventName type, string values) => _told.Add(FormattableString.Invariant($"{Fight.clock.now} {type} {values}"));
}
