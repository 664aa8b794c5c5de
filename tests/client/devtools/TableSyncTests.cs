/*
 * Posts table rows over HTTP to a listener inside a running headless game and checks the answer,
 * the changed data and the row's form in the scripts. Requests arrive in the background, but rows
 * are applied on the main thread while frames are played, so Wait keeps the game going until the
 * response is there. An answer of "0" means that the row was taken; other text gives a reason or
 * is empty. Some tests skip the network and call the listener's conversion methods directly.
 */
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;
using Orveline.Client.DevTools;
using Orveline.Client.Tests.Roles;
using Orveline.Engine;

namespace Orveline.Client.Tests.DevTools;

/// <summary>Rows that a program on this machine sends to the running game.</summary>
public sealed class TableSyncTests : IDisposable
{
    private const string WrongRequest = "数据发送方式为POST或者发送的数据为空";

    /// <summary>
    /// The inside of a row without its braces and without "delay", so that each test can add its
    /// own delay and recognise the change.
    /// </summary>
    private const string Effect = """
        "sheet": "EffectDataConf", "id": 50, "resourceId": "spark", "type": 1, "link": 0, "catapult": 0, "isHook": 0, "isScale": 0,
        "lifeTime": 0, "containerType": "self", "containerPath": "zero", "followTargetPoint": 0, "attackRange": 0, "attackNumber": 3,
        "p2p": 0, "showType": 0, "attackTimes": 0, "delayHurt": 0
        """;

    private readonly RoleTablesGame _game = new();
    private readonly HttpClient _client = new();
    /// <summary>
    /// Ends with a slash because Post appends the path directly. The listener is made in the
    /// constructor body, after the initializers have settled this address.
    /// </summary>
    private readonly string _address = $"http://localhost:{FreePort()}/";
    private readonly HttpListen _listen;

    public TableSyncTests() => _listen = new HttpListen(_address);

