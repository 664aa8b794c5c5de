using System.Numerics;
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Content.Tests.Match;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.UI;

/// <summary>Does whatever can be done on the screen, what was done least first: points, asks, drags, writes, presses, also keys.</summary>
/// <param name="wait">lets the game take in what was done, while its time stands still</param>
/// <param name="step">lets the game go on for a moment</param>
internal sealed class CuriousPlayer(Action wait, Action step)
{
    private const int Enough = 2;

    private static readonly Key[] _keys = [Key.One, Key.Five, Key.R, Key.K, Key.T, Key.Space, Key.Tab, Key.Down, Key.Enter, Key.Escape];

    // By the part of the round and the place on the screen.
    private readonly Dictionary<string, int> _tries = [];

    private readonly HashSet<string> _pressed = [];
    private readonly HashSet<string> _answered = [];

    /// <summary>What has been pressed, and never changed anything that is seen.</summary>
    public IEnumerable<string> Unanswered => _pressed.Except(_answered);

    /// <summary>The panels on which something has been pressed.</summary>
    public IEnumerable<string> Known => _pressed.Select(path => path.Split('/')[1]).Distinct();

    /// <summary>The highest panel.</summary>
    public static string Top => new[] { "Tips", "Normal" }.SelectMany(layer => SceneObject.Find("Canvas/" + layer)?.Transform.Children.Reverse() ?? [])
        .FirstOrDefault(panel => panel.IsActive)?.Name.Replace("(Clone)", "") ?? "";

    /// <summary>Does one thing. False when all was done often enough.</summary>
    /// <param name="isMeant">which things may be done now, by "path press", "panel key Enter" and the like</param>
    public bool TryNext(Predicate<string> isMeant)
    {
        var stage = GameCommon.instance.luaMgr == null ? null : LuaCallCS.getCurrentRoundData()?.stage;
        var (name, act) = FindThings().Where(thing => isMeant(thing.Name)).DefaultIfEmpty().MinBy(thing => _tries.GetValueOrDefault(stage + thing.Name));
        var tries = _tries.GetValueOrDefault(stage + name);
        if (act == null || tries == Enough) return false;

        _tries[stage + name] = tries + 1;
        wait();
        var before = Look();
        act();
        wait();
        // By then also what the game has asked the server for is answered.
        wait();
        if (name.EndsWith(" press"))
        {
            // The fifth card is a button like the first.
            var button = Regex.Replace(name, @"\d", "#");
            _pressed.Add(button);
            if (Engine.Window.IsClosing || Look() != before) _answered.Add(button);
        }

        Engine.Window.IsClosing = false;
        step();
        return true;
    }

    /// <summary>Does everything that begins at a panel, and comes back to it.</summary>
    public void TryAll(string home, Predicate<string> isMeant)
    {
        for (var escapes = 0; ;)
        {
            if (TryNext(isMeant)) escapes = 0;
            else if (Top == home) return;
            else if (escapes++ > 9) throw new InvalidOperationException($"no way out of {Top}");
            else
            {
                FakeInput.Press(Key.Escape);
                for (var i = 0; i < 5; i++) step();
            }
        }
    }

    private static IEnumerable<(string Name, Action Act)> FindThings()
    {
        var heroes = FindHeroes();
        foreach (var node in SceneObject.Find("Canvas")!.GetAllInChildren<Component>().Where(component => component is Selectable or UIEventListener)
            .Select(component => component.Object).Distinct().ToList())
        {
            var middle = FakeInput.MiddleOf(node);
            if (EventSystem.CastAll(middle) is not [var top, ..] || EventSystem.FindHandler<IPointerClickHandler>(top.Object) != node) continue;

            var path = node.Path.Replace("(Clone)", "")["Canvas/".Length..];
            var listener = node.Get<UIEventListener>();
            if (listener?.onEnter != null) yield return (path + " point", () => FakeInput.MoveTo(middle));
            if (listener?.onLongPress != null) yield return (path + " ask", () => FakeInput.Ask(middle));
            if (listener?.onDrag != null || node.Get<Slider>() != null) yield return (path + " drag", () => FakeInput.Drag(middle, heroes.Count > 0 ? heroes[^1].At : Engine.Window.Size / 2));
            if (node.Get<InputField>() is { } field) yield return (path + " write", () => Write(field, middle));
            if (listener?.onClick != null || node.Get<Selectable>() != null) yield return (path + " press", () => FakeInput.Click(middle));
        }

        foreach (var (name, at) in heroes)
        {
            yield return (name + " click", () => FakeInput.Click(at));
            yield return (name + " ask", () => FakeInput.Ask(at));
            yield return (name + " drag", () => FakeInput.Drag(at, Engine.Window.Size * new Vector2(0.5f, 0.4f)));
            yield return (name + " sell", () => FakeInput.Drag(at, Engine.Window.Size * new Vector2(0.5f, 0.85f)));
        }

        foreach (var key in _keys) yield return ($"{Top} key {key}", () => FakeInput.Press(key));
    }

    /// <summary>One of those on the bench, and one of those on the board.</summary>
    private static List<(string Name, Vector2 At)> FindHeroes() =>
        Find(Panels + "MatchPanel(Clone)") == null ? [] : LuaCallCS.GetCopyUserData(GameCommon.instance.myUserData.uid!)?.roleDatas.Values
            .Where(hero => LuaCallCS.onLuaGetRole(hero.serverId)?.transform != null)
            .DistinctBy(hero => hero.inWait)
            .Select(hero => (hero.inWait ? "bench" : "board", PlayedMatch.Seen(hero.serverId))).ToList() ?? [];

    private static void Write(InputField field, Vector2 at)
    {
        field.Value = "";
        FakeInput.Click(at);
        FakeInput.Type("anna");
    }

    /// <summary>All texts and pictures that are there, also the same ones made anew, and what takes presses.</summary>
    private static string Look() => string.Join('\n', SceneObject.Find("Canvas")!.GetAllInChildren<Graphic>().Where(graphic => graphic.IsActiveAndEnabled).Select(graphic =>
    {
        var group = graphic.Object.Get<CanvasGroup>();
        return $"{graphic.GetHashCode()} {graphic.Colour} {(graphic as Text)?.Content} {(graphic as Image)?.Sprite?.Name} {group?.BlocksRays} {group?.Alpha}";
    }));
}
