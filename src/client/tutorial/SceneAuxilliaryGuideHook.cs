using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Marks the cells that a guided match points at. How many heroes may stand on the board is no matter there.</summary>
public sealed class SceneAuxilliaryGuideHook : SceneAuxilliary
{
    private const float Height = 0.1f;

    private readonly List<SceneObject> _gridEffect = [];
    private SceneObject? _tipsEffectRoot;

    public SceneAuxilliaryGuideHook(CopyMediator mediator) : base(mediator)
    {
        Facade.instance.addEventListener(GuideEventType.GUIDE_SHOW_GRID_EFFECT, onGuideShowGridEffect, 0);
        Facade.instance.addEventListener(GuideEventType.GUIDE_HIDE_GRID_EFFECT, onGuideHideGridEffect, 0);
    }

    public override void destory()
    {
        base.destory();
        Facade.instance.removeEventListener(GuideEventType.GUIDE_SHOW_GRID_EFFECT, onGuideShowGridEffect);
        Facade.instance.removeEventListener(GuideEventType.GUIDE_HIDE_GRID_EFFECT, onGuideHideGridEffect);
        _gridEffect.Clear();
        _tipsEffectRoot?.DestroyNow();
        _tipsEffectRoot = null;
    }

    public override void showPopulationEffect(bool openMoreSound)
    {
    }

    private void onGuideShowGridEffect(Event e)
    {
        foreach (var row in SystemTools.toTables((LuaTable)e.data!, "effects")) show(SystemTools.toInt(row, "index"), SystemTools.toString(row, "resId"));
    }

    private void show(int cell, string resId)
    {
        var place = Facade.instance.retrieve<FightProxy>().dataManager.cells.getPlace(cell);
        if (place == null || AssetsManager.instance.getAssetsById(resId) is not Template template)
        {
            Log.Error($"guideShowGridEffect: cell {cell}, \"{resId}\": a cell and a loaded template expected");
            return;
        }

        _tipsEffectRoot ??= new SceneObject("UpTipsRoot");
        var mark = template.Create(_tipsEffectRoot, resId);
        mark.Transform.Position = place.Value with { Y = Height };
        _gridEffect.Add(mark);
    }

    private void onGuideHideGridEffect(Event e)
    {
        foreach (var mark in _gridEffect) mark.DestroyNow();
        _gridEffect.Clear();
    }
}
