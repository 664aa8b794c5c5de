using System.Runtime.CompilerServices;
using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Content.Tests.Match;

/// <summary>What is closed leaves nothing behind, however long somebody plays.</summary>
public sealed class MemoryTests
{
    // A function that holds the widget by which it is called, and a script that never forgets the first window.
    private const string Hold = """
        local widget = UIEventListener.Get(SettingsPanel.node:Child("window/close"))
        widget.onLongPress = function() return widget end
        held = held or SettingsPanel.node:Child("window")
        """;

    [Fact]
    public void ClosedWindowsAndPastMatchesAreGone()
    {
        using var match = new PlayedMatch();
        // The login, which comes only once, has gone by then.
        match.Play(seconds: 1);
        var nodes = new List<WeakReference<SceneObject>>();
        var parts = new List<WeakReference<object>>();
        Visit(match, nodes, parts, matches: 1);
        Assert.True(nodes.Count > 500, $"only {nodes.Count} nodes were seen");

        // A panel's script may keep parts of it until it opens again.
        Visit(match, [], [], matches: 2);

        Assert.Equal("window", string.Join(", ", Remaining(match, nodes)));
        // Who still listens would do everything twice in the next match.
        Assert.Equal("", string.Join(", ", Living(parts)));
    }

    /// <summary>Opens and closes a window, and plays a match until its first fight. It remembers all nodes that it sees.</summary>
    private static void Visit(PlayedMatch match, List<WeakReference<SceneObject>> nodes, List<WeakReference<object>> parts, int matches)
    {
        match.Run("SettingsPanel:open()");
        match.PlayUntil(() => match.Ask<bool>("SettingsPanel.node ~= nil"));
        match.Run(Hold);
        Remember(nodes);
        match.Run("SettingsPanel:close()");

        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        Remember(nodes);
        RememberParts(parts);
        match.Run("Match.surrender()");
        match.PlayUntil(() => match.Ask<bool>("ResultPanel.node ~= nil"));
        Remember(nodes);
        match.ReturnToHall(matches);
        match.Play(seconds: 1);
    }

    /// <summary>Paths of the destroyed nodes that somebody still holds. Each collector lets go of what the other can take next.</summary>
    private static string[] Remaining(PlayedMatch match, List<WeakReference<SceneObject>> nodes)
    {
        for (var i = 0; i < 6; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            match.Step();
            GameCommon.instance.luaMgr!.LuaGC();
        }

        return Names(nodes);
    }

    // In calls of their own: a running method's variables count as somebody who holds them.

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Remember(List<WeakReference<SceneObject>> nodes)
    {
        foreach (var root in Scenes.Roots) Add(root);

        void Add(SceneObject node)
        {
            nodes.Add(new WeakReference<SceneObject>(node));
            foreach (var child in node.Transform.Children) Add(child);
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void RememberParts(List<WeakReference<object>> parts)
    {
        var match = GameFacade.instance.retrieve<CopyMediator>();
        foreach (var part in new object[] { match.bloodManager!, match.sceneCtrl!, match.auxilliary! }) parts.Add(new WeakReference<object>(part));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static string[] Living(List<WeakReference<object>> parts) =>
        [.. parts.Select(part => part.TryGetTarget(out var living) ? living.GetType().Name : null).OfType<string>()];

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static string[] Names(List<WeakReference<SceneObject>> nodes) =>
        [.. nodes.Select(node => node.TryGetTarget(out var held) && held.IsDestroyed ? held.Name : null).OfType<string>().Distinct()];
}
