/*
 * Checks how CsCallLua calls global Lua functions and turns their answers into C# values. Each row
 * of Kinds names a call, the global behind it, the problem it logs, its fallback, and a Lua answer
 * with the value expected from it. The test runs every row through the same four states of that
 * global, in a fixed order, and counts the logged problems as it goes.
 */
using Orveline.Engine;

namespace Orveline.Client.Tests.Script;

public class CsCallLuaTests
{
    /// <summary>Each kind of answer: with the function missing, answering nothing, nil, and a value.</summary>
    public static TheoryData<Func<object?>, string, string, object?, string, object?> Kinds => new()
    {
        { () => CsCallLua.getTipsText("7"), "LuaGetLanguageText", "没有找到string ID为：7", null, "12.0", "12" },
        { () => CsCallLua.GetHeadFrameIconById(7), "GetHeadFrameIconById", "lua无法找到HeadFrameIconConf配置,配置id：7", "", "'icon'", "icon" },
        { () => CsCallLua.GetIsFightGuiding(), "GetIsFightGuiding", "lua无法找到是否正在战斗引导的数据", false, "true", true },
        { () => CsCallLua.GetGameMusicVolum(), "GetGameMusicVolum", "lua无法找到GetGameMusicVolum", 1f, "0.5", 0.5f },
        { () => CsCallLua.CalculateAttackSpeed(1, 2), "CalculateAttackSpeed", "lua无法找到CalculateAttackSpeed", 0f, "'0.25'", 0.25f },
        { () => CsCallLua.GetCurrentBidRole(), "GetCurrentBidRole", "lua无法找到GetCurrentBidRole", 0u, "'12'", 12u },
        { () => CsCallLua.getConfData("x")?.Length, "GetConfData", "没有找到资源路径", null, "{ 1, 2 }", 2 },
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AnAnswerOrItsFallback(Func<object?> ask, string global, string problem, object? fallback, string answer, object? expected)
    {
        // Each function swaps the global while the game runs, so the calls must look it up anew
        // each time. The answer is pasted in as Lua source, which is why '12' arrives as text and
        // still has to become the number 12.
        using var game = new ClientGame($"""
            function remove() {global} = nil end
            function answerNothing() {global} = function() end end
            function answerNil() {global} = function() return nil end end
            function answerValue() {global} = function() return {answer} end end
            """);
        var problems = new List<LogEntry>();
        Log.Written += Count;

        // The counts add up over the four steps. A missing function and one that returns no value
        // are each logged, while an explicit nil gives the fallback silently, so the count stays
        // at 2.
        Assert.Equal((fallback, 1), After("remove"));
        Assert.Equal((fallback, 2), After("answerNothing"));
        Assert.Equal((fallback, 2), After("answerNil"));
        Assert.Equal((expected, 2), After("answerValue"));

        Log.Written -= Count;
        // Only some of the calls log their problem as an error; just those have to be announced to
        // the game as expected.
        if (problems[0].Level == LogLevel.Error) game.ExpectError(problem);

        (object?, int) After(string step)
        {
            ClientGame.Ask(step);
            // The tuple is evaluated from left to right, so the count already includes what this
            // call logged.
            return (ask(), problems.Count);
        }

        void Count(LogEntry line)
        {
            if (line.Message == problem) problems.Add(line);
        }
    }
}
