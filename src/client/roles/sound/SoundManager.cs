using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Plays music and sounds when events ask for them. A channel has one player, and a new sound replaces
/// the old one; only the third channel has as many players as there are sounds at a time.
/// </summary>
public sealed class SoundManager
{
    private readonly SoundDataManager _dataManager = new();
    private readonly Dictionary<uint, List<AudioSourceComponent>> _sourceComponents = [];
    private readonly SceneObject _root = new("SoundRoot");
    private readonly (string Type, EventCallBack CallBack)[] _listeners;
    private bool isMute;
    private uint nowPalyID;

    public SoundManager()
    {
        _root.KeepAcrossScenes();
        _listeners =
        [
            (SoundEvent.PLAY_SOUND, onPlaySound),
            (SoundEvent.PLAY_ANIME_SOUND, onPlayAnimeSound),
            (SoundEvent.STOP_ANIME_SOUND, onStopAnimeSound),
            (SoundEvent.STOP_SOUND_BY_ID, onStopSoundById),
            (SoundEvent.STOP_SOUND_BY_TYPE, onStopSoundByType),
            (SoundEvent.PLAY_BTN_SOUND_BY_TYPE, onPlayBtnSoundByType),
            (SoundEvent.STOP_ALL_CURRENT_SOUND, onStopAllCurrentSound),
            (SoundEvent.SET_GAME_VOLUME, onSetGameVolume),
            (SoundEvent.GAME_MUTE_ON, onGameMuteOn),
            (SoundEvent.GAME_MUTE_OFF, onGameMuteOff),
            (LoginEventType.LOAD_LOGIN_SCENE, onLoadLoginScene),
            (SystemEventType.LOAD_HALL_SCENE, onLoadHallScene),
        ];
        foreach (var (type, callBack) in _listeners) Facade.instance.addEventListener(type, callBack, 0);
    }

    private IEnumerable<AudioSourceComponent> players => _sourceComponents.Values.SelectMany(channel => channel);

    public void playSound(uint id)
    {
        if (id == 0) return;

        var data = _dataManager.getSoundData(id);
        if (data == null)
        {
            Log.Error($"id:{id}的音效数据没有，请检查配置表");
            return;
        }

        getFreeAudioSourceComponent(data).play(data, isMute);
    }

    public void stopSound(uint id)
    {
        var data = _dataManager.getSoundData(id);
        if (data == null)
        {
            Log.Warning($"音效数据不存在：{id}");
            return;
        }

        if (!_sourceComponents.TryGetValue(data.chanelNum, out var channel)) return;
        foreach (var player in channel.Where(player => player.data.id == id)) player.stop();
    }

    /// <summary>The player for a sound: the channel's only one, or on the third channel one that is idle.</summary>
    public AudioSourceComponent getFreeAudioSourceComponent(SoundData data)
    {
        if (!_sourceComponents.TryGetValue(data.chanelNum, out var channel))
            _sourceComponents[data.chanelNum] = channel = [];

        var player = channel.Find(player => data.canCover || player.isFree);
        if (player == null)
        {
            player = new AudioSourceComponent(data, _root, isMute);
            channel.Add(player);
        }

        return player;
    }

    public void setComponentsMute()
    {
        foreach (var player in players) player.setMute(isMute);
    }

    public void stopAllCurrentSound()
    {
        foreach (var player in players) player.stop();
    }

    /// <summary>Stops all sounds and listens no more.</summary>
    public void destroy()
    {
        foreach (var (type, callBack) in _listeners) Facade.instance.removeEventListener(type, callBack);
        foreach (var player in players) player.destory();
        _sourceComponents.Clear();
        _dataManager.destory();
        _root.Destroy();
    }

    private void onPlaySound(Event e) => playSound(toId(e.data));

    private void onPlayAnimeSound(Event e)
    {
        nowPalyID = toId(e.data);
        Log.Info($"保存了当前播放的动画声音{nowPalyID}");
        playSound(nowPalyID);
    }

    private void onStopAnimeSound(Event e)
    {
        var id = toId(e.data);
        stopSound(id == 0 ? nowPalyID : id);
    }

    private void onStopSoundById(Event e) => stopSound(toId(e.data));

    private void onStopSoundByType(Event e)
    {
        var type = (EAudioType)toId(e.data);
        foreach (var player in players.Where(player => player.data.soundType == type)) player.stop();
    }

    private void onPlayBtnSoundByType(Event e)
    {
        var type = toId(e.data);
        if (_dataManager.getSoundTypeData(type) is { } button)
            playSound(button.id);
        else
            Log.Error($"按钮类型：{type}音效不存在");
    }

    private void onStopAllCurrentSound(Event e) => stopAllCurrentSound();

    private void onSetGameVolume(Event e)
    {
        foreach (var player in players) player.setVloumeImmediately();
    }

    private void onGameMuteOn(Event e) => switchMute(true);

    private void onGameMuteOff(Event e) => switchMute(false);

    private void onLoadLoginScene(Event e) => playSound(ESoundId.BGM_LOGIN);

    private void onLoadHallScene(Event e) => playSound(ESoundId.BGM_HALL);

    private void switchMute(bool isOn)
    {
        isMute = isOn;
        setComponentsMute();
    }

    /// <summary>Scripts give a number or its text.</summary>
    private static uint toId(object? data) => StringTools.toUint(Convert.ToString(data, CultureInfo.InvariantCulture) ?? "");
}
