/*
 * Plays whole scenes with heroes of RoleGame: a test gives orders, lets time pass, and looks at
 * the clip, place, look and model that come of it. Most of them let two things overlap, such as a
 * jump and a blow or a load and an upgrade, because timers and callbacks of the earlier one could
 * still act on the later. Clips last one second and the idle clip loops, so the times in the tests
 * tell which order is still under way. RoleGame registers the shared proxies and mediator, and
 * each test disposes of it at its end.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Tests.Roles;

public sealed class RoleTests
{
    /// <summary>
    /// Positions in the BuffDataConf of RoleGame, counted from 1 as Lua does; a new row has to go
    /// at the end of that table, or these numbers shift. Frozen has a delay of 500 ms and changes
    /// the look, Stunned has the lasting effect 7, and both hold the hero still. Slowed changes
    /// just the look.
    /// </summary>
    private const int Frozen = 1, Stunned = 2, Slowed = 3, Toad = 4, Snail = 5;

    private readonly RoleGame _game = new();

    // ---- What a hero does ----

    /// <summary>An order, how long after it, and the clip that plays then.</summary>
    [Theory]
    [InlineData("skill", 0.5f, "attack")]
    [InlineData("skill", 1.2f, "idle_1")]
    [InlineData("skill twice", 1.2f, "attack")] // begins anew
    [InlineData("skill, cancelled", 0.5f, "idle_1")]
    [InlineData("jump", 0.2f, "jump_2")]
    [InlineData("jump", 0.7f, "jump_3")]
    [InlineData("jump", 1.5f, "jump_4")]
    [InlineData("jump", 2.3f, "idle_1")]
    [InlineData("jump, then skill", 0.8f, "attack")] // landing doesn't break it off
    [InlineData("death", 0.5f, "death")]
    [InlineData("death, then skill", 0.7f, "death")]
    public void AHeroPlaysTheClipOfWhatItDoes(string order, float seconds, string clip)
    {
        var role = _game.Add();
        if (order.StartsWith("skill")) RoleGame.Use(role, 200);
        if (order.StartsWith("jump")) role.jump(new Vector3(4, 0, 0), 1);
        if (order.StartsWith("death")) role.death();

        // The second order comes after 0.5 s, and the time of the row counts from the first. For
        // "skill twice" 0.7 s remain of the 1.2, so the one-second clip that began anew still
        // plays.
        if (order.Contains(',') || order.Contains("twice"))
        {
            _game.Play(0.5f);
            seconds -= 0.5f;
            if (order.Contains("cancelled")) role.cancelSkill(default);
            else RoleGame.Use(role, 200);
            // A row of 0.5 s has nothing left by now; a short step lets the client act on the
            // second order.
            if (seconds == 0) _game.Play(0.05f);
        }

        _game.Play(seconds);

        Assert.Equal(clip, RoleGame.ClipOf(role));
        _game.Dispose();
    }

    [Fact]
    public void ASecondJumpInTheAirBeginsWhereTheFirstWasToEnd()
    {
        var role = _game.Add();
        var landed = new List<int>();
        role.jump(new Vector3(4, 0, 0), 1, onComplete: () => landed.Add(1));
        _game.Play(0.5f);
        Assert.InRange(role.transform!.Position.Y, 1, 3);

        role.jump(new Vector3(4, 0, 6), 1, onComplete: () => landed.Add(2));
        // The new jump puts the hero at the end of the first one at once, without waiting for a
        // frame.
        Assert.Equal(new Vector3(4, 0, 0), role.transform.Position);
        _game.Play(2.2f);

        Assert.Equal(new Vector3(4, 0, 6), role.transform.Position);
        // The first jump was broken off, so its callback must not come, not even late.
        Assert.Equal([2], landed);
        _game.Dispose();
    }

    /// <summary>One who was thrown up while it jumped still gets to its cell, and takes orders.</summary>
    [Fact]
    public void ABlowThatThrowsAJumperUpLetsItLand()
    {
        var role = _game.Add();
        role.jump(new Vector3(4, 0, 0), 1);
        _game.Play(0.3f);
        // Hits 0.3 s into the jump. The throw must not replace the jump's destination, nor leave
        // the hero in a jump clip that doesn't end.
        role.hurt(new HurtData { attackType = (int)HurtAttackType.SKILL_ATTACK, attackTypeId = 200, col = -2, row = -2 });
        _game.Play(4);

        Assert.Equal(("idle_1", new Vector3(4, 0, 0)), (RoleGame.ClipOf(role), role.transform!.Position));
        _game.Dispose();
    }

    /// <summary>Whoever is on its way to strike strikes nobody when something stops it, and goes no further.</summary>
    [Theory]
    [InlineData(false, "idle_1")]
    [InlineData(true, "death")]
    public void ACasterThatIsStoppedOnItsWayDoesntStrike(bool dies, string clip)
    {
        var role = _game.Add();
        var place = new Vector3(4, 0, 0);
        // Skill 203 moves its caster to the target before it strikes, and after 0.5 s it is still
        // under way.
        role.useSkill(new AttackData { skillId = 203, targetCol = 1, targetRow = 1, targetPosition = place });
        _game.Play(0.5f);
        if (dies) role.death();
        else role.cancelSkill(default);
        var stopped = role.transform!.Position;
        Assert.InRange(stopped.X, 1, 3);

        // Looks after each step, so a strike or a move that starts late is caught when it happens.
        // Nine steps of 0.1 s stay within the one-second death clip.
        for (var step = 0; step < 9; step++)
        {
            _game.Play(0.1f);
            Assert.Equal((clip, stopped), (RoleGame.ClipOf(role), role.transform.Position));
        }

        _game.Dispose();
    }

    [Fact]
    public void ThePlaceThatTheServerNamesCountsMoreThanABlowThatPushes()
    {
        var role = _game.Add();
        role.hurt(new HurtData { attackType = (int)HurtAttackType.SKILL_ATTACK, attackTypeId = 203, targetPos = new Vector3(-9, 0, 0) });
        _game.Play(0.5f);
        Assert.InRange(role.transform!.Position.X, -2, -1);
        // The push towards -9 is still going on. If it weren't ended here, it would go on pulling
        // the hero away from where the jump leads.
        role.jump(new Vector3(4, 0, 0), 1);
        _game.Play(2.2f);

        Assert.Equal((new Vector3(4, 0, 0), "idle_1"), (role.transform.Position, RoleGame.ClipOf(role)));
        _game.Dispose();
    }

    [Fact]
    public void WhoIsPulledAndThenChargesStrikesWhereTheServerSays()
    {
        var role = _game.Add();
        role.hurt(new HurtData { attackType = (int)HurtAttackType.SKILL_ATTACK, attackTypeId = 203, targetPos = new Vector3(-9, 0, 0) });
        _game.Play(0.2f);
        // The pull has run for 0.2 s and must give way to the charge. After 1.5 s the hero has
        // arrived and the strike still plays.
        role.useSkill(new AttackData { skillId = 203, targetCol = 1, targetRow = 1, targetPosition = new Vector3(4, 0, 0) });
        _game.Play(1.5f);

        Assert.Equal((new Vector3(4, 0, 0), "attack"), (role.transform!.Position, RoleGame.ClipOf(role)));
        _game.Dispose();
    }

    [Fact]
    public void WhoIsHeldInTheAirLandsAndStaysStill()
    {
        var role = _game.Add();
        role.jump(new Vector3(4, 0, 0), 1);
        _game.Play(0.3f);
        role.addBuff(RoleGame.Buff(Stunned), role);
        _game.Play(2);
        // No clip plays because the condition holds the hero still, yet the jump has gone on to
        // its end.
        Assert.Equal((new Vector3(4, 0, 0), null), (role.transform!.Position, RoleGame.ClipOf(role)));

        role.removeBuff(RoleGame.Buff(Stunned), role);
        // Checked without a step in between: the idle clip starts with the removal itself.
        Assert.Equal("idle_1", RoleGame.ClipOf(role));
        _game.Dispose();
    }

    [Fact]
    public void WhoIsHiddenStaysSoWhateverItWasDoing()
    {
        var (caster, late) = (_game.Add(), _game.AddWithoutModel(5));
        // The skill hides its caster for 0.4 s. When that time is over it must not show a hero
        // that hide() has hidden in the meantime.
        RoleGame.Use(caster, 202);
        caster.hide();
        // Falls before its model is there.
        late.roleData!.death();
        late.death();
        // The template has to be there before Arrive(), which then delivers the model to a hero
        // that is already dead; it has to come up hidden.
        EffectGame.AddTemplate("model_1");
        _game.Arrive();
        _game.Play(1);

        Assert.False(caster.gameObject!.IsActive);
        Assert.False(late.gameObject!.IsActive);
        _game.Dispose();
    }

    [Theory]
    [InlineData(201, 0.1f)] // whose time is 0: seen again with the next step
    [InlineData(202, 0.5f)]
    public void AHeroThatHidesForItsSkillComesBack(uint skill, float seconds)
    {
        var role = _game.Add();

        RoleGame.Use(role, skill);
        Assert.False(role.gameObject!.IsActive);
        _game.Play(seconds);

        Assert.True(role.gameObject.IsActive);
        Assert.Equal("idle_1", RoleGame.ClipOf(role));
        _game.Dispose();
    }

    /// <summary>The next order comes a moment before the time of hiding is over.</summary>
    [Fact]
    public void WhoHidForItsSkillIsSeenInTheNextBlow()
    {
        var role = _game.Add();
        RoleGame.Use(role, 202);
        _game.Play(0.35f);
        // Comes at 0.35 s of the 0.4 s of hiding. The order shows the hero at once, and the end of
        // the old time, 0.05 s later, must not break off the new attack.
        RoleGame.Use(role, 200);
        _game.Play(0.5f);

        Assert.Equal((true, "attack"), (role.gameObject!.IsActive, RoleGame.ClipOf(role)));
        _game.Dispose();
    }

    [Fact]
    public void ADeadHeroFeelsNothingAndIsGoneWithAllThatWasOnIt()
    {
        var role = _game.Add();
        role.addBuff(RoleGame.Buff(Stunned), role);
        _game.Play(0.1f);
        role.death();
        role.hurt(new HurtData { attackType = (int)HurtAttackType.SKILL_ATTACK, attackTypeId = 200, col = -2, row = -2 });
        _game.Play(0.5f);
        // Half a second after its death the hero can still be seen, and the blow hasn't moved it.
        Assert.Equal((Vector3.Zero, true), (role.transform!.Position, role.gameObject!.IsActive));
        _game.Play(0.7f);

        // After 1.2 s the death clip is over: the model is hidden, and the lasting effect of the
        // condition has been given back.
        Assert.False(role.gameObject.IsActive);
        Assert.Equal(0, EffectManager.instance.usingCount);

        // The same hero fights in the next round, and dies only when it is told to.
        role.show();
        role.jump(new Vector3(4, 0, 0), 1);
        _game.Play(2.5f);
        Assert.Equal("idle_1", RoleGame.ClipOf(role));
        _game.Dispose();
    }

    [Fact]
    public void ARisenHeroStandsUpAfterWholeSeconds()
    {
        var role = _game.Add();
        // 1999 ms count as one whole second: at 0.9 s the hero still lies there, at 1.1 s it
        // stands with the health and mana it was given.
        role.revive(new ReviceData(role.serverId, delay: 1999, hp: 40, mp: 5, buffId: Stunned));
        _game.Play(0.9f);
        Assert.Equal("death", RoleGame.ClipOf(role));
        _game.Play(0.2f);

        Assert.Equal(("idle_1", 40, 5), (RoleGame.ClipOf(role), role.roleData!.hp, role.roleData.mp));
        _game.Dispose();
    }

    // ---- Conditions ----

    [Fact]
    public void OfTwoHeroesWithOneConditionEachLosesItsOwn()
    {
        var (first, second) = (_game.Add(), _game.Add(5));
        foreach (var role in new[] { first, second }) role.addBuff(RoleGame.Buff(Frozen), role);
        _game.Play(0.2f);
        // Comes after 0.2 s, before the delay of 0.5 s is over, so the look that was still to come
        // has to be dropped for this hero alone.
        first.removeBuff(RoleGame.Buff(Frozen), first);
        _game.Play(0.5f);

        Assert.Equal(("figure", "Custom/Effects/Ice"), (RoleGame.LookOf(first), RoleGame.LookOf(second)));
        Assert.Equal(("idle_1", null), (RoleGame.ClipOf(first), RoleGame.ClipOf(second)));
        _game.Dispose();
    }

    [Fact]
    public void AnEarlierLookComesBackAndWhoIsHeldTwiceStaysStill()
    {
        var role = _game.Add();
        foreach (var id in new[] { Slowed, Stunned, Frozen }) role.addBuff(RoleGame.Buff(id), role);
        _game.Play(0.9f);
        // Frozen was added last and its look comes after 0.5 s, over that of Slowed, which is kept
        // beneath it.
        Assert.Equal("Custom/Effects/Ice", RoleGame.LookOf(role));

        role.removeBuff(RoleGame.Buff(Frozen), role);
        _game.Play(0.1f);
        // Back to the look of Slowed, not to the model's own. Stunned still holds the hero, so
        // losing one of the two conditions must not set it moving.
        Assert.Equal(("Custom/Effects/Nether", null), (RoleGame.LookOf(role), RoleGame.ClipOf(role)));
        role.removeBuff(RoleGame.Buff(Stunned), role);
        role.removeBuff(RoleGame.Buff(Slowed), role);

        Assert.Equal(("figure", "idle_1"), (RoleGame.LookOf(role), RoleGame.ClipOf(role)));
        _game.Dispose();
    }

    /// <summary>After a long frame both news come at once; or a look before it takes its time.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    public void AConditionThatIsOverBeforeItWasSeenLeavesNothing(float seconds)
    {
        var role = _game.Add();
        if (seconds > 0) role.addBuff(RoleGame.Buff(Frozen), role);
        _game.Play(seconds / 2);
        role.addBuff(RoleGame.Buff(Stunned), role);
        _game.Play(seconds);
        role.removeBuff(RoleGame.Buff(Stunned), role);
        // Time enough for the 0.5 s of Frozen to pass, after which an effect that had waited
        // behind it would appear.
        _game.Play(1);

        Assert.Empty(role.effects);
        _game.Dispose();
    }

    /// <summary>With two such conditions, of which the second still waits for the first.</summary>
    [Fact]
    public void WhoWasTurnedIntoAnotherIsItselfAgainAfterTheFight()
    {
        var role = _game.Add();
        foreach (var id in new[] { "heroes/toad", "heroes/snail" }) RoleGame.AddOther(id);
        role.addBuff(RoleGame.Buff(Toad), role);
        _game.Play(0.1f);
        _game.Arrive();
        role.addBuff(RoleGame.Buff(Snail), role);
        // The second change waits, so one body is seen and not two.
        Assert.Equal(["heroes/toad"], RoleGame.BodiesOf(role));

        role.recovery();
        // Gives a change that was still waiting, or a model still being loaded, its chance to come
        // through after recovery().
        _game.Play(0.2f);
        _game.Arrive();

        Assert.Equal(["body"], RoleGame.BodiesOf(role));
        Assert.Equal(("idle_1", "model_1"), (RoleGame.ClipOf(role), role.roleData!.currentFightModelId));
        _game.Dispose();
    }

    /// <summary>The effect of one hero's condition ends, and another hero's plays with the same object.</summary>
    [Fact]
    public void TheEndOfAHeroLeavesTheEffectsOfOthersAlone()
    {
        var (first, second) = (_game.Add(), _game.Add(5));
        first.playEffect(7);
        // Gives the effect's object back while the first hero may still remember it; the second
        // hero then gets the same object.
        EffectManager.instance.stopAllEffect();
        var effect = second.playEffect(7)!;

        first.death();
        // Past the one-second death clip, when the first hero clears away its effects.
        _game.Play(1.2f);

        Assert.True(effect.gameObject!.IsActive);
        // The effect hangs on the node "zero", which is a child of the model, hence two steps up.
        Assert.Same(second.gameObject, effect.gameObject.Parent!.Parent);
        _game.Dispose();
    }

    // ---- Models ----

    [Fact]
    public void TheNextHeroGetsAModelWithoutAnythingOfTheLast()
    {
        var role = _game.Add();
        role.addBuff(RoleGame.Buff(Slowed), role);
        role.playEffect(7);
        role.showEquipSelectSelfEffect(null, 0.1f);
        _game.Play(0.1f);
        var model = role.gameObject;
        RoleGame.Models.reciveRoleResource(RoleGame.MakeModel("model_2"));

        // The data has to rise first, since role.upgrade() takes the model that the data names by
        // then.
        role.roleData!.upgrade(2, null);
        role.upgrade();
        var next = _game.AddWithoutModel();

        Assert.Equal("model_2", role.gameObject!.Name);
        Assert.Equal("Custom/CubeReflecFlowOutLine", RoleGame.LookOf(role)); // still in the player's hand
        // The upgrade gave the old model back, and the next hero took it up; its look, effects and
        // outline must not come along.
        Assert.Same(model, next.gameObject);
        Assert.Equal("Custom/CubeReflecFlow", RoleGame.LookOf(next)); // the plain one
        Assert.Equal(0, EffectManager.instance.usingCount);
        _game.Dispose();
    }

    [Fact]
    public void AHeroThatRisesWhileItsModelIsLoadedGetsOnlyTheNewOne()
    {
        var role = _game.AddWithoutModel();
        role.roleData!.upgrade(2, null);
        // The request for model_1 is still open when this one asks for model_2, and both are
        // delivered together below.
        role.upgrade();
        foreach (var id in new[] { "model_1", "model_2" }) EffectGame.AddTemplate(id);

        _game.Arrive();

        Assert.Equal("model_2", role.gameObject!.Name);
        // The model that came too late must neither stay loose in the scene nor stand beside the
        // new one.
        Assert.DoesNotContain(Scenes.Roots, root => root.Name == "model_1");
        Assert.Single(role.gameObject.Parent!.Transform.Children);
        _game.Dispose();
    }

    /// <summary>Orders that come before the model wait for it; of each kind the last one counts.</summary>
    [Fact]
    public void AnEffectWaitsForTheModel()
    {
        var role = _game.AddWithoutModel();
        // There is no model to play on yet, so nothing is returned; the next order then takes this
        // one's place.
        Assert.Null(role.playEffect(9));
        Assert.Null(role.playEffect(7));
        EffectGame.AddTemplate("model_1");

        _game.Arrive();

        Assert.Equal([7u], role.effects.Select(effect => effect.id));
        _game.Dispose();
    }
}
