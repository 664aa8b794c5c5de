/*
 * Checks when the client shows the notice of the announcement service. The constructor shares a
 * folder as "news", puts notice 12 into it and replaces the AnnouncerProxy with one whose clock
 * stands still. A test then writes version.txt, which says which notice is current and when, and
 * dispatches the two events: one for the notice that comes by itself, one for the player asking.
 * The script collects what is shown, in order.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Server;

namespace Orveline.Client.Tests.Net;

public sealed class AnnouncerTests : IDisposable
{
    private const long Now = 1_700_000_000;

    /// <summary>
    /// Marks the notices that came by themselves, so that one string tells both how many were shown
    /// and why.
    /// </summary>
    private readonly ClientGame _game = new("""
        shown = {}
        function showAnnouncer(notice) shown[#shown + 1] = notice.string_notice .. (notice.isAuto and " by itself" or "") end
        function all() return table.concat(shown, ", ") end
        """);

    private readonly WebServices _services = WebServices.Start();

    public AnnouncerTests()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Device.Current.DataFolder, "news")).FullName;
        _services.Share("news", folder);
        // The file is named after the version, so version 12 in version.txt leads here.
        File.WriteAllText(Path.Combine(folder, "12.json"), "the notice");
        AppConst.WebAddress = _services.Address;
        Addresses.Use(annurl: "/news/version.txt");

        // The proxy that came with the game would answer the same events by the real clock, so it
        // has to go first.
        GameFacade.instance.removeProxy(AnnouncerProxy.NAME);
        new AnnouncerProxy(new StoppedClock()).onRegister();
    }

    public void Dispose()
    {
        _game.Dispose();
        _services.Dispose();
    }

    /// <summary>
    /// Both ends are exclusive: with the clock at 1700000000, a begin or an end at just that second
    /// keeps the notice from coming by itself. So does an isShow that is 0 or missing, or a time
    /// that is no number. Asking shows it all the same, unless the version is missing. The version
    /// may be a number or text.
    /// </summary>
    [Theory]
    [InlineData("""{ "version": 12, "begin_at": 1699999999, "end_at": 1700000001, "isShow": 1 }""", "the notice by itself, the notice")]
    [InlineData("""{ "version": "12", "begin_at": 1700000000, "end_at": 1700000001, "isShow": 1 }""", "the notice")]
    [InlineData("""{ "version": "12", "begin_at": 1699999999, "end_at": 1700000000, "isShow": 1 }""", "the notice")]
    [InlineData("""{ "version": "12", "begin_at": 1699999999, "end_at": 1700000001, "isShow": 0 }""", "the notice")]
    [InlineData("""{ "version": "12", "begin_at": 1699999999, "end_at": 1700000001 }""", "the notice")]
    [InlineData("""{ "version": "12", "begin_at": "soon", "end_at": 1700000001, "isShow": 1 }""", "the notice")]
    [InlineData("""{ "begin_at": 1699999999, "end_at": 1700000001, "isShow": 1 }""", "")]
    public void ANoticeComesByItselfOnlyInItsTime(string version, string shown)
    {
        File.WriteAllText(Path.Combine(Device.Current.DataFolder, "news/version.txt"), version);

        GameFacade.instance.dispatch(AnnouncerEvent.AUTO_GET_ANNOUNCER);
        GameFacade.instance.dispatch(AnnouncerEvent.GET_ANNOUNCER);

        Assert.Equal(shown, ClientGame.Ask("all"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>busy</html>")]
    [InlineData("[1]")]
    public void NonsenseIsNoNotice(string? answer)
    {
        _game.ExpectError("公告获取失败");
        // For null no version.txt is written, so the request itself fails and logs one more error
        // than an answer that can't be understood.
        if (answer == null) _game.ExpectError("获取不到后台数据");
        else File.WriteAllText(Path.Combine(Device.Current.DataFolder, "news/version.txt"), answer);

        GameFacade.instance.dispatch(AnnouncerEvent.AUTO_GET_ANNOUNCER);
        GameFacade.instance.dispatch(AnnouncerEvent.GET_ANNOUNCER);

        Assert.Equal("", ClientGame.Ask("all"));
    }

    /// <summary>
    /// Holds the time at Now, so that the cases can lie exactly one second beside it.
    /// </summary>
    private sealed class StoppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