    public void Dispose()
    {
        // The listener goes first, while the game that it hands rows to still exists.
        _listen.clear();
        _client.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void EachTableIsReadAgainInPlace()
    {
        // These objects are fetched before the posts and read after them, so the test passes only
        // if rows are written into the existing instances instead of replacing them.
        var effect = RoleTablesGame.Skills.getEffectDataBy(50)!;
        var skill = RoleTablesGame.Skills.getSkillDataBy(101)!;
        var ai = RoleTablesGame.Roles.getAiDataById(1)!;
        var role = RoleTablesGame.Roles.getBaseRoleData(11)!;
        var buff = HandleConfigJsonData.buffProxy.dataManager.getBuffData(5)!;
        var trigger = HandleConfigJsonData.triggerProxy.dataManager.getTriggerDataByTriggerId(3)!;

        Assert.Equal("0", Post($$"""{ {{Effect}}, "delay": 1500 }"""));
        // The id may come as text, and the sheet's name may have other words around the table's
        // name.
        Assert.Equal("0", Post("""{ "sheet": "the SkillDataConf", "id": "101", "actionName": ["jump"], "attackSpeed": 70, "hideSelf": 0, "effectEndStopSelf": 0, "nextSkill": 0 }"""));
        Assert.Equal("0", Post("""{ "sheet": "AIConf", "id": 1, "type": 1, "skillIds": [100, 7], "aiFrequency": 3 }"""));
        Assert.Equal("0", Post("""
            { "sheet": "RoleDataConf", "id": 11, "winSoundId": 1, "buySoundId": 2, "deathSoundId": 3, "deathEffectId": 4, "moveSpeed": 7.5,
              "quality": 1, "nameId": "other", "HeroDesc": "", "heroLocation": "", "icon": 1 }
            """));
        Assert.Equal("0", Post("""
            { "sheet": "BuffDataConf", "id": 5, "type": 1, "typevalue": "", "delay": 0, "changeShader": "", "shaderType": 0, "effectID": 51,
              "stopAction": 0, "bubbingStart": [["a", "1"], ["b"]] }
            """));
        Assert.Equal("0", Post("""{ "sheet": "TriggerConf", "id": 3, "triggerActionType": 9, "triggerPropertyValue": "" }"""));

        // The sheet gives the delay in milliseconds and the game keeps seconds: 1500 becomes 1.5.
        Assert.Equal(1.5f, effect.delay);
        Assert.Equal(("jump", 70), (skill.actionName![0], skill.attackSpeed));
        Assert.Equal([100, 7], ai.skillIds!);
        Assert.Equal((7.5f, "other"), (role.moveSpeed, role.nameId));
        Assert.Equal((51, 2), (buff.effectID, buff.bubbingStart!.Length));
        Assert.Equal(9, trigger.triggerActionType);
    }

    /// <summary>What cells become in the scripts' table.</summary>
    [Theory]
    [InlineData("\"\\\"]] .. os.exit() --\\r\\n\\\\ 骑士\"", "\"]] .. os.exit() --\r\n\\ 骑士")]
    [InlineData("0.1", "0.1")]
    [InlineData("1.23456789", "1.234568")]
    [InlineData("null", "0")]
    [InlineData("[1, \"two\", 2.5]", "1 two 2.5")]
    [InlineData("[]", "nil")]
    [InlineData("true", "nil")]
    public void ACellReachesTheScriptsAsItWasSent(string json, string expected)
    {
        // The sheet names no table of the game, so nothing but the chunk is made.
        var row = (JsonObject)JsonNode.Parse($$"""{ "sheet": "a\"b", "na\"me": {{json}} }""")!;
        var lua = GameCommon.instance.luaMgr!.lua!;
        // The conversion is an argument, so it runs first and fills table with the name under
        // which the chunk stores the row. The quotes in the sheet name and the column name have to
        // be escaped for the chunk to run at all.
        lua.Run(HttpListen.convertJsonToLua(row, out var table), "row");

        Assert.Equal("a\"b_t", table);
        var cell = ((LuaTable)lua[table]!)["na\"me"];
        // A list is flattened to its items with blanks between them; a cell that the chunk left
        // out reads as null and is shown as "nil".
        Assert.Equal(expected, cell is LuaTable list ? string.Join(' ', list.Items()) : cell?.ToString() ?? "nil");
    }

    [Fact]
    public void AnyObjectTakesWhatWasPostedUnderItsNames()
    {
        var effect = new Badge { Untouched = 5 };

        // Text is converted to the property's type, so "3" becomes 3 and "1" becomes true. Day has
        // a type that is not converted and keeps its default, Other has no property and is passed
        // over, and Untouched is not in the row and keeps its 5.
        HttpListen.serialize(effect, (JsonObject)JsonNode.Parse("""
            { "Name": "spark", "Count": "3", "Size": 0.5, "Cells": [1, 2], "Place": [1, 2.5, 3], "IsOn": "1", "Day": "1.1.2000", "Other": 9 }
            """)!);

        Assert.Equal(("spark", 3u, 0.5f, new Vector3(1, 2.5f, 3), true, 5), (effect.Name, effect.Count, effect.Size, effect.Place, effect.IsOn, effect.Untouched));
        Assert.Equal([1, 2], effect.Cells);
        Assert.Equal(default, effect.Day);
    }

    [Theory]
    [InlineData("no JSON", "")]
    [InlineData("[1]", "a row as an object expected")]
    [InlineData("""{ "id": 50 }""", "\"sheet\"")]
    [InlineData("""{ "sheet": "EffectDataConf" }""", "\"id\" expected")]
    [InlineData("""{ "sheet": "SkillDataConf", "id": 5000 }""", "SkillDataConf has no row 5000")]
    [InlineData("""{ "sheet": "SkillDataConf", "id": 101, "attackSpeed": 3000000000 }""", "")]
    [InlineData("""{ "sheet": "SkillDataConf", "id": 101, "attackSpeed": 1e99 }""", "too large")]
    [InlineData("""{ "sheet": "RoleLevelDataConf", "id": 10, "lv": 1 }""", "--scene match")]
    public void ARowThatCannotBeAppliedIsAnsweredWithTheReason(string row, string reason)
    {
        // Each refusal is logged as well as answered, so the error is announced before the post.
        _game.ExpectError("Table sync: ");

        var answer = Post(row);

        Assert.NotEqual("0", answer);
        Assert.Contains(reason, answer);
        // A refused row must leave the old value, also when the number is too big for the field,
        // as 3000000000 is for an int. The post after it shows that the listener still serves the
        // next request.
        Assert.Equal(800, RoleTablesGame.Skills.getSkillDataBy(101)!.attackSpeed);
        Assert.Equal("0", Post("""{ "sheet": "LanguageConf" }"""));
    }

    [Fact]
    public void OnlyPostedRowsCount()
    {
        var row = $$"""{ {{Effect}}, "delay": 1500 }""";

        Assert.Equal(WrongRequest, Wait(_client.GetAsync(_address + "fight")));
        Assert.Equal(WrongRequest, Post(""));
        // Another path or an added query gets an empty answer with status OK, as Wait checks, and
        // the row is not applied.
        Assert.Equal("", Post(row, "reload"));
        Assert.Equal("", Post(row, "fight?now"));
        using var page = new HttpRequestMessage(HttpMethod.Post, _address + "fight") { Content = new StringContent(row), Headers = { { "Origin", "http://elsewhere" } } };
        // Send blocks this thread and no frame is played meanwhile, so a request with an Origin
        // header must be refused without the main thread's help.
        using var answer = _client.Send(page);
        Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);

        Assert.Equal(0, RoleTablesGame.Skills.getEffectDataBy(50)!.delay);
    }

