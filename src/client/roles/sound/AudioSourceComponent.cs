using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// One player of sounds: plays a row of the sound table with its delay, fade and repeats. It is stopped
/// until the sound really starts, which may take a while when the clip has to be loaded first.
/// </summary>
public sealed class AudioSourceComponent
{
    private const float FadeSeconds = 1;
    private const int LoadPriority = -1;
    private const float PitchVariation = 0.04f;
    private const float VolumeVariation = 0.15f;

    private readonly SceneObject _obj;
    private readonly AudioSource _source;
    private SoundData _data;
    private AudioClip? _clip;
    private float _currentTime;
    private float _realVolume;
    private bool _isStop = true;
    private bool _isWaiting;

    // Counts what was asked of this player, so that a clip that comes late knows whether it is still wanted.
    private int _playNumber;

    public AudioSourceComponent(SoundData data, SceneObject parent, bool isMute)
    {
        _data = data;
        _obj = new SceneObject("", parent);
        _source = _obj.Add<AudioSource>();
        _source.Mute = isMute;
        reName();
    }

    /// <summary>The sound last given to this player.</summary>
    public SoundData data => _data;

    public bool isStop => _isStop;

    /// <summary>Neither plays nor waits for its clip or its delay.</summary>
    public bool isFree => _isStop && !_isWaiting;

    public void play(SoundData data, bool isMute)
    {
        setMute(isMute);
        stop();
        _data = data;
        if (data.audioName == "")
        {
            Log.Error($"id:{data.id}的音效资源id为空");
            return;
        }

        _isWaiting = true;
        if (findClip())
            delayPlay();
        else
            loadClip();
    }

    public void stop()
    {
        _playNumber++;
        _isWaiting = false;
        Timmer.instance.removeDelayCallBack(startFirst);
        Timmer.instance.removeDelayCallBack(startAgain);
        Timmer.instance.removeDelayCallBack(delayLoopPlay);
        Timmer.instance.removeDelayCallBack(onEnd);
        Timmer.instance.removeDelayCallBack(onLifeEnd);
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, audioFadeIn);

        _source.Stop();
        _currentTime = 0;
        _isStop = true;
        reName();
    }

    public void setMute(bool isMute)
    {
        _source.Mute = isMute;
    }

    /// <summary>Takes over changed settings, also in the middle of a fade.</summary>
    public void setVloumeImmediately()
    {
        _realVolume = getVloumByType(_data.soundType) * _data.maxVolume;
        _source.Volume = _realVolume;
    }

    /// <summary>The player's setting for a kind of sound.</summary>
    public static float getVloumByType(EAudioType type) => type switch
    {
        EAudioType.GAME_MUSIC => CsCallLua.GetGameMusicVolum(),
        EAudioType.SOUND_EFFECT or EAudioType.ROLE_SOUND => CsCallLua.GetSoundEffectVolum(),
        _ => 1,
    };

    public void destory()
    {
        stop();
        _obj.Destroy();
    }

    private bool findClip()
    {
        _clip = AssetsManager.instance.takeAssetsById(_data.audioName) as AudioClip;
        return _clip != null;
    }

    private void loadClip()
    {
        var playNumber = _playNumber;
        Mediator.loadResourceByIds(onLoaded, LoadPanelType.NONE, LoadPriority, _data.audioName);

        void onLoaded(bool isLoaded)
        {
            if (playNumber != _playNumber) return;

            if (isLoaded && findClip())
            {
                delayPlay();
                return;
            }

            _isWaiting = false;
            if (!isLoaded) Log.Error($"音效加载资源失败，请检查配置表以及资源,id:{_data.id}");
        }
    }

    private void delayPlay()
    {
        Timmer.instance.addDelayCallBack(_data.delayPlay, startFirst, null);
    }

    private void startFirst(object? data)
    {
        // What a broken file leaves has no length: it would repeat within one call, without end.
        if (_clip!.LengthSeconds == 0)
        {
            stop();
            return;
        }

        _source.Pitch = _data.varies ? vary(PitchVariation) : 1;
        setVolume();
        if (_data.lifeTime > 0) endAfter(_data.lifeTime, onLifeEnd);
        startAgain(null);
    }

    private void startAgain(object? data)
    {
        _source.Clip = _clip;
        // Without end and without pauses: the source repeats without a gap, which no timer could.
        _source.Loop = _data.lifeTime < 0;
        _source.Play();
        _isWaiting = false;
        _isStop = false;
        reName();

        var seconds = _clip!.LengthSeconds / _source.Pitch;
        if (_data.lifeTime == 0)
            endAfter(seconds, onEnd);
        else if (_data.lifeTime > 0)
            Timmer.instance.addDelayCallBack(seconds, delayLoopPlay, null);
    }

    // This frame's seconds passed before the start: after a long one they would end the sound at once.
    private static void endAfter(float seconds, CallBack end) => Timmer.instance.addDelayCallBack(seconds, times: 1, end, isNextFrame: true, null);

    private void delayLoopPlay(object? data)
    {
        reName();
        Timmer.instance.addDelayCallBack(_data.delayLoopTime, startAgain, null);
    }

    private void onEnd(object? data) => stop();

    private void onLifeEnd(object? data) => stop();

    private void setVolume()
    {
        setVloumeImmediately();
        if (_data.varies) _source.Volume = _realVolume *= vary(VolumeVariation);
        if (_data.fadein != 1) return;

        _source.Volume = 0;
        Facade.instance.listen(CoreEventType.ENERT_FRAME, audioFadeIn);
    }

    private void audioFadeIn()
    {
        _currentTime += Time.FrameSeconds;
        if (_currentTime < FadeSeconds && _source.Volume < _realVolume)
        {
            _source.Volume = _currentTime;
            return;
        }

        _source.Volume = _realVolume;
        _currentTime = 0;
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, audioFadeIn);
    }

    private static float vary(float part) => 1 + part * (2 * Random.Shared.NextSingle() - 1);

    private void reName()
    {
        _obj.Name = $"AudioName:{_data.audioName},Channel:{_data.chanelNum},isPlay:{!_isStop}";
    }
}
