using System.Reflection;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.Tests.UI;

public class PanelRecordTests
{
    private static readonly PanelBindle[] Records = typeof(PanelBindle).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(PanelBindle)))
        .Select(type => (PanelBindle)Activator.CreateInstance(type)!)
        .ToArray();

    [Fact]
    public void EveryPanelHasItsRecord()
    {
        Assert.Equal(359, Records.Length);
        Assert.Equal(3205, Records.Sum(record => WidgetsOf(record).Length));
        Assert.Equal(22, Records.Count(record => Private(record, "_isScriptStandardize") is true));
        Assert.All(Records, record => Assert.Equal(record.GetType(), record.childType));

        var folders = Records.GroupBy(record => Private(record, "_directoryName")).Select(folder => $"{folder.Key} {folder.Count()}");
        Assert.Equal(
            """
            ActivityShow 2, Announcer 1, BattleFormation 5, BattlePass 5, BattleTeamPos 2, BuySpree 2, Chat 12, ChessPlayer 2,
            Common 2, CommonPanel 12, CommonPrefab 13, Custom 10, DailyTask 9, FightDetial 4, FightFinalResult 3, FightHelp 1,
            FightStore 6, Friend 6, GMPanel 1, GameTips 17, GiftCenter 2, GmMode 4, GrandPrix 15, Guide 1, Hall 4, HandBook 9,
            InviteFight 3, Login 3, LuckyFish 2, MainCityPanel 5, MainCityPanel/Email 3, MainCityPanel/HandBook 10,
            MainCityPanel/Match 8, MainCityPanel/Pack 5, MainCityPanel/Question 3, MainCityPanel/Skin 3, MainFightPanel 46,
            MainFightPlayersPanel 7, Mall 9, Match 2, MusicActivity 10, NationalMatch 11, PlayMode 5, RankPanel 7, Reward 6,
            SDK 2, Season 10, Setting 8, SignIn 3, Team 1, UserInfo 19, WarOrder 3, fightMonitorPanel 4, supperzzle 11
            """.ReplaceLineEndings(" "),
            string.Join(", ", folders.Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void ScriptsFindTheWidgetsByName()
    {
        using var game = new ClientGame("""
            function fill(panel)
                local record = panel:Get(PanelBindle)
                record.name.Content = "Forge"
                return record.infoText and record.panelId
            end
            """);
        var panel = Template.Parse("technology.json", """
            {
              "at": "center", "TechnologyItemBindle": { "panelId": 12, "name": "label" },
              "children": [{ "name": "label", "TextMulti": {} }]
            }
            """).Create(game.Panels);

        var error = Assert.Throws<LuaException>(() => ClientGame.Ask("fill", panel));

        Assert.Equal("Forge", panel.GetInChildren<Text>()!.Content);
        Assert.Contains("TechnologyItemBindle has no member 'infoText'", error.Message);
    }

    private static FieldInfo[] WidgetsOf(PanelBindle record) =>
        record.GetType().GetFields().Where(field => field.IsDefined(typeof(ExportLuaAttribute))).ToArray();

    private static object? Private(PanelBindle record, string name) =>
        typeof(PanelBindle).GetField(name, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(record);
}
