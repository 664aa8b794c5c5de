using System.Xml;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>
/// The tables that fights are decided by, read once: "SkillDataConf", "RoleDataConf", "RoleLevelDataConf" and
/// "AIConf", and two XML documents. They aren't changed afterwards, so fights on any thread may share them.
/// </summary>
public sealed class RobotDataManager
{
    private const int TriggerDocument = 5;
    private const int MiscDocument = 6;

    /// <param name="getConfData">gives a table by its name</param>
    /// <param name="getXmlDocument">gives an XML document by its id</param>
    public RobotDataManager(Func<string, LuaTable?> getConfData, Func<int, XmlDocument?> getXmlDocument)
    {
        var factory = new RobotFactory(getConfData);
        skillData = factory.getSkillDatas();
        roleData = factory.getRoleDatas(skillData);
        triggerData = RobotFactory.getTriggerDatas(find(TriggerDocument));
        miscData = new RobotMiscDataManager(find(MiscDocument));

        XmlDocument find(int id) => getXmlDocument(id)
            ?? throw new KeyNotFoundException($"The robot fight needs the XML document {id}");
    }

    public IReadOnlyDictionary<uint, RobotSkillDataBase> skillData { get; }

    public IReadOnlyDictionary<uint, RobotRoleDataBase> roleData { get; }

    public IReadOnlyDictionary<uint, RobotTriggerData> triggerData { get; }

    public RobotMiscDataManager miscData { get; }

    public RobotRoleDataBase? getRoleData(uint configId)
    {
        if (roleData.TryGetValue(configId, out var hero)) return hero;

        Log.Error($"找不到玩家数据,role id:{configId}");
        return null;
    }

    public RobotTriggerData? getTriggerDataBy(uint id)
    {
        if (triggerData.TryGetValue(id, out var trigger)) return trigger;

        Log.Error($"找不到触发器数据，trigger id:{id}");
        return null;
    }

    /// <summary>Takes any of the cells that are left in some rows; none when there is none.</summary>
    /// <param name="maxRow">the row behind the last</param>
    /// <param name="cells">by rows and columns, see <see cref="RobotScene.getTempGridDatas"/></param>
    public static RobotGridData? randomRolePos(int minRow, int maxRow, RobotGridData?[,] cells)
    {
        List<RobotGridData> left = [.. cells.OfType<RobotGridData>().Where(cell => cell.row >= minRow && cell.row < maxRow)];
        if (left.Count == 0) return null;

        var taken = left[Chance.Range(0, left.Count)];
        cells[taken.row, taken.col] = null;
        return taken;
    }
}
