/*
 * Checks how the facade keeps proxies and mediators: by unique name, called in a fixed order and
 * forgotten with their listeners once they are removed. The nested participants write each life
 * cycle call to a shared list or count the signals they receive. Registration comes first, then
 * onAwake, onRegister and onRemove, and a failing removal must not stop the ones after it.
 */
using Orveline.Client.Framework;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class FacadeTests
{
    [Fact]
    public void ParticipantsAreCalledInOrderAndForgottenInTheEnd()
    {
        using var game = new HeadlessGame();
        game.ExpectError("broken removal");
        var facade = (Facade)Facade.instance;
        var calls = new List<string>();
        // The mediator is registered first and still comes after all proxies in the expected list.
        facade.registerMediator(new Scene("scene", calls));
        facade.registerProxy(new Data("b", calls));
        facade.registerProxy(new Data("broken", calls));
        facade.registerProxy(new Data("a", calls));

        facade.onAwake();
        facade.onRegister();
        facade.onRemove();

        // Proxies keep the order of their registration, b before a, so they aren't sorted by name.
        // The scene is missing among the register calls because Scene doesn't override onRegister.
        Assert.Equal(
            "awake b, awake broken, awake a, awake scene, register b, register broken, register a, "
            + "remove b, remove broken, remove a, remove scene",
            string.Join(", ", calls));
        // Even the proxy whose removal threw is gone, and so is the listener that "b" added for
        // itself.
        Assert.False(facade.hasProxy("broken") || facade.hasMediator("scene") || facade.hasEventListener("b"));
    }

    [Fact]
    public void NamesAreUniqueAndMustExist()
    {
        using var game = new HeadlessGame();
        var facade = Facade.instance;
        var first = new Data("a", []);
        facade.registerProxy(first);

        var duplicate = Assert.Throws<ArgumentException>(() => facade.registerProxy(new Data("a", [])));
        // ArgumentException appends the parameter name to its message, so only the beginning is
        // compared and the name is checked apart.
        Assert.StartsWith("已经注册过该Proxy:{0}，不能重复注册", duplicate.Message);
        Assert.Equal("a", duplicate.ParamName);
        Assert.Same(first, facade.retrieveProxy<Data>("a"));

        // Proxies and mediators have separate names: "a" is known as a proxy only. An unknown name
        // throws on retrieval, a known one of the wrong type fails in the cast, and removing an
        // unknown one returns null.
        Assert.Throws<ArgumentException>(() => facade.retrieveMediator<Scene>("a"));
        Assert.Throws<InvalidCastException>(() => facade.retrieveProxy<CommandLike>("a"));
        Assert.Null(facade.removeProxy("b"));
        Assert.Same(first, facade.removeProxy("a"));
        Assert.False(facade.hasProxy("a"));
    }

    [Fact]
    public void WhoLeavesNoLongerListens()
    {
        using var game = new HeadlessGame();
        var listener = new Listener();
        Facade.instance.registerProxy(listener);
        // The listener subscribes in onRegister, so this call must come before the first dispatch.
        // The second dispatch follows the removal and must leave the count at 1.
        listener.onRegister();

        Facade.instance.dispatch(Listener.Call);
        Facade.instance.removeProxy("listener");
        Facade.instance.dispatch(Listener.Call);
        Assert.Equal(1, listener.Calls);
    }

    private sealed class Listener() : Proxy("listener")
    {
        public static readonly Signal Call = new("call");

        public int Calls { get; private set; }

        public override void onRegister() => listen(Call, onCall);

        private void onCall() => Calls++;
    }

    /// <summary>
    /// Unrelated to any registered proxy, so that asking for this type makes the cast fail.
    /// </summary>
    private sealed class CommandLike;

    /// <summary>
    /// Writes down its life cycle and listens to an event of its own name, which lets a test see
    /// whether the facade dropped that listener. The entry for a removal is made before "broken"
    /// throws, so the failed call still shows in the list.
    /// </summary>
    private sealed class Data(string name, List<string> calls) : Proxy(name)
    {
        public override void onAwake() => calls.Add($"awake {_name}");

        public override void onRegister()
        {
            calls.Add($"register {_name}");
            addEventListener(_name, _ => { }, 0);
        }

        public override void onRemove()
        {
            calls.Add($"remove {_name}");
            if (_name == "broken") throw new InvalidOperationException("broken removal");
        }
    }

    private sealed class Scene(string name, List<string> calls) : Mediator(name)
    {
        public override void onAwake() => calls.Add($"awake {_name}");

        public override void onRemove() => calls.Add($"remove {_name}");
    }
}
