using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

public static class SDKEvent
{
    /// <summary>A step of the first journey, by its name.</summary>
    public static readonly Event<string> REQUEST_SDK = new("requestSDK");

    public static readonly Event<Person> REQUEST_AUTHENTICATION = new("requestAuthentication", Person.from);
    public static readonly Event<PersonChecked> REQUEST_AUTHENTICATION_RESULT = new("requestAuthenticationResult");
    public static readonly Event<StatisticsPoint> REQUEST_UPLOAD_STATISTICS = new("rerequestUploadStatistics", StatisticsPoint.from);
    public static readonly Event<StatisticsPoint> REQUEST_UPLOAD_STATISTICS_CS = new("requestUploadStatisticsCs");
    public static readonly Signal GET_IS_EDITOR = new("getIsEditor");
    public static readonly Event<bool> GET_IS_EDITOR_RESULT = new("getIsEditorResult");

    /// <summary>The kind of advertisement that brought the reward.</summary>
    public static readonly Event<uint> ON_USER_EARN_REWARD = new("onUserEarnReward");
}

/// <param name="id">the number of an identity card</param>
public sealed record Person(string id, string name)
{
    internal static Person from(LuaTable table) => new(SystemTools.toString(table, "id"), SystemTools.toString(table, "name"));
}

/// <summary>The real-name service has answered, as it does, about an identity number.</summary>
public sealed record PersonChecked(string answer, string id) : IToldAsList
{
    public List<object?> toList() => [answer, id];
}

/// <summary>Something counted for the statistics.</summary>
public readonly record struct StatisticsPoint(Statistics.UpLoadType type, int info)
{
    internal static StatisticsPoint from(LuaTable table) =>
        new((Statistics.UpLoadType)SystemTools.toInt(table, "type"), SystemTools.toInt(table, "info"));
}
