/*
 * Covers LuaCallCS, the functions that Lua scripts use to reach the C# side. Text cutting and the
 * language number are called directly from C#. The last test defines Lua functions and runs them
 * with ClientGame.Ask, so that arguments and results cross between the languages in both
 * directions: tables, numbers, text, scene objects and curves.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Script;

public class LuaCallCSTests
{
    /// <summary>
    /// The length counts wide characters, and a narrow one takes half a place. Length 3 thus holds
    /// six Latin letters or three Chinese ones. In "a棋子" with length 2 there are 4 halves: a and 棋
    /// use 3, and 子 would need 5. The dots come on top of the length and are added only if
    /// something was cut.
    /// </summary>
    [Theory]
    [InlineData("abcdefgh", 3, "abcdef...")]
    [InlineData("abcdef", 3, "abcdef")]
    [InlineData("棋子棋子", 3, "棋子棋...")]
    [InlineData("a棋子", 2, "a棋...")]
    [InlineData("a", 0, "...")]
    [InlineData("", 0, "")]
    public void WideTextsAreCut(string text, int length, string expected) =>
        Assert.Equal(expected, LuaCallCS.cutReplaceStr(text, length));

    /// <summary>
    /// The script part goes before the region, so zh-Hans-HK counts as 1 in spite of HK. Neither zh
    /// alone nor the region CN alone is enough, and both end up as 4.
    /// </summary>
    [Theory]
    [InlineData("zh-CN", 1u)]
    [InlineData("zh-Hans-HK", 1u)]
    [InlineData("zh-TW", 2u)]
    [InlineData("zh-Hant", 2u)]
    [InlineData("zh", 4u)]
    [InlineData("en-CN", 4u)]
    public void TheDevicesLanguageHasANumber(string language, uint expected)
    {
        using var game = new HeadlessGame();
        Device.Current.Language = language;
        Assert.Equal(expected, LuaCallCS.GetSystemLanguage());
    }

    [Fact]
    public void ScriptsUseTheCoreThroughIt()
    {
        using var game = new ClientGame("""
            function store()
                LuaCallCS.saveLocalBool("sound", true)
                LuaCallCS.saveLocalInt("age", 2)
                return LuaCallCS.getLocalBool("age") and LuaCallCS.getLocalBool("sound") and not LuaCallCS.getLocalBool("none")
            end
            function load(callBack) LuaCallCS.loadResourceByIds(callBack, { name = "self" }, LoadPanelType.NONE, 5, { "1", "2" }) end
            function format() return LuaCallCS.stringFormat("{0} of {1}", { 3, 4.0 }) end
            function mask(camera) LuaCallCS.setCameraCullMask({ 5, 5, "1" }, camera) end
            function build(parent)
                local label = SceneObject("Label", parent, true, true)
                label:Add(Text).Content = "by a script"
                label.Transform.LocalPosition = Vector3(1, 2, 0) * 2
                return label:Get(Graphic).Content
            end
            function halfWay(curve) return curve:At(0.5) + Curve.Parse("0: 1, 1: 2"):At(0) end
            function figure() return LuaCallCS.getStoreRole().index end
            function avatar() return LuaCallCS.GetChessPlayerObjByUid("100001") end
            function raise() LuaCallCS.initOption(3, "text") end
            """);
        var (options, requests) = (new List<ChosenOption>(), new List<AssetRequest>());
        // An option chosen in Lua reaches C# as an event, so it is collected here and compared
        // further down.
        GameFacade.instance.listen(SystemEventType.LUA_2_CS_SET_OPTION, options.Add);
        // The loader knows no such assets.
        GameFacade.instance.intercept(LoadEventType.LOAD_ASSETS_BY_ID, asked => { requests.Add(asked); return true; }, priority: 1);

        // The int 2 stored as "age" reads as true when asked for as a bool, and a key that was
        // never saved reads as false.
        Assert.Equal(true, ClientGame.Ask("store"));
        Assert.Equal("3 of 4", ClientGame.Ask("format"));
        // The curve passed in gives 3 at its middle, and the one parsed in Lua gives 1 at 0.
        Assert.Equal(4.0, ClientGame.Ask("halfWay", Curve.Parse("0: 2, 1: 4")));
        // The script finds the Text again by its base type Graphic.
        Assert.Equal("by a script", ClientGame.Ask("build", game.Panels));
        // Convert.ToInt64 makes the check independent of the number type in which Lua hands back
        // the index.
        Assert.Equal((0L, null), (Convert.ToInt64(ClientGame.Ask("figure")), ClientGame.Ask("avatar")));
        var camera = new SceneObject("Camera").Add<Camera>();
        ClientGame.Ask("mask", camera);
        // Each entry is a layer number that sets one bit. The repeated 5 changes nothing and "1"
        // is read as a number, which gives 32 + 2 = 34.
        Assert.Equal(1 << 5 | 1 << 1, camera.CullingMask);

        ClientGame.Ask("raise");
        Assert.Equal([new(3, "text")], options);
        ClientGame.Ask("load");
        var request = Assert.Single(requests);
        Assert.Equal(["1", "2"], request.names);
        // The table given as the callback's self must come through with its fields, so that the
        // script can be called back on it.
        Assert.Equal("self", ((LuaTable)request.luaThis!)["name"]);
        Assert.Equal(5, request.priority);
    }
}
