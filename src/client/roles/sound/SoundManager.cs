/*
 * Turns sound events into playback: the constructor subscribes the handlers, and those that start
 * a sound end in playSound, which looks up the table row and hands it to a player of the row's
 * channel. Players are created on demand, kept in lists by channel number and reused until
 * destroy. Stop, volume and mute requests walk the same lists. The mute flag is held here too, so
 * that a player made or started later follows it.
 */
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
    private readonly Listeners _listeners = new();
    private bool isMute;
    /// <summary>
    /// The last id that came with PLAY_ANIME_SOUND. It stays after the sound has ended, for a stop
    /// event that carries 0.
    /// </summary>
    private uint nowPalyID;

    public SoundManager()
    {
        _root.KeepAcrossScenes();
        _listeners.add(SoundEvent.PLAY_SOUND, playSound);
        _listeners.add(SoundEvent.PLAY_ANIME_SOUND, onPlayAnimeSound);
        _listeners.add(SoundEvent.STOP_ANIME_SOUND, onStopAnimeSound);
        _listeners.add(SoundEvent.STOP_SOUND_BY_ID, stopSound);
        _listeners.add(SoundEvent.STOP_SOUND_BY_TYPE, onStopSoundByType);
        _listeners.add(SoundEvent.PLAY_BTN_SOUND_BY_TYPE, onPlayBtnSoundByType);
        _listeners.add(SoundEvent.STOP_ALL_CURRENT_SOUND, stopAllCurrentSound);
        _listeners.add(SoundEvent.SET_GAME_VOLUME, onSetGameVolume);
        _listeners.add(SoundEvent.GAME_MUTE_ON, onGameMuteOn);
        _listeners.add(SoundEvent.GAME_MUTE_OFF, onGameMuteOff);
        _listeners.add(LoginEventType.LOAD_LOGIN_SCENE, onLoadLoginScene);
        _listeners.add(SystemEventType.LOAD_HALL_SCENE, onLoadHallScene);
    }

    private IEnumerable<AudioSourceComponent> players => _sourceComponents.Values.SelectMany(channel => channel);

    public void playSound(uint id)
    {
        // 0 stands for no sound and passes silently, unlike an unknown id, which is logged.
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
        // Compares with the row last given to a player: if another sound has since taken over the
        // channel, that one plays on. A player still waiting for its clip or delay is stopped too.
        foreach (var player in channel.Where(player => player.data.id == id)) player.stop();
    }

    /// <summary>The player for a sound: the channel's only one, or on the third channel one that is idle.</summary>
    public AudioSourceComponent getFreeAudioSourceComponent(SoundData data)
    {
        if (!_sourceComponents.TryGetValue(data.chanelNum, out var channel))
            _sourceComponents[data.chanelNum] = channel = [];

        // A covering channel yields its first player even when busy, and play then cuts off the
        // old sound. On the overlapping channel a player that waits for its clip isn't free, so
        // two sounds requested together get two players, and a third after both have ended reuses
        // the first.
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
        // Unsubscribes first, so that no event reaches players or tables that are being torn down.
        _listeners.clear();
        foreach (var player in players) player.destory();
        _sourceComponents.Clear();
        _dataManager.destory();
        _root.Destroy();
    }

    private void onPlayAnimeSound(uint id)
    {
        nowPalyID = id;
        Log.Info($"保存了当前播放的动画声音{nowPalyID}");
        playSound(nowPalyID);
    }

    private void onStopAnimeSound(uint id) => stopSound(id == 0 ? nowPalyID : id);

    private void onStopSoundByType(uint type)
    {
        // Goes by the kind of sound, across all channels.
        foreach (var player in players.Where(player => player.data.soundType == (EAudioType)type)) player.stop();
    }

    private void onPlayBtnSoundByType(uint type)
    {
        if (_dataManager.getSoundTypeData(type) is { } button)
            playSound(button.id);
        else
            Log.Error($"按钮类型：{type}音效不存在");
    }

    private void onSetGameVolume()
    {
        foreach (var player in players) player.setVloumeImmediately();
    }

    private void onGameMuteOn() => switchMute(true);

    private void onGameMuteOff() => switchMute(false);

    private void onLoadLoginScene() => playSound(ESoundId.BGM_LOGIN);

    private void onLoadHallScene() => playSound(ESoundId.BGM_HALL);

    private void switchMute(bool isOn)
    {
        // Must be set before the call, which passes this field on to the players.
        isMute = isOn;
        setComponentsMute();
    }
}
