/*
 * Checks the timers of Timmer: when they fire, how often, in what order and how they are removed.
 * A callback identifies its timer, so adding the same one again replaces it, and different timers
 * need different delegates. Time passes only through game.Play, which plays a number of frames of
 * a given length.
 */
using Orveline.Client.Framework;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class TimmerTests
{
    /// <summary>
    /// Each frame lasts half a second, so a delay of 1 is due every second frame: 20 frames give 10
    /// calls, and with three repeats the calls stop after the sixth. Repeats of -1 and 0 both go on
    /// without end. With a delay of 0.1, four frames give 4 calls and not 20, since missed calls
    /// aren't made up for.
    /// </summary>
    [Theory]
    [InlineData(0f, 1, 0, 1)] // no delay: called inside the add
    [InlineData(0f, 5, 3, 1)] // ... and only once
    [InlineData(1f, 1, 1, 0)]
    [InlineData(1f, 1, 9, 1)]
    [InlineData(1f, 3, 9, 3)]
    [InlineData(1f, -1, 20, 10)] // without end
    [InlineData(1f, 0, 20, 10)]
    [InlineData(0.1f, -1, 4, 4)] // at most once a frame
    public void CallsComeOnTime(float delay, int times, int halfSeconds, int expected)
    {
        using var game = new HeadlessGame();
        var calls = 0;

        Timmer.instance.addDelayCallBack(delay, times, _ => calls++, null);
        game.Play(halfSeconds, secondsEach: 0.5f);

        Assert.Equal(expected, calls);
    }

    [Fact]
    public void AddingAgainRestartsAndRemovingEnds()
    {
        using var game = new HeadlessGame();
        var calls = new List<object?>();
        CallBack call = calls.Add;

        Timmer.instance.addDelayCallBack(1, call, "old");
        game.Play(1, 0.75f);
        // The old timer had run for 0.75 of its 1 second. Adding it again starts from zero, so
        // nothing is due after the next 0.75, and the call after 1.5 brings the new data.
        Timmer.instance.addDelayCallBack(1, 2, call, "new");
        game.Play(1, 0.75f);
        Assert.Empty(calls);

        game.Play(1, 0.75f);
        Assert.Equal(["new"], calls);

        // One of the two calls is still open here, so silence afterwards proves the removal.
        Timmer.instance.removeDelayCallBack(call);
        game.Play(5, 0.75f);
        Assert.Equal(["new"], calls);
        Assert.Null(Timmer.instance.getCallBackData(call));
    }

    [Fact]
    public void NewerTimersComeFirstAndNewOnesWaitForTheNextFrame()
    {
        using var game = new HeadlessGame();
        var calls = new List<string>();
        Timmer.instance.addDelayCallBack(1, _ => calls.Add("old"), null);
        Timmer.instance.addDelayCallBack(1, _ =>
        {
            calls.Add("new");
            Timmer.instance.addDelayCallBack(0.1f, _ => calls.Add("added"), null);
        }, null);
        // This timer skips the first frame played and comes in the second, after "added", which is
        // the newer of the two.
        Timmer.instance.addDelayCallBackNexFrame(_ => calls.Add("next"), null);

        game.Play(1, 1);
        Assert.Equal(["new", "old"], calls);

        game.Play(1, 1);
        Assert.Equal(["new", "old", "added", "next"], calls);
    }

    [Fact]
    public void ACallbackMayRemoveAllTimers()
    {
        using var game = new HeadlessGame();
        var calls = 0;
        for (var i = 0; i < 3; i++)
        {
            // Each timer needs its own Clearing object, because delegates with the same target and
            // method would count as one timer. The first to fire removes the other two and itself.
            Timmer.instance.addDelayCallBack(1, new Clearing(() => calls++).Call, null);
        }

        game.Play(3, 1);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void AnOwnersTimersGoAndTheOthersStay()
    {
        using var game = new HeadlessGame();
        var calls = new List<string>();
        // Both objects run the same Call method declared in Waiting, so the removal must go by the
        // type of the object and not by the class that declares the method.
        var (match, login) = (new Part(() => calls.Add("match")), new Waiting(() => calls.Add("login")));
        Timmer.instance.addDelayCallBack(1, match.Call, null);
        match.WaitByLambda();
        Timmer.instance.addDelayCallBackNexFrame(match.CallNextFrame, null);
        Timmer.instance.addDelayCallBack(1, login.Call, null);

        // Takes away all three timers of match: the plain one, the lambda and the one for the next
        // frame.
        Timmer.instance.removeCallBacksOf<IPartOfMatch>();
        game.Play(3, 1);
        Assert.Equal(["login"], calls);
    }

    private sealed class Part(Action called) : Waiting(called), IPartOfMatch
    {
        public void WaitByLambda()
        {
            // The local variable makes the lambda's target a closure object that merely holds the
            // Part, so the owner must be looked for inside it.
            var data = 1;
            Timmer.instance.addDelayCallBack(1, _ => Call(data), null);
        }
    }

    private class Waiting(Action called)
    {
        public void Call(object? data) => called();

        public void CallNextFrame(object? data) => called();
    }

    private sealed class Clearing(Action called)
    {
        public void Call(object? data)
        {
            // Counted before the removal, so a call shows even though its own timer is removed
            // while it runs.
            called();
            Timmer.instance.removeAllCallBacks();
        }
    }
}
