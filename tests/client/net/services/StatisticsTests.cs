/*
 * Checks the client's reporting by letting it post to a local web server and comparing the bodies
 * that arrive. The constructor points both the log and the point address at that server, the tests
 * trigger reports directly, through events or from Lua, and Arrived waits for a number of requests
 * before it returns them. Records are checked by position, so one that should have been held back
 * shows up by shifting the others.
 */
using System.Text.RegularExpressions;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Tests.Net;

public sealed class StatisticsTests : IDisposable
{
    private readonly ClientGame _game = new("""
        function report() LuaCallCS.dispatchEventToCs("rerequestUploadStatistics", { type = 4, info = 3 }) end
        """);

    private readonly WebServer _service = new(_ => { });
    private readonly string _device;

    public StatisticsTests()
    {
        Addresses.Use(logurl: _service.Address, pointurl: _service.Address, postLevel: "2");
        var user = GameCommon.instance.myUserData;
        (user.account, _device) = ("小\"花\"", user.uuId);
    }

    /// <summary>
    /// Read anew at each use, because one test calls Statistics.Destroy and must then reach the new
    /// instance.
    /// </summary>
    private static Statistics statistics => Statistics.instance;

    public void Dispose()
    {
        _game.Dispose();
        _service.Dispose();
    }

    [Fact]
    public void RecordsArriveInOrderAndWhole()
    {
        // Made before a uid is set, so it leaves no record: five calls follow the constructor, but
        // four records are expected, and the first is openGame.
        statistics.CheckPointPost((int)Statistics.UpLoadType.Ping, 1);
        GameCommon.instance.myUserData.uid = "100001";
        statistics.SDKPointPost(ESDKPOINTTYPE.OpenGame);
        statistics.CheckPointPost((int)Statistics.UpLoadType.Ping, 120);
        statistics.CheckPointPost((int)Statistics.UpLoadType.Exploit, 7);
        statistics.post("Error", "one\ntwo\t\"three\"", 1);

        // A raw literal, so the backslashes are real characters: this is the account as JSON
        // escapes it.
        var account = """
            小\"花\"
            """;
        // The blanks keep the quotes of the text apart from the raw literal's delimiters; Trim
        // takes them off again.
        var common = """ "gameVersion":"1.0.0.0.1.1.1" """.Trim();
        var region = """ "global":"","nation":"","nationNameEnAbbr":"" """.Trim();
        string[] expected =
        [
            $$"""{"tableType":"game_data_login","uid":"100001",{{common}},"account":"{{account}}","uuid":"{{_device}}","stepKey":"openGame","platform":1,{{region}},"sort":0}""",
            $$"""{"tableType":"game_data_delay","uid":"100001",{{common}},{{region}},"platform":1,"avgDelay":120}""",
            $$"""{"tableType":"game_data_exploit","uid":"100001",{{common}},{{region}},"platform":1,"uid":7}""",
            $$"""{"index":"qz-client","type":"Error",{{common}},"uid":"100001","account":"{{account}}","timeUnix":0,"info":"one\ntwo\t\"three\"","level":1}""",
        ];
        // Only timeUnix depends on the clock, so it is set to 0 before the exact comparison.
        Assert.Equal(expected, Arrived(4).Select(record => Regex.Replace(record, "\"timeUnix\":\\d+", "\"timeUnix\":0")));
    }

    [Fact]
    public void AStepIsSentOnceByAnInstallation()
    {
        statistics.SDKPointPost(ESDKPOINTTYPE.OpenGame);
        Arrived(1);
        // The next start of the program.
        Statistics.Destroy();
        statistics.SDKPointPost(ESDKPOINTTYPE.OpenGame);
        GameFacade.instance.dispatch(SDKEvent.REQUEST_SDK, "clickLogin");

        // If the second openGame had been sent, it would stand at index 1 with sort 0 instead of
        // clickLogin with sort 6.
        Assert.Contains("\"sort\":6", Arrived(2)[1]);
        // One digit for each step, at the place of its sort number: places 0 and 6 are set.
        Assert.Equal("1000001000000", Preferences.GetText("stepStatistics"));
        // PingPointPost doesn't heed the stored digits, so openGame arrives once more.
        statistics.PingPointPost(ESDKPOINTTYPE.OpenGame);
        Assert.Contains("\"sort\":0", Arrived(3)[2]);
    }

    [Fact]
    public void AServiceThatIsDownCostsOnlyItsRecords()
    {
        _game.ExpectError("PostJson失败");
        // Only the point address is dead; the log address still works, so the later record shows
        // that the failure didn't block it.
        Addresses.Use(pointurl: "http://127.0.0.1:1/", logurl: _service.Address);

        statistics.SDKPointPost(ESDKPOINTTYPE.OpenGame);
        statistics.post("Log", "later", 1);

        Assert.Contains("later", Arrived(1)[0]);
    }

    [Fact]
    public void TheScriptsReportWhatThePlayerDoes()
    {
        _game.ExpectError("从lua传过来的步骤埋点不对，类型：openGame");
        GameFacade.instance.dispatch(SDKEvent.REQUEST_SDK, "openGame");
        GameCommon.instance.myUserData.uid = "100001";
        ClientGame.Ask("report");

        GameFacade.instance.dispatch(LoginEventType.LOGIN_SUCCESSED);
        ClientGame.Ask("report");
        // Errors go to the service by this address file, information doesn't.
        var proxy = GameFacade.instance.retrieve<SDKProxy>();
        proxy.onLogMessageReceived("information", "", LogLevel.Log);
        Device.Current.TellLowMemory();

        // Just one record comes before the low-memory one, so the refused openGame, the
        // information line and one of the two reports left nothing.
        var records = Arrived(2);
        Assert.Contains("\"opened\":3", records[0]);
        Assert.Contains("\"info\":\"内存过低\"", records[1]);
    }

    private List<string> Arrived(int count)
    {
        _game.WaitUntil(() => _service.Requests.Count >= count);
        // Cuts off the method and content type that the server puts before each body; a request of
        // another kind would be cut wrongly.
        return [.. _service.Requests.Select(request => request["POST application/json ".Length..])];
    }
}
