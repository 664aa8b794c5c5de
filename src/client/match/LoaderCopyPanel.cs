/*
 * Reports loading progress, plays the way into a fight and asks the server to take a returning
 * player back. Events heard while the panel is enabled drive it: PLAYER_PREPARE_ENTER_COPY leads
 * through playKuangAction to playPlaces, whose timers hide the places and start the film, and
 * PLAY_ENTER_COPY_ACTION ends this through enterFight. After a relogin, Reconnect sets
 * isReconnect, which silences the progress reports and makes onFrame ask until onReply gets an
 * answer. Both ways into the fight finish in hiden, which takes back pending timers and closes the
 * panel.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// The screen between "match found" and the first round: the players' places, tips, and a short film when all have loaded.
/// It tells the server how far this player is, and leads a player back who lost the connection meanwhile. The scripts open
/// it, and fill the places.
/// </summary>
[ScriptVisible]
public sealed class LoaderCopyPanel : LoaderBase
{
    private const string VanishEffect = "UI_kapaixiaoshi";
    private const string VanishClip = "xiaoshi";
    private const string Film = "ruchang_donghua";
    private const string ShortFilm = "jisu_ruchang_donghua";
    private const int Places = 8;

    private const float TipSeconds = 5;
    private const float BetweenEffects = 0.05f;
    private const float FilmDelay = 1;
    private const float PlacesHidden = 1.4f;
    private const float EffectsHidden = 3.4f;
    private const float FilmFade = 0.5f;
    private const float FilmHidden = 6;
    private const float FilmGrown = 1.2f;
    private const int SecondsBetweenRequests = 3;

    private const int NotYet = -1;
    private const int NoMatch = 160;

    private static readonly Vector3 _effectPlace = new(0, -80, 0);

    private readonly Listeners _listeners = new();
    /// <summary>
    /// Indexed by turn in the vanishing, not by place. hideKuangAction just switches the effects
    /// off, so a later run can reuse them.
    /// </summary>
    private readonly SceneObject?[] _vanishEffects = new SceneObject?[Places];
    private LoaderCopyPanelBindle _widgets = null!;
    private (string Id, int First, int Count) _tips;
    private int _tip;
    private int _playerCount;
    private bool _isPlayingEnterCopyAction;

    // On the way back: a reply has come; the server has let the player in.
    private bool _isSend;
    /// <summary>
    /// Holds from the server's yes until hiden() at the end of the same reply, so that a
    /// PLAYER_PREPARE_ENTER_COPY raised in between doesn't start the film.
    /// </summary>
    private bool _isTickOut;
    /// <summary>
    /// Begins one interval in the past, so the first request needn't wait: at time 0, 0 - (-3)
    /// isn't below 3.
    /// </summary>
    private double _sendTime = -SecondsBetweenRequests;

    /// <summary>
    /// Looked up at each use, because a restart replaces the proxies and a kept one would be stale.
    /// </summary>
    private static CopyProxy copyProxy => Facade.instance.retrieve<CopyProxy>();

    public void show()
    {
        loadActionResource(null);
        Object.SetActive(true);
        _isSend = false;
    }

    public void hiden()
    {
        Object.SetActive(false);
        clearCounts();
        _isTickOut = false;
        // Steps of a film cut short would otherwise fire on the hidden panel or in the next run.
        // onHideMovingVideo stays scheduled, so the picture still turns transparent.
        foreach (var step in new CallBack[] { hideKuangAction, hidePlayerInfo, onStartShowVideo }) Timmer.instance.removeDelayCallBack(step);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _widgets = Object.Get<LoaderCopyPanelBindle>() ?? throw new InvalidOperationException($"{Object.Path}: a LoaderCopyPanelBindle expected");
        _widgets.movingVideo.FrameShown += () => _widgets.movingEffect.Picture = _widgets.movingVideo.Texture;
        setFilmAlpha(0);

        // Chosen once, at creation. Type 20012, for example, shows the texts grandPrixTips1 to
        // grandPrixTips5.
        _tips = GameCommon.instance.myUserData.matchType switch
        {
            10004 or 20011 or 20012 or 20013 => ("grandPrixTips", 5, 5),
            10005 or 10006 or 20001 or 20002 or 20003 => ("quickModeTips", 4, 4),
            _ => ("helpdec", 9, 10),
        };
        // The upper bound is exclusive: helpdec opens with one of 1 to 9, and 10 comes up by
        // rotation.
        _tip = Chance.Range(1, _tips.First + 1);
        showTip();
        Timmer.instance.addDelayCallBack(TipSeconds, -1, changeTips, null);
    }

    protected override void OnEnabled()
    {
        _listeners.add(CoreEventType.ENERT_FRAME, update);
        _listeners.add(CoreEventType.ENERT_FRAME, onFrame);
        _listeners.add(LoadEventType.UPDATE_LOADING_PROGRESS, onUpdateLoadingProgress);
        _listeners.add(FightEventType.PLAY_ENTER_COPY_ACTION, enterFight);
        _listeners.add(FightEventType.PLAYER_PREPARE_ENTER_COPY, onPlayEnterCopyAction);
        // Before the match itself hears of it.
        _listeners.intercept(LoginEventType.RELOGIN_SUCCESSED, Reconnect, priority: 2);
    }

    protected override void OnDisabled() => _listeners.clear();

    protected override void OnDestroyed()
    {
        foreach (var step in new CallBack[] { changeTips, hideKuangAction, hidePlayerInfo, onStartShowVideo, onHideMovingVideo })
            Timmer.instance.removeDelayCallBack(step);
    }

    protected override void showProgress()
    {
        if (!GameCommon.instance.isReconnect) report((uint)percentOf(progress));
    }

    // ---- Loading ----

    private void onUpdateLoadingProgress(uint percent)
    {
        if (!GameCommon.instance.isReconnect) report(percent);
    }

    private static void report(uint percent) => Facade.instance.dispatch(FightEventType.UPDATE_SERVER_LOADING_PROGRESS, percent);

    private void changeTips(object? data)
    {
        // Counts from 1 and wraps: with 5 tips, 4 gives 5 and 5 gives 1.
        _tip = _tip % _tips.Count + 1;
        showTip();
    }

    private void showTip() => _widgets.tips.Content = LanguageManager.getStringBy(_tips.Id + _tip);

    // ---- All are there: the places vanish, and the film begins ----

    private void onPlayEnterCopyAction()
    {
        if (!_isPlayingEnterCopyAction && !_isTickOut) playKuangAction();
    }

    /// <summary>
    /// The film doesn't lead here by itself: the event may cut it short at any point, and hiden()
    /// drops what is still due.
    /// </summary>
    private void enterFight()
    {
        _isPlayingEnterCopyAction = false;
        Facade.instance.dispatch(SceneEventType.ENTER_FIGHT_SCENE, toLua: true);
        hiden();
    }

    private void playKuangAction()
    {
        if (GameCommon.isTest)
        {
            enterFight();
            return;
        }

        // Set before the effect is loaded, so that a repeated event during the loading doesn't
        // start a second run.
        _isPlayingEnterCopyAction = true;
        if (!isVanishEffectLoaded)
        {
            loadActionResource(playPlaces);
            return;
        }

        playPlaces();
    }

    private static bool isVanishEffectLoaded => AssetsManager.instance.getAssetsById(VanishEffect) is Template;

    /// <summary>
    /// The action isn't called when the effect is already there; a caller that needs it must check
    /// first, as playKuangAction does.
    /// </summary>
    private void loadActionResource(Action? action)
    {
        if (!isVanishEffectLoaded) Mediator.loadResourceByIds(_ => action?.Invoke(), LoadPanelType.NONE, 0, VanishEffect);
    }

    private void playPlaces()
    {
        // Loading may have taken longer than the whole film.
        if (!this.Exists() || !Object.IsActive) return;

        // Capped at the size of _vanishEffects. Places are found by number from 0, so the active
        // ones must come first.
        _playerCount = Math.Min(Places, _widgets.playerRootObject.Children.Count(place => place.IsSelfActive));
        List<int> order = [];
        // Shuffles by inserting at random positions: 0, then 1 at 0, then 2 at 1 gives 1, 2, 0.
        for (var place = 0; place < _playerCount; place++) order.Insert(Chance.Range(0, order.Count + 1), place);
        for (var i = 0; i < _playerCount; i++)
        {
            if (_vanishEffects[i].Exists()) placeEffect(_vanishEffects[i]!);
            else addEffect(i, order[i]);
        }

        // All three delays count from here: film at 1 s, places off at 1.4 s, effects off at 3.4
        // s. The last of eight new effects is due at 7 * 0.05 = 0.35 s, before its place goes.
        Timmer.instance.addDelayCallBack(PlacesHidden, hidePlayerInfo, null);
        Timmer.instance.addDelayCallBack(EffectsHidden, hideKuangAction, null);
        Timmer.instance.addDelayCallBack(FilmDelay, onStartShowVideo, null);
    }

    /// <summary>
    /// hiden() can't take back these lambdas, so each checks again, when its turn comes, that
    /// panel, effect and place exist.
    /// </summary>
    private void addEffect(int number, int player) => Timmer.instance.addDelayCallBack(number * BetweenEffects, _ =>
    {
        // Without the effect the places just vanish.
        if (!this.Exists() || AssetsManager.instance.getAssetsById(VanishEffect) is not Template template) return;
        if (_widgets.playerRootObject.Object.Child($"MatchPlayer{player}") is not { } place) return;

        var effect = _vanishEffects[number] = template.Create(place);
        placeEffect(effect);
        place.Get<ClipPlayer>()?.Play(VanishClip);
    }, null);

    private static void placeEffect(SceneObject effect)
    {
        (effect.Transform.LocalScale, effect.Transform.LocalPosition) = (Vector3.One, _effectPlace);
        effect.SetActive(true);
    }

    private void hideKuangAction(object? data)
    {
        foreach (var effect in _vanishEffects) effect?.SetActive(false);
    }

    private void hidePlayerInfo(object? data)
    {
        foreach (var place in _widgets.playerRootObject.Children) place.SetActive(false);
        Timmer.instance.removeDelayCallBack(changeTips);
    }

    // ---- The film ----

    private void onStartShowVideo(object? data)
    {
        var film = _widgets.movingVideo;
        _widgets.movingTrans.LocalScale = Vector3.One;
        // Seven players get the short film, eight the full one. Without a clip the picture stays
        // transparent.
        film.Clip = AssetsManager.instance.getAssetsById(_playerCount < Places ? ShortFilm : Film) as VideoClip;
        if (film.Clip == null) return;

        // Removed first, so that a second run doesn't leave the handler attached twice.
        film.Prepared -= doStartShowVideo;
        film.Prepared += doStartShowVideo;
        film.Prepare();
    }

    private void doStartShowVideo()
    {
        Tweens.Value(_widgets.movingEffect, 0, 1, FilmFade, setFilmAlpha)
            .OnComplete(() => Tweens.Scale(_widgets.movingTrans, Vector3.One * FilmGrown, FilmFade));
        _widgets.movingVideo.Play();
        // Counts from the start of playback, after preparation, not from playPlaces.
        Timmer.instance.addDelayCallBack(FilmHidden, onHideMovingVideo, null);
    }

    private void onHideMovingVideo(object? data) => setFilmAlpha(0);

    private void setFilmAlpha(float alpha) => _widgets.movingEffect.Colour = _widgets.movingEffect.Colour.WithAlpha(alpha);

    // ---- Back after a lost connection ----

    private void onFrame()
    {
        if (GameCommon.instance.isReconnect) askToReturn();
    }

    private bool Reconnect()
    {
        GameCommon.instance.isReconnect = true;
        // What was answered before the connection was lost again doesn't count: the match may have begun since.
        _isSend = false;
        askToReturn();
        return true;
    }

    private void askToReturn()
    {
        // canSend() must come last: it records the time when it agrees, and would use up the
        // interval while loading is unfinished.
        if (copyProxy.selfLoadComplete && !_isSend && canSend())
            ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_RECONNECT_LOAD, bytes: null, onReply);
    }

    /// <summary>
    /// Agreeing has a side effect: after a request at 10 s, it refuses at 12.9 s and agrees at 13
    /// s.
    /// </summary>
    private bool canSend()
    {
        // The game's own time: the machine's clock may be set back.
        if (Time.Unscaled - _sendTime < SecondsBetweenRequests) return false;
        _sendTime = Time.Unscaled;
        return true;
    }

    private void onReply(byte[] body)
    {
        // The match may have come before the answer: it isn't entered twice.
        if (!this.Exists() || !Object.IsActive) return;

        // Any answer, whatever its code, stops the asking until show() or Reconnect() clears this.
        _isSend = true;
        switch (Wire.Result.Parser.ParseFrom(body).ErrorCode)
        {
            // The player waits with the others: the cleared flag lets the next
            // PLAYER_PREPARE_ENTER_COPY play the film.
            case NotYet:
                _isPlayingEnterCopyAction = false;
                break;
            // The flags change before the dispatch, so whoever hears it finds the return already
            // over.
            case 0:
                (GameCommon.instance.isReconnect, _isTickOut) = (false, true);
                Facade.instance.dispatch(SceneEventType.ENTER_FIGHT_SCENE, toLua: true);
                copyProxy.loadAllComplete = true;
                copyProxy.onReconnectSuccessed();
                hiden();
                break;
            case NoMatch:
                Facade.instance.dispatch(SystemEventType.LOAD_HALL_SCENE, toLua: true);
                break;
        }
    }
}
