using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Client.Framework;

namespace Orveline.Client.DevTools;

/// <summary>
/// Finds the row of the running game that an edited one is meant for, and hands both on. Rows are never added: what the game
/// doesn't hold stays as it is. An id that is missing is an error for skills, effects and buffs.
/// </summary>
public static class HandleConfigJsonData
{
    public static SkillProxy skillProxy => find<SkillProxy>(SkillProxy.NAME);

    public static RoleProxy roleProxy => find<RoleProxy>(RoleProxy.NAME);

    public static BuffProxy buffProxy => find<BuffProxy>(BuffProxy.NAME);

    public static TriggerProxy triggerProxy => find<TriggerProxy>(TriggerProxy.NAME);

    public static CopyMediator copyMediator =>
        Facade.instance.hasMediator(CopyMediator.NAME) ? Facade.instance.retrieve<CopyMediator>() : throw unused();

    public static void handleEffectDataConf(JsonObject body, Action<EffectData, JsonObject> apply) =>
        apply(known(skillProxy.dataManager.getEffectDataBy(readUint(body, "id")), body), body);

    public static void handleSkillDataConf(JsonObject body, Action<SkillData, JsonObject> apply) =>
        apply(known(skillProxy.dataManager.getSkillDataBy(readInt(body, "id")), body), body);

    public static void handleBuffDataConf(JsonObject body, Action<BuffData, JsonObject> apply) =>
        apply(known(buffProxy.dataManager.getBuffData(readInt(body, "id")), body), body);

    public static void handleRoleDataConf(JsonObject body, Action<RoleData, JsonObject> apply) =>
        applyTo(roleProxy.dataManager.getBaseRoleData(readUint(body, "id")), body, apply);

    public static void handleAiDataConf(JsonObject body, Action<RoleBaseAiData, JsonObject> apply) =>
        applyTo(roleProxy.dataManager.getAiDataById(readInt(body, "id")), body, apply);

    public static void handleTriggleConf(JsonObject body, Action<TriggerData, JsonObject> apply) =>
        applyTo(triggerProxy.dataManager.getTriggerDataByTriggerId(readInt(body, "id")), body, apply);

    /// <summary>The level of a hero on the board that is shown. All heroes of its kind share it.</summary>
    public static void handleRoleLevelDataConf(JsonObject body, Action<RoleLevelData, JsonObject> apply)
    {
        var (id, level) = (readInt(body, "id"), readInt(body, "lv"));
        if (copyMediator.sceneCtrl?.getCurrentScene() is not FightScene scene)
            throw new InvalidOperationException("RoleLevelDataConf: no board is shown");

        var role = scene.roles.Find(role => role.roleData is { } data && data.configId == id && data.level == level);
        applyTo(role?.roleData?.curLevelData, body, apply);
    }

    internal static int readInt(JsonObject body, string cell) => int.Parse(read(body, cell), CultureInfo.InvariantCulture);

    private static uint readUint(JsonObject body, string cell) => uint.Parse(read(body, cell), CultureInfo.InvariantCulture);

    private static string read(JsonObject body, string cell) =>
        body[cell]?.ToString() ?? throw new JsonException($"\"{cell}\" expected");

    private static T find<T>(string name) =>
        Facade.instance.hasProxy(name) ? Facade.instance.retrieveProxy<T>(name) : throw unused();

    /// <summary>A scene that shows a part of the game only knows the tables of that part.</summary>
    private static InvalidOperationException unused() => new("this table needs --scene match");

    private static T known<T>(T? row, JsonObject body) where T : class =>
        row ?? throw new KeyNotFoundException($"{body["sheet"]} has no row {body["id"]}");

    private static void applyTo<T>(T? row, JsonObject body, Action<T, JsonObject> apply) where T : class
    {
        if (row != null) apply(row, body);
    }
}
