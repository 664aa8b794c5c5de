/*
 * Draws and removes the cell marks that the scripts ask for by event. The constructor starts
 * listening, each show adds marks under one shared root, and hide destroys the marks but keeps the
 * root for the next show. destory must be called at the end, as it is what clears the listeners
 * and the root.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Marks the cells that a guided match points at. How many heroes may stand on the board is no matter there.</summary>
public sealed class SceneAuxilliaryGuideHook : SceneAuxilliary
{
    private const float Height = 0.1f;

    private readonly Listeners _listeners = new();
    private readonly List<SceneObject> _gridEffect = [];
    private SceneObject? _tipsEffectRoot;

    public SceneAuxilliaryGuideHook(CopyMediator mediator) : base(mediator)
    {
        _listeners.add(GuideEventType.GUIDE_SHOW_GRID_EFFECT, onGuideShowGridEffect);
        _listeners.add(GuideEventType.GUIDE_HIDE_GRID_EFFECT, onGuideHideGridEffect);
    }

    public override void destory()
    {
        base.destory();
        _listeners.clear();
        // The marks are only forgotten here: they were created under the root, and it is the root
        // that is destroyed.
        _gridEffect.Clear();
        _tipsEffectRoot?.DestroyNow();
        _tipsEffectRoot = null;
    }

    public override void showPopulationEffect(bool openMoreSound)
    {
    }

    private void onGuideShowGridEffect(GuideMark[] marks)
    {
        foreach (var mark in marks) show(mark.cell, mark.resId);
    }

    private void show(int cell, string resId)
    {
        var place = Facade.instance.retrieve<FightProxy>().dataManager.cells.getPlace(cell);
        // The template must be loaded beforehand, as nothing here waits for it. A failed mark is
        // logged and the remaining ones are still shown.
        if (place == null || AssetsManager.instance.getAssetsById(resId) is not Template template)
        {
            Log.Error($"guideShowGridEffect: cell {cell}, \"{resId}\": a cell and a loaded template expected");
            return;
        }

        _tipsEffectRoot ??= new SceneObject("UpTipsRoot");
        var mark = template.Create(_tipsEffectRoot, resId);
        // Height replaces Y instead of adding to it: a place at (3, 0, 7) puts the mark at (3,
        // 0.1, 7).
        mark.Transform.Position = place.Value with { Y = Height };
        _gridEffect.Add(mark);
    }

    private void onGuideHideGridEffect()
    {
        foreach (var mark in _gridEffect) mark.DestroyNow();
        _gridEffect.Clear();
    }
}
