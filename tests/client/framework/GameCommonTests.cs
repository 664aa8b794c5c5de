/*
 * Checks how GameCommon reads the packaged configuration and the local version file. The
 * configuration is read when GameCommon.instance is first used, so each test writes its files
 * before that. A broken configuration stops the start with an exception that names the culprit,
 * whereas a bad version or version file is logged and leaves the old values in place.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class GameCommonTests
{
    /// <summary>
    /// Holds the special cases of the format: a comment, an empty line, an empty value, a space
    /// before a value and a value with a second equals sign, which belongs to the value.
    /// </summary>
    private const string Config = """
        # comment
        version=1.2.3.4.5.6.7
        url=http://a/?b=c
        localUrl=
        appName=Orveline

        installAppName=orveline
        openGMTool= true
        remoteAssetBundleUrl=2
        remoteResUrl=r
        announcerUrl=a
        platform=desktop
        """;

    [Fact]
    public void ReadsThePackagedConfiguration()
    {
        using var game = new HeadlessGame();
        Package(Config);

        Assert.True(GameCommon.instance.IsRelease());
        Assert.Equal("http://a/?b=c", GameCommon.url);
        Assert.Equal("", GameCommon.localUrl);
        Assert.True(GameCommon.openGMTool);
        Assert.Equal("1.2.3.4.5.6.7", GameCommon.totalVersion);
        // The first three parts of 1.2.3.4.5.6.7 are joined to 123, and the last three become the
        // apk, lua and resource versions. The fourth shows up only in totalVersion.
        Assert.Equal((123, 5, 6, 7), (GameCommon.gameVersion, GameCommon.apkVersion, GameCommon.luaVersion, GameCommon.resVersion));
    }

    /// <summary>
    /// The cases are a missing key, a line without an equals sign, which the error quotes whole,
    /// and line ends without \r, after which the url is no longer found.
    /// </summary>
    [Theory]
    [InlineData("url=", "uri=", "\"url\"")]
    [InlineData("platform=", "platform", "platformdesktop")]
    [InlineData("\r\n", "\n", "\"url\"")] // as an editor may save it
    public void DoesNotStartWithABrokenConfiguration(string part, string brokenPart, string named)
    {
        using var game = new HeadlessGame();
        Package(Config, part, brokenPart);

        var error = Assert.ThrowsAny<Exception>(() => GameCommon.instance);
        Assert.Contains(named, error.Message);
    }

    [Fact]
    public void AShortVersionChangesNothing()
    {
        using var game = new HeadlessGame();
        game.ExpectError("版本号写入错误");
        GameCommon.parseVersion("1.2.3");
        Assert.Equal((0, ""), (GameCommon.gameVersion, GameCommon.totalVersion));
    }

    /// <summary>
    /// The version and the package name are taken over separately: a malformed apk name is reported
    /// but the version 9 still counts. Without an apk entry, or with broken JSON, neither changes.
    /// </summary>
    [Theory]
    [InlineData("""{ "version": "9", "apk": "x_12_y" }""", "9", "12")]
    [InlineData("""{ "version": "9", "apk": "x_12_rel_9" }""", "9", "12_r")]
    [InlineData("""{ "version": "9", "apk": "x" }""", "9", "old", "x_12_y expected")]
    [InlineData("""{ "version": "9", "apk": "x_12__9" }""", "9", "old", "x_12_y expected")]
    [InlineData("""{ "version": "9" }""", "old", "old", "version.txt")]
    [InlineData("""{ "version": """, "old", "old", "version.txt")]
    [InlineData(null, "old", "old", "本地没有版本文件")]
    public void LocalVersion(string? file, string version, string package, string? error = null)
    {
        using var game = new HeadlessGame();
        if (error != null) game.ExpectError(error);
        Package(Config);
        // Both start as "old", so a value that was not taken over can be told from one that was.
        GameCommon.localVersion = GameCommon.remoteVersion = "old";
        FrameworkCommon.targetPath = game.Folder;
        if (file != null) File.WriteAllText(Path.Combine(game.Folder, "version.txt"), file);

        GameCommon.instance.getLocalVersion();

        Assert.Equal((version, package), (GameCommon.localVersion, GameCommon.remoteVersion));
    }

    private static void Package(string config, string part = "", string replacement = "")
    {
        // Line ends are made uniform first, so the result doesn't depend on how this source file
        // was saved. The replacement must come afterwards, or the case that breaks the line ends
        // would be repaired again.
        config = config.ReplaceLineEndings("\r\n");
        if (part != "") config = config.Replace(part, replacement);
        Directory.CreateDirectory(Device.Current.PackagedFolder);
        File.WriteAllText(Path.Combine(Device.Current.PackagedFolder, "config"), config);
    }
}
