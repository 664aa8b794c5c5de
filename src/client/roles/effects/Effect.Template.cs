/*
 * Takes the effect's template from the loaded assets, or asks for a load and looks again, then
 * makes the object from it. A play, a stop or head marks asked for before that are only noted.
 * Once object and bindler are set, bind carries out what was noted.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

// How an effect gets its object, and what the object shows over a role's head.
public partial class Effect
{
    private HeadFetterData? _fetterData;

    /// <summary>
    /// The constructor passes true and the load callback false, so a second miss is logged instead
    /// of asking again without end.
    /// </summary>
    private void getAssets(bool isFirst)
    {
        // The load may answer after destory, which has set effectData to null, and bind reads it.
        if (_isDestroyed) return;
        if (resName == "")
        {
            Log.Error($"特效资源数据为空 id{id}");
            return;
        }

        try
        {
            if (AssetsManager.instance.takeAssetsById(resName) is Template template)
                bind(template);
            else if (isFirst)
                Mediator.loadResourceByIds(_ => getAssets(isFirst: false), LoadPanelType.NONE, 0, resName);
            else
                Log.Error($"特效资源加载失败.id:{resName}");
        }
        catch (Exception error)
        {
            Log.Error($"on effect get asset error:{error.Message}{id}");
            throw;
        }
    }

    private void bind(Template template)
    {
        var made = template.Create();
        made.SetActive(false);
        if (made.Get<EffectBindler>() is not { } bindler)
        {
            Log.Warning($"特效没有添加EffectBindler组件,effectName:{made.Name}");
            made.Destroy();
            return;
        }

        (_gameObject, _bindler) = (made, bindler);
        made.Transform.LocalPosition = Vector3.Zero;
        made.Transform.LocalRotation = Quaternion.Identity;
        _effectMove.updateTransform(made.Transform);
        // A row time of 0 defers to the bindler, whose negative times become 1: 0 and -1 give 1. A
        // row's own -1 stays, and startPlay then sets no end timer.
        _lifeTime = effectData!.lifeTime != 0 ? effectData.lifeTime : bindler.lifeTime < 0 ? 1 : bindler.lifeTime;

        var (isStopped, isPlayed) = (_waittingToStop, _waittingToPlay);
        _waittingToStop = _waittingToPlay = false;
        // A noted stop outranks a noted play.
        if (isStopped) stop();
        else if (isPlayed) play();
        if (_fetterData is { } fetter) showHeadData(fetter);
    }

    // ---- Marks over a role's head ----

    /// <summary>Shows a fetter that was gained (above 0) or lost (below 0), with its level.</summary>
    public void SetHeadEffectData(string fetterIcon, uint level, int isGroupUp)
    {
        if (isGroupUp == 0 || level > 3) return;

        var kind = isGroupUp > 0 ? "01" : "02";
        // Icon "x" gained at level 2 gives the paths "01_x" and "num01_02".
        var data = new HeadFetterData(picture($"{kind}_{fetterIcon}"), picture($"num{kind}_0{level}"), isGroupUp, level);
        if (Bindler == null) _fetterData = data;
        else showHeadData(data);

        static Texture? picture(string path) => SystemTools.SpriteTotexture2D(AssetsManager.instance.getAssetsByPath(path) as Sprite);
    }

    private void showHeadData(HeadFetterData data)
    {
        _fetterData = null;
        Bindler?.setHeadData(data.fetterImg, data.lvImg, data.isGroupUp, data.level);
    }

    private readonly record struct HeadFetterData(Texture? fetterImg, Texture? lvImg, int isGroupUp, uint level);
}
