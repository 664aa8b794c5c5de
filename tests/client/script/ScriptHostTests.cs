/*
 * Drives LuaManager_New with Lua scripts that come from packages, and checks its life cycle, its
 * handling of script errors and the limits of what a script can reach. The tests that run scripts
 * open a HeadlessGame first and then call ScriptPackages.Start, which writes the packages and
 * hands back a started host. From there they go through update, CallFunction and Close, and read
 * the outcome from Preferences, the game's log lines or a LuaException. The last test starts no
 * host and looks at the client assembly by reflection.
 */
using System.Reflection;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Script;

public class ScriptHostTests
{
    [Fact]
    public void RunsScriptsOfSeveralPackagesAndDrivesThem()
    {
        using var game = new HeadlessGame();
        // The folder of a path picks its package, so the four scripts lie in four packages. The
        // global log grows through them: Main.lua requires common.Words, which requires
        // logic.Deep, and the text "hello" travels back up.
        var host = ScriptPackages.Start(
            ("Main.lua", """
                log = require("common.Words").hello
                function Main() log = log .. " main" end
                function Update() log = log .. " update" end
                function onRemove() LuaCallCS.saveLocalString("log", log .. " removed") end
                """),
            ("common/Words.lua", "return { hello = require('logic.Deep') }"),
            ("logic/Deep.lua", "return 'hello'"),
            ("Game/GameState/GameStateList.lua", "runs = (runs or 0) + 1 GameStateList = { runs }"));

        host.update();
        host.lateUpdate();
        // The script raises runs each time it is executed, so a second 1 shows that the table is
        // built once and then kept. Lua integers arrive as long, hence 1L.
        Assert.Equal(1L, host.GetGameStateTable()![1]);
        Assert.Equal(1L, host.GetGameStateTable()![1]);
        host.Close();
        // A call after Close has to return without throwing. The text checked below was already
        // stored by onRemove while the host closed.
        host.update();

        Assert.Equal("hello main update removed", Preferences.GetText("log"));
        Assert.Contains(game.Lines, line => line.Message == "Lua function LateUpdate not exists");
    }

    [Fact]
    public void ABrokenCleanUpDoesNotKeepTheHostOpen()
    {
        using var game = new HeadlessGame();
        var host = ScriptPackages.Start(("Main.lua", "function Main() end function onRemove() error('stuck') end function Update() error('broken') end"));

        // An error in Update reaches the caller with script name and line number. The whole script
        // is one line of text, hence 1.
        Assert.Contains("Main.lua:1: broken", Assert.Throws<LuaException>(host.update).Message);
        game.ExpectError("stuck");
        host.Close();

        // Update would throw if it still ran, so null shows that the host closed although onRemove
        // failed.
        Assert.Null(host.CallFunction("Update"));
    }

    /// <summary>
    /// Every case is pasted behind "return", so it must be an expression. That is why the
    /// assignment to AppConst.DebugMode sits inside a function that is called on the spot.
    /// </summary>
    [Theory]
    [InlineData("GameCommon.instance:GetType()")]
    [InlineData("GameCommon.GetType()")]
    [InlineData("Util.GetFileText('/etc/passwd')")]
    [InlineData("Util.GetFileText(stored .. '/preferences.json')")]
    [InlineData("Util.GetFileText(Util.DataPath .. '../../../persistent/preferences.json')")]
    [InlineData("Util.GetFileText(Util.DataPath .. 'link/passwd')")]
    [InlineData("Util.md5file('/etc/passwd')")]
    [InlineData("require('socket.core')")]
    [InlineData("(function() AppConst.DebugMode = true end)()")]
    [InlineData("UrlManager.instance:InitTest('/etc/passwd')")]
    [InlineData("UrlManager.instance:SetRemoteUrl('x')")]
    [InlineData("Device.Current")]
    [InlineData("SceneObject('x'):Get('File')")]
    public void DownloadedScriptsReachNothingElse(string attempt)
    {
        using var game = new HeadlessGame();
        Device.Current.DataFolder = game.Folder + "/program";
        AppConst.DebugMode = false;
        FrameworkCommon.hotUpdate = true;
        // Gives the preferences some content, as two of the cases aim at preferences.json: one
        // through the persistent folder passed in as stored, one by climbing out of Util.DataPath.
        Preferences.Set("secret", "s");
        // The UrlManager cases need a component in the scene, or they could fail merely for want
        // of an instance.
        new SceneObject("Addresses").Add<UrlManager>();
        Directory.CreateDirectory(Util.DataPath);
        // The path of this link begins inside Util.DataPath but leads out of it, so comparing the
        // start of the path text alone would let it through.
        Directory.CreateSymbolicLink(Path.Combine(Util.DataPath, "link"), "/etc");
        var host = ScriptPackages.Start(("Main.lua", $"function Main() end function attack(stored) return {attempt} end"));

        // Start stands outside the lambda, so only an exception from the call itself counts, not
        // one from loading the script.
        Assert.Throws<LuaException>(() => host.CallFunction("attack", Device.Current.PersistentFolder));
        host.Close();
    }

    [Fact]
    public void TheClassesOfTheScriptsAreVisible()
    {
        string[] names =
        [
            "LuaCallCS", "SystemTools", "Util", "AppConst", "GameCommon", "UserData", "UrlManager", "SdkLoginCompleteInfo",
            "QuickSDKComponent", "GoogleMobileAdsManager", "LogCodeUtils", "AnnouncerNoticeData", "ByteBuffer", "DateTimeUtil",
            "UIEventListener", "UIDragBase", "LanguageManager", "TextMulti", "ImageMulti", "BindlerCommon", "AssemblyComponent",
            "GameButton", "ButtonEx", "ClickPass", "UIGradient", "UIGray", "UIGaussianBlurLayer", "PropBindler", "RoleBindler",
            "SoundPlayer", "ChessFixEffect", "EffectsRank", "EffectManager", "Effect", "AnimationCurveBindle", "BezierUtils",
            "Triangle", "LineAnim", "TextAnim", "MagnifyingGlassTool", "Role", "RoleData", "RoleAction", "RoleBaseAiData",
            "RoleBlood", "HurtData", "HurtMsgData", "PlayEffectsData", "DropEquipData", "AttackRoleData", "ClickRoleData",
            "DragMoveEffectData", "UpgradeData", "SwapRoles", "StoreRole", "RushRoleInfoData", "FightUserData", "CopyUserData",
            "CopySceneData", "RoundData", "RoundExpandData", "BidRoundData", "AllRoleLevelUpResult", "LuaValueInfo", "LuaDebugTool",
        ];

        // Types are matched by their simple name, whatever their namespace. Collecting names
        // instead of counting lets a failure list the classes that lack the attribute.
        var hidden = typeof(LuaManager_New).Assembly.GetTypes()
            .Where(type => names.Contains(type.Name) && type.GetCustomAttribute<ScriptVisibleAttribute>() == null)
            .Select(type => type.Name);

        Assert.Empty(hidden);
    }
}
