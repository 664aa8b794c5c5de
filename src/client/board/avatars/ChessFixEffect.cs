using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shows what an avatar wears at its level.</summary>
[ScriptVisible]
public sealed class ChessFixEffect : Component
{
    public SceneObject[] lv1_showGameObjs { get; set; } = [];

    public SceneObject[] lv2_showGameObjs { get; set; } = [];

    public SceneObject[] lv3_showGameObjs { get; set; } = [];

    /// <param name="level">1 to 3; others change nothing.</param>
    public void FixEffect(int level)
    {
        var levels = new[] { lv1_showGameObjs, lv2_showGameObjs, lv3_showGameObjs };
        if (level < 1 || level > levels.Length) return;

        foreach (var worn in levels.SelectMany(objects => objects)) worn.SetActive(levels[level - 1].Contains(worn));
    }
}
