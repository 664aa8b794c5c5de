/*
 * Checks the order, the life span and the delivery of events in EventDispatcher. Listeners write
 * to a shared list of calls, and the tests compare that list after each dispatch. Immediate events
 * run inside dispatchEventWith, while late ones wait in a queue until update is called, which the
 * tests do by hand in place of a frame loop.
 */
using Orveline.Client.Framework;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class EventDispatcherTests
{
    /// <summary>
    /// xUnit builds a new object of this class for each test, so the dispatcher and the list start
    /// empty every time.
    /// </summary>
    private readonly EventDispatcher _bus = new();
    private readonly List<string> _calls = [];

    [Fact]
    public void HighestPriorityComesFirstAndEqualOnesInOrder()
    {
        _bus.addEventListener("move", Record("a"), 0);
        _bus.addEventListener("move", Record("b"), 5);
        _bus.addEventListener("move", Record("c"), 0);
        _bus.addEventListener("move", Record("d"), 5);

        _bus.dispatchEventWith("move");

        Assert.Equal(["b", "d", "a", "c"], _calls);
    }

    [Fact]
    public void AListenerIsAddedOnceAndRemovedByNamingItAgain()
    {
        _bus.addEventListener("move", OnMove, 0);
        // The second add changes nothing, not even the priority: with 9 in force, "move" would
        // come before "first" in the list below.
        _bus.addEventListener("move", OnMove, 9);
        _bus.addEventListener("move", Record("first"), 5);
        _bus.dispatchEventWith("move");
        Assert.Equal(["first", "move"], _calls);

        // Naming the method again makes a new delegate, which equals the first because target and
        // method are the same. The dispatcher must therefore compare by equality and not by
        // reference.
        _bus.removeEventListener("move", OnMove);
        _calls.Clear();
        _bus.dispatchEventWith("move");
        Assert.Equal(["first"], _calls);

        void OnMove(Event e) => _calls.Add(e.type);
    }

    [Fact]
    public void ChangesDuringADispatch()
    {
        // Record returns a different delegate on each call, so both are kept in variables to name
        // the same listener again later.
        var removed = Record("removed");
        var added = Record("added");
        _bus.addEventListener("move", _ =>
        {
            _bus.removeEventListener("move", removed);
            _bus.addEventListener("move", added, 0);
        }, 1);
        _bus.addEventListener("move", removed, 0);
        _bus.addEventListener("move", Record("last"), 0);

        // A removal takes effect within the running dispatch, but an added listener waits for the
        // next one. "removed" is thus skipped although its turn had not come yet, and only "last"
        // is called.
        _bus.dispatchEventWith("move");
        Assert.Equal(["last"], _calls);

        _bus.dispatchEventWith("move");
        Assert.Equal(["last", "last", "added"], _calls);
    }

    [Fact]
    public void AListenerCanKeepTheEventFromTheOthersOnce()
    {
        var stops = true;
        _bus.addEventListener("move", e => e.isBreack = stops, 1);
        _bus.addEventListener("move", Record("second"), 0);

        _bus.dispatchEventWith("move");
        Assert.Empty(_calls);

        stops = false;
        _bus.dispatchEventWith("move");
        Assert.Equal(["second"], _calls);
    }

    [Fact]
    public void ANestedDispatchLeavesTheOuterEventAlone()
    {
        _bus.addEventListener("outer", e =>
        {
            // The outer event is read after the inner dispatch on purpose: if both shared one
            // event object, "inner in" would be recorded twice.
            _bus.dispatchEventWith("inner", "in");
            _calls.Add($"{e.type} {e.data}");
        }, 0);
        _bus.addEventListener("inner", e => _calls.Add($"{e.type} {e.data}"), 0);

        _bus.dispatchEventWith("outer", "out");

        Assert.Equal(["inner in", "outer out"], _calls);
    }

    [Fact]
    public void AQuestionIsAnsweredOnlyWhenSomebodyListens()
    {
        object? answer = null;
        // The answer callback runs only through callBackInvoke, so without a listener it is never
        // called and the answer stays null.
        _bus.dispatchEventWith("size", 4, data => answer = data);
        Assert.Null(answer);

        _bus.addEventListener("size", e => e.callBackInvoke((int)e.data! * 2), 0);
        _bus.dispatchEventWith("size", 4, data => answer = data);
        Assert.Equal(8, answer);
    }

    [Fact]
    public void LateEventsComeInOrderAndTheirOwnOnesAFrameLater()
    {
        _bus.addEventListener("late", e =>
        {
            _calls.Add((string)e.data!);
            // This event is queued while the queue is being worked off. It must wait for the
            // following update, otherwise a listener that queues itself again would never let the
            // frame end.
            if ((string)e.data! == "a") _bus.dispatchEventNextFrameWith("late", "c");
        }, 0);
        _bus.dispatchEventNextFrameWith("late", "a");
        _bus.dispatchEventNextFrameWith("late", "b");
        Assert.Empty(_calls);

        _bus.update();
        Assert.Equal(["a", "b"], _calls);

        _bus.update();
        // One update more than needed shows that a delivered event isn't delivered again.
        _bus.update();
        Assert.Equal(["a", "b", "c"], _calls);
    }

    [Fact]
    public void AFailingListenerKeepsNoOtherLateEventBack()
    {
        using var game = new HeadlessGame();
        game.ExpectError("broken listener");
        _bus.addEventListener("broken", _ => throw new InvalidOperationException("broken listener"), 0);
        _bus.addEventListener("good", Record("good"), 0);
        _bus.dispatchEventNextFrameWith("good");
        _bus.dispatchEventNextFrameWith("broken");
        _bus.dispatchEventNextFrameWith("good");

        // Six updates are more than three events need, so the test holds even if a failure puts
        // off the rest of the queue to a later frame.
        for (var frame = 0; frame < 6; frame++) _bus.update();

        Assert.Equal(["good", "good"], _calls);
    }

    private EventCallBack Record(string name) => _ => _calls.Add(name);
}
