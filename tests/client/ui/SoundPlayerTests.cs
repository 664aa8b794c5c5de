/*
 * Checks when SoundPlayer and SoundDelay ask for a sound, without playing any. The tests listen to
 * PLAY_SOUND on the shared Facade and collect or count the ids that are sent. Config and listener
 * come before the component is added, because adding it to an active node can already send a
 * sound.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class SoundPlayerTests
{
    /// <summary>
    /// AWAKE sounds once, when the player is added. ENABLE sounds then and again when the node is
    /// switched back on, which makes two. CLICK stays silent, as nothing clicks.
    /// </summary>
    [Theory]
    [InlineData(SoundPlayAction.AWAKE, 1)]
    [InlineData(SoundPlayAction.ENABLE, 2)]
    [InlineData(SoundPlayAction.CLICK, 0)]
    public void PlaysWhenItsNodeAppears(SoundPlayAction action, int expected)
    {
        using var game = new HeadlessGame();
        ClientGame.WriteConfig();
        var played = new List<uint>();
        Facade.instance.listen(SoundEvent.PLAY_SOUND, played.Add);

        var node = new SceneObject("panel");
        node.Add(new SoundPlayer { ids = [3], soundPlayAction = action, closeSoundId = 9 });
        node.SetActive(false);
        node.SetActive(true);

        Assert.Equal(expected, played.Count(id => id == 3));
        // The closing sound belongs to the one SetActive(false) and comes whatever the action is.
        Assert.Single(played, 9u);
    }

    /// <summary>
    /// In the first three rows the given type is the wrong one, so the right answer can only come
    /// from the neighbours. The third row has both kinds beside it, and there the AnimatorPlayer
    /// decides.
    /// </summary>
    [Theory]
    [InlineData(ESoundPlayerType.ANI, ESoundPlayerType.EFF_UI, typeof(EffectBindler))]
    [InlineData(ESoundPlayerType.ANI, ESoundPlayerType.EFF_UI, typeof(HallPanelBindle))]
    [InlineData(ESoundPlayerType.EFF_UI, ESoundPlayerType.ANI, typeof(AnimatorPlayer), typeof(HallPanelBindle))]
    [InlineData(ESoundPlayerType.EFF_UI, ESoundPlayerType.EFF_UI)] // nothing tells: it stays as the template has it
    public void ItKnowsWhatItSitsOn(ESoundPlayerType given, ESoundPlayerType expected, params Type[] beside)
    {
        using var game = new HeadlessGame();
        var node = new SceneObject("node");
        // The neighbours must be there first: the type is read as soon as the player has been
        // added.
        foreach (var type in beside) node.Add(type);

        Assert.Equal(expected, node.Add(new SoundPlayer { soundType = given }).soundType);
    }

    /// <summary>
    /// The error is reported for both actions, but it costs only AWAKE its sound; ENABLE still
    /// plays once.
    /// </summary>
    [Theory]
    [InlineData(SoundPlayAction.AWAKE, 0)]
    [InlineData(SoundPlayAction.ENABLE, 1)]
    public void AModelThatIsAnEffectTooIsAnError(SoundPlayAction action, int expected)
    {
        using var game = new HeadlessGame();
        // Announced beforehand, since the error comes while the player is being added.
        game.ExpectError("错误！！！ 该物体又是棋子又是特效");
        ClientGame.WriteConfig();
        var played = 0;
        Facade.instance.listen(SoundEvent.PLAY_SOUND, _ => played++);
        var node = new SceneObject("both");
        node.Add<AnimatorPlayer>();
        node.Add<EffectBindler>();

        node.Add(new SoundPlayer { ids = [3], soundPlayAction = action });

        Assert.Equal(expected, played);
    }

    [Fact]
    public void ADelayBeginsAnewWhenAskedAgain()
    {
        using var game = new HeadlessGame();
        ClientGame.WriteConfig();
        var played = 0;
        Facade.instance.listen(SoundEvent.PLAY_SOUND, _ => played++);
        var player = new SceneObject("panel").Add(new SoundPlayer { ids = [3], soundPlayAction = SoundPlayAction.NONE, delayTime = 500 });

        player.onSoundPlay();
        game.Play(3, 0.1f);
        player.onSoundPlay();
        game.Play(4, 0.1f);
        // Now 0.7 s have passed since the first request but only 0.4 s since the second. With a
        // delay of 500 ms, silence shows that the second request started the wait again.
        Assert.Equal(0, played);
        game.Play(10, 0.1f);

        // After another second the sound has come once, not once for each request.
        Assert.Equal(1, played);
    }

    [Fact]
    public void AListOfSoundsPlaysInItsTime()
    {
        using var game = new HeadlessGame();
        ClientGame.WriteConfig();
        var played = new List<uint>();
        Facade.instance.listen(SoundEvent.PLAY_SOUND, played.Add);
        new SceneObject("panel").Add(new SoundDelay
        {
            audios = [new() { audioId = 1, delay = 0.5f }, new() { audioId = 2, delay = 0.25f }, new() { audioId = 3, delay = 0.5f }],
        });

        game.Play(20, 0.125f);

        // Each delay counts from the start and not from the sound before: 2 comes at 0.25 s, then
        // 1 and 3 at 0.5 s in the order of the list. Delays added up would give 1, 2, 3.
        Assert.Equal([2u, 1u, 3u], played);
    }
}
