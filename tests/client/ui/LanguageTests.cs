/*
 * Runs the client on a small language table and checks that labels, pictures and the language list
 * follow the "ChangeLanguage" event and survive a restart. Start builds the game and sets English,
 * and Choose sends the event. The current language is a static field of LanguageManager, so a test
 * that skipped Start would begin with whatever the one before it left.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.Tests.UI;

public class LanguageTests
{
    /// <summary>
    /// A language's number is its row in LanguageMenuConf counted from 1: 2 is tw and 5 is fy. The
    /// inactive hk row still takes number 3. The row "broken" lacks all but CN, which causes the
    /// error that Start expects.
    /// </summary>
    private const string Tables = """
        tables.LanguageMenuConf = {
            { icon = "", describe = "简体中文", prefix = "cn", isActive = 1 }, { icon = "", describe = "繁體中文", prefix = "tw", isActive = 1 },
            { icon = "", describe = "", prefix = "hk", isActive = 0 }, { icon = "", describe = "English", prefix = "en", isActive = 1 },
            { icon = "", describe = "Frysk", prefix = "fy", isActive = 1 },
        }
        tables.LanguageConf = {
            start = { CN = "开始", TW = "開始", HK = "開始", EN = "Start &lt;b&gt; &amp;lt;", FY = "Begjinne" },
            broken = { CN = "坏" },
        }
        tables.ResPath = {}
        for _, name in ipairs { "cn_title", "tw_title", "en_title" } do tables.ResPath[name] = { url = "words/" .. name .. ".pixel" } end
        """;

    /// <summary>
    /// One package for each picture, under the same path as its url in ResPath.
    /// </summary>
    private static readonly TestPackage[] Pictures =
        [.. new[] { "cn", "tw", "en" }.Select(prefix => new TestPackage($"words/{prefix}_title.pixel", [], ($"words/{prefix}_title.pixel", "")))];

    /// <summary>
    /// Registers the file kind once, before the first test. A .pixel file becomes a single pixel
    /// named after its path, so tests can tell pictures apart by Sprite.Name.
    /// </summary>
    static LanguageTests() => Engine.Assets.AddKind(".pixel", file => Pixel(file.Path), Pixel);

    [Fact]
    public void LabelsFollowTheLanguage()
    {
        using var game = Start();
        var byTemplate = new SceneObject("a", game.Panels, isRect: true).Add(new TextMulti { sId = "start" });
        var byScript = new SceneObject("b", game.Panels, isRect: true).Add<TextMulti>();
        // This label has no sId, so a change of language must leave its text alone.
        var own = new SceneObject("c", game.Panels, isRect: true).Add(new TextMulti { Content = "Maren" });
        game.Play();
        byScript.setTextBy("start");
        // Entities are resolved once only: &lt; becomes <, but &amp;lt; stops at &lt;.
        Assert.Equal("Start <b> &lt;", byTemplate.Content);

        Choose(2L);
        Assert.Equal(("開始", "開始", "Maren"), (byTemplate.Content, byScript.Content, own.Content));

        Choose("5");
        Assert.Equal("Begjinne", byTemplate.Content);

        game.ExpectError("ChangeLanguage: there is no language \"6\"");
        game.ExpectError("ChangeLanguage: there is no language \"Latin\"");
        // Neither the number past the last row nor the word may change the language, so 5 still
        // stands afterwards.
        Choose(6L);
        Choose("Latin");
        Assert.Equal(5, LanguageManager._language);

        byScript.setTextBy("nothing");
        Assert.Equal("getStringBy Error,No Exist ID!", byScript.Content);
    }

    [Fact]
    public void ImagesThatShareAPictureWaitForItTogether()
    {
        using var game = Start();
        Image[] images = [AddImage(), AddImage()];
        game.PlayUntil(() => images[0].Sprite!.Name.Contains("en_title"));
        // No frame is played in between: once the first image has the picture, the second must
        // have it as well.
        Assert.Contains("en_title", images[1].Sprite!.Name);

        Choose(2L);
        game.PlayUntil(() => images.All(image => image.Sprite!.Name.Contains("tw_title")));

        // Both images start with the cn picture, so en_title or tw_title in the name proves that
        // it was replaced.
        Image AddImage() => new SceneObject("image", game.Panels, isRect: true).Add(new ImageMulti { Sprite = Pixel("words/cn_title.pixel") });
    }

    [Fact]
    public void ARestartKeepsTheLanguageAndLoadsThePicturesAgain()
    {
        using var game = Start();
        Choose(1L);
        // Restarted twice, because a list that is filled again without being emptied would show
        // its prefixes repeatedly below.
        for (var i = 0; i < 2; i++)
        {
            var host = GameCommon.instance.luaMgr;
            GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
            // The restart is over when there is a Lua manager and it isn't the old one; null in
            // the meantime doesn't count.
            game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host);
        }

        Assert.Equal(["cn", "tw", "hk", "en", "fy"], LanguageManager._languageType);
        Assert.Equal("开始", LanguageManager.getStringBy("start"));
        var isLoaded = false;
        // False means that the picture isn't there yet and the callback will come later. Once it
        // is loaded the answer is true and the callback isn't called.
        Assert.False(LanguageManager.CheckAtals("en_title", _ => isLoaded = true));
        game.PlayUntil(() => isLoaded);
        Assert.True(LanguageManager.CheckAtals("en_title", _ => Assert.Fail("asked again")));
        Assert.NotNull(LanguageManager.GetSpriteBy("tw_title"));
    }

    private static ClientGame Start()
    {
        var game = new ClientGame(Tables, Pictures);
        game.ExpectError("LanguageConf, row broken: TW: missing");
        LanguageManager._language = (int)LanguageType.ENGLISH;
        return game;
    }

    /// <summary>
    /// The payload is an object because a language may arrive as a long or as text: both 2L and "5"
    /// are accepted.
    /// </summary>
    private static void Choose(object language) => Facade.instance.dispatchEventWith("ChangeLanguage", language);

    private static Sprite Pixel(string path) => Sprite.Whole(new Texture(path, 1, 1, new byte[4]));
}
