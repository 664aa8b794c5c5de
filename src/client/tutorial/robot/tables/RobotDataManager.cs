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
}
