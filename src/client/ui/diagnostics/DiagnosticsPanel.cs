/*
 * Toggles a panel by key and ties the memory displayer's running to it, while the frame label is
 * rewritten here.
 */
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Shows frames and memory while the game runs; F3 opens and closes it.</summary>
public sealed class DiagnosticsPanel : Component
{
    private SystemInforDisplayer _memory = null!;

    public SceneObject panel { get; set; } = null!;

    public Text frames { get; set; } = null!;

    public Text memory { get; set; } = null!;

    protected override void OnCreated() => _memory = new SystemInforDisplayer(memory);

    protected override void OnFrame(float seconds)
    {
        if (Input.WentDown(Key.F3))
        {
            panel.SetActive(!panel.IsSelfActive);
            // Read after the toggle, so this is the new state.
            if (panel.IsSelfActive) _memory.start(null);
            else _memory.stop();
        }

        // Only redraws the last count, which DrawFps.updateTick renews at most once a second.
        if (panel.IsSelfActive) DrawFps.update(frames);
    }
}
