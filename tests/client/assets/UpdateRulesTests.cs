/*
 * Checks three rules of the update and the wording of its failures: which addresses may be asked,
 * which file names belong to a release, and how many bytes a download may write. The first two are
 * plain calls, the others need a headless game, and the download also a local web server.
 */
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Assets;

/// <summary>What the update takes, from where, and what it says when the disk takes nothing.</summary>
public sealed class UpdateRulesTests
{
    /// <summary>
    /// https is accepted for a public host, http only for this machine or a private network: 172.31
    /// is still inside that range, 172.32 outside. 10.example merely begins like a private address.
    /// </summary>
    [Theory]
    [InlineData("https://updates.example/a", true)]
    [InlineData("http://updates.example/a", false)]
    [InlineData("http://localhost:80/", true)]
    [InlineData("http://127.0.0.1:7001/update", true)]
    [InlineData("http://192.168.1.7/", true)]
    [InlineData("http://172.31.0.1/", true)]
    [InlineData("http://172.32.0.1/", false)]
    [InlineData("http://10.example/", false)]
    [InlineData("http://[fd00::1]/", true)]
    [InlineData("http://[2001:db8::1]/", false)]
    [InlineData("file:///etc/passwd", false)]
    public void OnlyNeighboursAreAskedWithoutACipher(string address, bool isSafe) => Assert.Equal(isSafe, UpdateAddress.isSafe(address));

    [Theory]
    [InlineData("/ab/models/a.ab", true)]
    [InlineData("/orveline/lua/lua.vesdat", true)]
    [InlineData("/accounts.db", false)]
    [InlineData("/ab/../accounts.db", false)]
    [InlineData("/ab", false)]
    [InlineData("/abc/d", false)]
    [InlineData("/../ab/a", false)]
    public void NothingOfThePlayersIsPartOfARelease(string name, bool isPart) => Assert.Equal(isPart, ReleaseFiles.tryResolve("/game", name, out _));

    /// <summary>
    /// The file has 10 bytes and the buffer 4, so it can't arrive in one read. NoDigest leaves the
    /// length to decide, and after a refusal no file stands under the final name.
    /// </summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(9, false)]
    public void NoMoreIsWrittenThanWasAnnounced(uint announced, bool isThere)
    {
        using var game = new HeadlessGame();
        AtomicFile.Write(game.Folder + "/server/ab/file", Encoding.ASCII.GetBytes("0123456789"));
        using var server = new FileServer(game.Folder + "/server");
        var file = new UpdateFileInfo("/ab/file", HttpDownLoader.NoDigest, announced);

        Assert.Equal(isThere, new HttpDownLoader(server.Address + file.fileName, game.Folder + "/client", file).startDownLoad(new byte[4]));
        Assert.Equal(isThere, File.Exists(game.Folder + "/client/ab/file"));
    }

    [Theory]
    [InlineData(28, "The disk is full")]
    [InlineData(30, "can't write to its folder")]
    [InlineData(104, "because of the network")]
    public void TheQuestionNamesWhatWentWrong(int error, string words)
    {
        // The exception's message is empty, so the words can come only from its code.
        using var game = new HeadlessGame();
        Preferences.Set("LanguageType", "4");
        AssetsUpdateLanguage.instance.init();
        FrameworkCommon.messagePanel = ClientGame.BuildMessageBox(new SceneObject("Canvas", isRect: true));
        MessagePanel.instance.init();

        UpdateQuestions.downLoadFailed(new IOException("", error), () => { });
        Assert.Contains(words, FrameworkCommon.messagePanel.Child("content")!.Get<TextMulti>()!.Content);
    }
}
