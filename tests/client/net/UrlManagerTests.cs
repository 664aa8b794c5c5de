/*
 * Checks where the client gets its service addresses: from the enciphered config.txt in the
 * package, or from a copy that an update has stored over it. Start builds a new UrlManager each
 * time, so whatever a second start knows has come from files and not from memory. WritePackaged
 * has to run before Start where packaged addresses are expected.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Net;

public class UrlManagerTests
{
    /// <summary>
    /// The values are deliberately uneven: a number written as text, a null, and some addresses
    /// that are missing altogether. All of these must be readable.
    /// </summary>
    private const string Packaged = """
        { "addresstype": "developer", "postLevel": "2", "remoteurl": "https://packaged/", "lgurl": "", "annurl": "",
          "logurl": "", "pointurl": null, "applelgurl": "http://apple/" }
        """;

    [Fact]
    public void AnUpdateReplacesThePackagedAddresses()
    {
        using var game = new HeadlessGame();
        WritePackaged();
        var addresses = Start(game);
        // The text "2" is read as the number 2, the null address as an empty string, and
        // "developer" means that this is no release.
        Assert.Equal(("https://packaged/", "http://apple/", "", 2, false), Read(addresses));

        // The update differs in four ways: another remote address, no applelgurl, a level that is
        // no number, and an empty addresstype. They give the new address, an empty string, 0 and a
        // release.
        addresses.SetRemoteUrl(Encipher(Packaged.Replace("packaged", "updated").Replace(", \"applelgurl\": \"http://apple/\"", "")
            .Replace("\"2\"", "\"x\"").Replace("developer", "")));

        // At once, and at the next start. What the update doesn't have is gone.
        Assert.Equal(("https://updated/", "", "", 0, true), Read(addresses));
        Assert.Equal(("https://updated/", "", "", 0, true), Read(Start(game)));
    }

    /// <summary>
    /// The first is no JSON and the second lacks every field. The last two are complete enough, but
    /// their remote address is a file or plain http instead of https.
    /// </summary>
    [Theory]
    [InlineData("rubbish")]
    [InlineData("{ }")]
    [InlineData("""{ "addresstype": "", "postLevel": "", "remoteurl": "file:///etc", "lgurl": "", "annurl": "", "logurl": "", "pointurl": "" }""")]
    [InlineData("""{ "addresstype": "", "postLevel": "", "remoteurl": "http://updated/", "lgurl": "", "annurl": "", "logurl": "", "pointurl": "" }""")]
    public void AnUpdateThatTheClientCouldNotLiveWithIsRefused(string json)
    {
        using var game = new HeadlessGame();
        game.ExpectError("addresses of the update server");
        WritePackaged();
        var addresses = Start(game);

        addresses.SetRemoteUrl(Encipher(json));

        Assert.Equal("https://packaged/", addresses.RemoteUrl);
        // A second start shows that the refused update wasn't stored either.
        Assert.Equal("https://packaged/", Start(game).RemoteUrl);
    }

    [Fact]
    public void ABrokenStoredCopyDoesNotLockTheClientOut()
    {
        using var game = new HeadlessGame();
        game.ExpectError("Reading the packaged one");
        WritePackaged();
        // Twenty zero bytes don't decipher to a usable configuration, so reading must fall back to
        // the package, with a logged error, instead of failing the start.
        AtomicFile.Write(UrlData.StoredFile, new byte[20]);

        Assert.Equal("https://packaged/", Start(game).RemoteUrl);
    }

    [Fact]
    public void WithoutAnyAddressesEachQuestionIsLogged()
    {
        using var game = new HeadlessGame();
        game.ExpectError("读取不到config.txt数据LoginUrl");

        // Neither a package nor Init comes before this, so the property has nothing to read. It
        // answers with an empty string, and the logged error ends with the property's name.
        Assert.Equal("", new SceneObject("Addresses").Add<UrlManager>().LoginUrl);
    }

    private static (string, string, string, int, bool) Read(UrlManager addresses) =>
        (addresses.RemoteUrl, addresses.AppleLgUrl, addresses.CheckPointUrl, addresses.PostLevel, addresses.IsRelease);

    private static UrlManager Start(HeadlessGame game)
    {
        var addresses = new SceneObject("Addresses").Add<UrlManager>();
        addresses.Init();
        // Init needs some frames before the addresses can be asked for.
        game.Play(frames: 5);
        return addresses;
    }

    private static void WritePackaged() => AtomicFile.Write(Path.Combine(Device.Current.PackagedFolder, "config.txt"), Encipher(Packaged));

    private static byte[] Encipher(string json) => StringTools.TextEncrypt(json, UrlData.Key);
}
