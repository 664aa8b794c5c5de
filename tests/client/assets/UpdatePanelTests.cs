/*
 * Checks what a player sees during an update: language and logo, the film behind the progress bar,
 * and the estimate of the time left. Each test builds a small scene from a template or by hand,
 * sets the device's language before the texts are read, and plays frames of one second where time
 * matters, so that the expected values can be worked out by hand.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.Assets;

public sealed class UpdatePanelTests
{
    /// <summary>
    /// A stored choice outranks the device: 1 gives simplified Chinese on an English device. With
    /// nothing stored the device decides, and a language without texts of its own, such as fr-FR,
    /// gets English. A stored 3 leaves this text null and shows the simplified logo.
    /// </summary>
    [Theory]
    [InlineData("", "zh-Hant-TW", "正在加載", "tw")]
    [InlineData("", "fr-FR", "Loading", "en")]
    [InlineData("1", "en-GB", "正在加载", "cn")]
    [InlineData("3", "en-GB", null, "cn")]
    public void TextsAndLogoFollowTheLanguage(string stored, string device, string? loading, string logo)
    {
        using var game = new HeadlessGame();
        Device.Current.Language = device;
        Preferences.Set("LanguageType", stored);
        var sprites = new[] { "cn", "tw", "en" }.ToDictionary(name => name, name => Sprite.Whole(Texture.Placeholder(name)));

        AssetsUpdateLanguage.instance.init();
        var image = new SceneObject("logo", isRect: true).Add<Image>();
        image.Object.Add(new HotUpdateLanguageCtrl { logo = image, simpCN = sprites["cn"], tradCN = sprites["tw"], spEN = sprites["en"] });

        Assert.Equal(loading, AssetsUpdateLanguage.regeng5);
        Assert.Equal(logo, image.Sprite!.Name);
    }

    /// <summary>
    /// The clip has one picture at one picture a second, so three frames of a second outlast it:
    /// the still picture returns and the film's alpha drops to 0. Hiding works through the alpha of
    /// the parent's CanvasGroup, while the panel itself stays active.
    /// </summary>
    [Fact]
    public void TheFilmHidesThePictureWhileItPlays()
    {
        using var game = new HeadlessGame();
        Device.Current.Language = "en-GB";
        AssetsUpdateLanguage.instance.init();
        var node = Template.Parse("full.json", """
            { "at": "center", "CanvasGroup": {}, "children": [{ "name": "panel", "children": [
              { "name": "imgBg" }, { "name": "mvBg", "active": false, "VideoPlayer": {}, "AudioSource": {}, "RawImage": {} },
              { "name": "HighLayerEmpty", "children": [
                { "name": "Slider", "Slider": {} }, { "name": "progressText", "Text": {} }, { "name": "tipText", "Text": {} },
                { "name": "rightDownText", "Text": {} }, { "name": "curStepText", "Text": {} }, { "name": "downSpeedText", "Text": {} },
                { "name": "downSumText", "Text": {} }, { "name": "sizeText", "Text": {} } ] }] }] }
            """).Create().Child("panel")!;
        var film = node.Child("mvBg")!;
        film.Get<VideoPlayer>()!.Clip = new VideoClip("film", framesPerSecond: 1, [File.ReadAllBytes(PictureOf(game))]);
        var panel = node.Add<LoaderFullPanel>();

        panel.show();
        panel.playMv();
        Assert.Equal((false, true), (node.Child("imgBg")!.IsActive, film.Get<RawImage>()!.Picture != null));
        Assert.StartsWith("Say no", node.Child("HighLayerEmpty/tipText")!.Get<Text>()!.Content);

        game.Play(frames: 3, secondsEach: 1);
        Assert.Equal((true, 0f), (node.Child("imgBg")!.IsActive, film.Get<RawImage>()!.Colour.A));
        panel.hiden();
        game.Play(frames: 2, secondsEach: 1);
        Assert.Equal((true, 0f), (node.IsActive, node.Parent!.Get<CanvasGroup>()!.Alpha));
    }

    /// <summary>
    /// Half the bar in 10 seconds leaves another 10. The 10 seconds behind the open question don't
    /// count, so one more second makes 11 gone and 11 left; had they counted, it would be 21.
    /// </summary>
    [Fact]
    public void TheTimeLeftStandsStillBehindAQuestion()
    {
        using var game = new HeadlessGame();
        Device.Current.Language = "en-GB";
        var question = FrameworkCommon.messagePanel = new SceneObject("question");
        question.SetActive(false);
        var node = Template.Parse("time.json", """
            { "children": [{ "name": "bar", "Slider": {} }, { "name": "time", "at": "center", "Text": {}, "TimeLeft": { "bar": "../bar", "sId": "update_time" } }] }
            """).Create();
        node.Child("bar")!.Get<Slider>()!.Value = 0.5f;

        game.Play(frames: 10, secondsEach: 1);
        question.SetActive(true);
        game.Play(frames: 10, secondsEach: 1);
        Assert.StartsWith("About 10 seconds", node.Child("time")!.Get<Text>()!.Content);
        question.SetActive(false);
        game.Play(frames: 1, secondsEach: 1);
        Assert.StartsWith("About 11 seconds", node.Child("time")!.Get<Text>()!.Content);
    }

    // One white pixel.
    private static string PictureOf(HeadlessGame game)
    {
        var file = Path.Combine(game.Folder, "1.png");
        File.WriteAllBytes(file, Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mP8/x8AAwMCAO+ip1sAAAAASUVORK5CYII="));
        return file;
    }
}
