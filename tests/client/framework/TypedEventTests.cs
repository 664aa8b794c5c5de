/*
 * Pins down how events, signals and questions travel over an EventDispatcher: which type a value
 * arrives in, who may hold it back and how an answer returns. xUnit builds a new instance of the
 * class for each test, so _bus and _heard start empty, and comparing _heard as a whole checks
 * order as well as content. ATableIsReadAsItsEventSays goes through Facade.instance and a running
 * ClientGame instead, because there a script raises the event.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class TypedEventTests
{
    private enum Stage
    {
        Fight = 4,
    }

    private readonly EventDispatcher _bus = new();
    private readonly List<object?> _heard = [];

    /// <summary>Each time it is named, a method is a new object for the bus.</summary>
    [Fact]
    public void AListenerIsAddedOnceAndRemovedByNamingItAgain()
    {
        var bid = new Event<int>("bid");

        // Delegates are equal by target and method, so the second of these lines adds nothing and
        // 3 is heard once.
        _bus.listen(bid, Hear);
        _bus.listen(bid, Hear);
        _bus.listen(bid, HearOther);
        _bus.dispatch(bid, 3);
        Assert.Equal([3, "other 3"], _heard);

        _bus.unlisten(bid, Hear);
        _bus.dispatch(bid, 4);
        Assert.Equal([3, "other 3", "other 4"], _heard);

        void Hear(int gold) => _heard.Add(gold);
        void HearOther(int gold) => _heard.Add($"other {gold}");
    }

    [Fact]
    public void WhatScriptsRaiseHasTheNamesType()
    {
        _bus.listen(new Event<uint>("hero"), hero => _heard.Add(hero));
        _bus.listen(new Event<string>("player"), player => _heard.Add(player));
        _bus.listen(new Event<Stage>("stage"), stage => _heard.Add(stage));
        _bus.listen(new Event<bool?>("ready"), isReady => _heard.Add(isReady));

        // The type of the event listened to under a name decides the conversion: 7.0 and "8"
        // become the uints 7 and 8, 9L becomes "9", 4L becomes Stage.Fight, and no value at all
        // becomes null.
        _bus.dispatchEventWith("hero", 7.0);
        _bus.dispatchEventWith("hero", "8");
        _bus.dispatchEventWith("player", 9L);
        _bus.dispatchEventWith("stage", 4L);
        _bus.dispatchEventWith("ready");

        Assert.Equal([7u, 8u, "9", Stage.Fight, null], _heard);
    }

    [Fact]
    public void ATableIsReadAsItsEventSays()
    {
        using var game = new ClientGame("""
            function knockOut() LuaCallCS.dispatchEventToCs("knockedOut", { uid = "ann" }) end
            """);
        var knockedOut = new Event<string>("knockedOut", table => (string)table["uid"]!);
        // Kept in a variable because a lambda written out a second time would be another delegate,
        // and unlisten would not find it.
        Action<string> listener = uid => _heard.Add(uid);

        Facade.instance.listen(knockedOut, listener);
        ClientGame.Ask("knockOut");
        Facade.instance.dispatch(knockedOut, "bob");
        Facade.instance.unlisten(knockedOut, listener);
        ClientGame.Ask("knockOut");

        Assert.Equal(["ann", "bob"], _heard);
    }

    [Fact]
    public void WhoeverInterceptsKeepsWhatIsWanted()
    {
        var (press, back) = (new Event<int>("press"), new Signal("back"));
        _bus.listen(press, place => _heard.Add(place));
        _bus.listen(back, () => _heard.Add("back"));
        // An interceptor that returns true keeps the event from the listeners: 3 and the first
        // back are withheld, while 4 gets through.
        _bus.intercept(press, isWanted, priority: 1);
        _bus.intercept(back, isAway, priority: 1);

        _bus.dispatch(press, 3);
        _bus.dispatch(press, 4);
        _bus.dispatch(back);
        _bus.unintercept(press, isWanted);
        _bus.unintercept(back, isAway);
        _bus.dispatch(press, 3);
        _bus.dispatch(back);

        Assert.Equal([4, 3, "back"], _heard);

        static bool isWanted(int place) => place == 3;
        static bool isAway() => true;
    }

    [Fact]
    public void AQuestionIsAnsweredOrNot()
    {
        // The answer is an int? so that null can mean nobody answered.
        var price = new Question<uint, int?>("price");
        Assert.Null(_bus.ask(price, 5u));

        _bus.answer(price, hero => (int)hero * 2);

        Assert.Equal(10, _bus.ask(price, 5u));
    }

    [Fact]
    public void AnAnswerMayComeLaterAndFromOneAlone()
    {
        var move = new Question<int, string>("move");
        var other = new Question<int, string>("other");
        Action<string>? reply = null;
        _bus.answer(move, (_, later) => reply = later);
        _bus.answer(other, cell => $"cell {cell}");

        _bus.ask(move, 7, _heard.Add);
        // The bus has used the event for another question meanwhile.
        _bus.ask(other, 8, answer => _heard.Add($"other {answer}"));
        // The late reply must still reach whoever asked move, although other was asked and
        // answered in between.
        reply!("free");
        Assert.Equal(["other cell 8", "free"], _heard);

        _bus.intercept(move, Refuse, priority: 1);
        // Refuse answers 9 itself and keeps it. It lets 7 through to the answerer, which only
        // stores its callback, so that ask returns null.
        Assert.Equal("taken", _bus.ask(move, 9));
        Assert.Null(_bus.ask(move, 7));
        // Asking 7 has filled reply again; without this reset the last assertion would hold even
        // if 9 never got to the answerer.
        reply = null;
        _bus.unintercept(move, Refuse);
        _bus.ask(move, 9);
        Assert.NotNull(reply);

        static bool Refuse(int cell, Action<string> reply)
        {
            if (cell == 9) reply("taken");
            return cell == 9;
        }
    }
}
