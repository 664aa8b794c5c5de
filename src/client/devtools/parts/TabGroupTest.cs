using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Logs which of several buttons is chosen; one more button chooses any of them.</summary>
public sealed class TabGroupTest : Component
{
    private TabGroup goupe = null!;

    public List<GameButton> buttons { get; set; } = [];

    public GameButton? bt { get; set; }

    protected override void OnStart()
    {
        goupe = new TabGroup(item => Log.Info(item.rootObject.Name));
        foreach (var button in buttons) goupe.add(button);
        goupe.selectIndex = 0;
        UIEventListener.Get(bt!.Object)!.onClick = _ => goupe.selectIndex = Chance.Range(0, goupe.itemsCount);
    }
}