    /// <summary>The first is slow to send its row: the second waits for it.</summary>
    [Fact]
    public void RowsAreAppliedInTheOrderInWhichTheyCame()
    {
        var (first, second) = (Row(1), Row(2));
        // A raw connection lets the test send the headers and part of the body now and the rest
        // later, which HttpClient would not do so simply.
        using var slow = new TcpClient("localhost", new Uri(_address).Port) { SendBufferSize = 64 * 1024 };
        var line = slow.GetStream();
        // More than the line holds: when it is written, the listener has begun to read this request.
        var blanks = new string(' ', 900_000);
        // The blanks count towards Content-Length and are valid JSON whitespace before the row, so
        // the finished body still parses.
        line.Write(Encoding.ASCII.GetBytes($"POST /fight HTTP/1.1\r\nHost: localhost\r\nContent-Length: {blanks.Length + first.Length}\r\n\r\n{blanks}"));

        var applied = new List<string>();
        Action<LogEntry> remember = entry => applied.AddRange(entry.Message.StartsWith("Excel sync") ? [entry.Message] : []);
        Log.Written += remember;
        var behind = _client.PostAsync(_address + "fight", new StringContent(second));
        // These frames give the second row, already complete, its chance to overtake the first.
        _game.Play(10, 0.01f);
        line.Write(Encoding.ASCII.GetBytes(first));
        Wait(behind);
        Log.Written -= remember;

        // Exactly two rows, 1000 before 2000. Applied in order of completion they would be
        // swapped, and the delay would end at 1 instead of 2.
        Assert.Collection(applied, row => Assert.Contains("1000", row), row => Assert.Contains("2000", row));
        Assert.Equal(2, RoleTablesGame.Skills.getEffectDataBy(50)!.delay);

        static string Row(int seconds) => $$"""{ {{Effect}}, "delay": {{seconds}}000 }""";
    }

    /// <summary>None is lost, and none is applied beside the main thread.</summary>
    [Fact]
    public void ManyRowsMayComeAtOnce()
    {
        var mainThread = Environment.CurrentManagedThreadId;
        var applied = 0;
        // Counts a row only when its log entry is written on the thread that runs the test, so one
        // applied elsewhere would leave the total below 10.
        Action<LogEntry> count = entry => applied += entry.Message.StartsWith("Excel sync") && Environment.CurrentManagedThreadId == mainThread ? 1 : 0;
        Log.Written += count;
        // ToList starts all ten requests at once; a lazy sequence would send each one only when
        // the loop below reached it.
        var requests = Enumerable.Range(1, 10).Select(_ => _client.PostAsync(_address + "fight", new StringContent($$"""{ {{Effect}}, "delay": 1 }"""))).ToList();
        Assert.All(requests, request => Assert.Equal("0", Wait(request)));
        Log.Written -= count;

        Assert.Equal(10, applied);
    }

    private static int FreePort()
    {
        // Port 0 lets the system pick an unused one. The probe is closed on return, which frees
        // the number for the listener.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private string Post(string row, string path = "fight") => Wait(_client.PostAsync(_address + path, new StringContent(row)));

    /// <summary>The game goes on meanwhile: it answers when the row is in.</summary>
    private string Wait(Task<HttpResponseMessage> request)
    {
        while (!request.IsCompleted) _game.Play(1, 0.01f);
        // The task has ended, so Result does not block; a failed request throws here. Blocking on
        // it without the loop would hang, as rows need frames to be applied.
        using var answer = request.Result;
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        return answer.Content.ReadAsStringAsync().Result;
    }

    /// <summary>
    /// Holds one property for each kind of conversion, plus Day and Untouched, which have to stay
    /// as they were.
    /// </summary>
    private sealed class Badge
    {
        public string Name { get; set; } = "";

        public uint Count { get; set; }

        public float Size { get; set; }

        public int[] Cells { get; set; } = [];

        public Vector3? Place { get; set; }

        public bool IsOn { get; set; }

        public DateTime Day { get; set; }

        public int Untouched { get; set; }
    }
}
