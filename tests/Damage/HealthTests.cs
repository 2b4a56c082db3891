/*
 * Checks the arithmetic of a single health component: damage, healing, weak spots, regeneration,
 * reserved first aid and poison. Start builds a scene with a Target that has 100 points and a
 * Deaths object that notes when an event has reached it, and Hit strikes the target. Such calls
 * change the points at once, so several can fall into the same moment, while whatever works over
 * time goes on only in game.Run.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class HealthTests
{
    private static readonly Vector3 Chest = new(0f, 1f, 0f);

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(-5f)]
    [InlineData(0f)]
    public void WhatIsNoDamageAndNoHealingChangesNothing(float amount)
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        Hit(target, 30f);
        // Comparisons with NaN are false, so a check for amount <= 0 alone would let it through,
        // and a sum with NaN stays NaN.
        Hit(target, amount);
        target.getHealth(amount);
        target.addAuxHealthAmount(float.NaN);
        Assert.Equal((70f, 70f), (target.healthAmount, target.auxHealthAmount));
    }

    [Fact]
    public void AProjectileCountsOnceInAMoment()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        SceneObject bullet = game.Scene.Create("Bullet"), other = game.Scene.Create("Other");
        Hit(target, 10f, bullet);
        Hit(target, 10f, bullet);
        Assert.Equal(90f, target.healthAmount);

        // Each for itself, whoever else hits meanwhile.
        game.Run(0.2);
        // After 0.2 s the bullet is still held off, and only the other one counts: 90 - 10 = 80.
        Hit(target, 10f, other);
        Hit(target, 10f, bullet);
        Assert.Equal(80f, target.healthAmount);
        game.Run(0.2);
        // Now it is the other way round: 0.4 s after its last counted hit the bullet gets through,
        // although it was turned away 0.2 s ago. So a refused hit doesn't lengthen the wait.
        Hit(target, 10f, other);
        Hit(target, 10f, bullet);
        Assert.Equal(70f, target.healthAmount);
        // Constant damage has no such wait: both calls count in the same moment.
        target.takeConstantDamage(5f);
        target.takeConstantDamage(5f);
        Assert.Equal(60f, target.healthAmount);
    }

    /// <summary>Fire and poison go on all the time; each blow counts nevertheless, and an end is an end.</summary>
    [Fact]
    public void WhoeverIsPoisonedFeelsEachBlowAndCanBeKilled()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        SceneObject fist = game.Scene.Create("Fist");
        target.setDamageTargetOverTimeState(0f, 10f, 0.1f, 0.1f, damageOverTimeToDeath: false);
        for (int i = 0; i < 3; i++)
        {
            // Read anew in each round, because the poison takes points between the blows. No frame
            // passes before the check, so the difference is the blow alone.
            float before = target.healthAmount;
            Hit(target, 10f, fist);
            Assert.Equal(before - 10f, target.healthAmount);
            game.Run(0.5);
        }

        target.takeHealth(1f);
        target.killCharacter();
        Assert.True(target.dead);
    }

    /// <summary>Neither of two deadly hits, nor of a harmless one that sets off a deadly one.</summary>
    [Theory]
    [InlineData(500f)]
    [InlineData(50f)]
    public void NobodyDiesTwice(float first)
    {
        using TestGame game = Start("""
            "damageFunctionCall": [".", "health.takeConstantDamage", 500], "deadFuncionCall": ["Deaths", "simpleEventSystem.activateDevice"],
            """);
        health target = game.Get<health>("Target");
        // The hit's own event deals 500 from within setDamage. With 500 the hit and its event are
        // both deadly, with 50 only the event is.
        Hit(target, first);
        Hit(target, 500f);
        Assert.True(target.dead);
        Assert.True(game.Get<simpleEventSystem>("Deaths").activated);
        // Healing doesn't wake the dead; only resurrect below gives the points back, and it leaves
        // no room to heal.
        target.getHealth(50f);
        Assert.Equal(0f, target.healthAmount);

        target.resurrect();
        Assert.Equal((false, 100f, 0f), (target.dead, target.healthAmount, target.getHealthAmountToLimit()));
    }

    [Fact]
    public void ASpotWithPointsOfItsOwnKillsWhenItIsWorn()
    {
        using TestGame game = Start("""
            "advancedSettings": { "useWeakSpots": true, "weakSpots": [
              { "spotTransform": ".", "damageMultiplier": 1, "useHealthAmountOnSpot": true, "healhtAmountOnSpot": 30, "killCharacterOnEmtpyHealthAmountOnSpot": true,
                "eventOnEmtpyHealthAmountOnSpot": ["Deaths", "simpleEventSystem.activateDevice"] } ] },
            """);
        health target = game.Get<health>("Target");
        Hit(target, 10f, spots: true);
        Hit(target, 10f, spots: true);
        Assert.Equal(80f, target.healthAmount);
        // There is one spot, so index 1 is out of range and must do nothing. Spot 0 has 30 - 2 ×
        // 10 = 10 points left, and the next call kills him although the body still has plenty.
        target.damageSpot(1, 10f);
        Assert.False(target.dead);
        target.damageSpot(0, 10f);
        Assert.True(target.dead);
        Assert.True(game.Get<simpleEventSystem>("Deaths").activated);
    }

    /// <summary>A shell that nothing gets through rings all the same.</summary>
    [Fact]
    public void ASpotThatTakesNoDamageTellsThatItWasHit()
    {
        using TestGame game = Start("""
            "advancedSettings": { "useWeakSpots": true, "weakSpots": [
              { "spotTransform": ".", "damageMultiplier": 0, "sendFunctionWhenDamage": true, "damageFunction": ["Deaths", "simpleEventSystem.activateDevice"] } ] },
            """);
        health target = game.Get<health>("Target");
        // 10 × 0 = 0 points are lost, but the spot's event has to be raised all the same.
        Hit(target, 10f, spots: true);
        Assert.Equal(100f, target.healthAmount);
        Assert.True(game.Get<simpleEventSystem>("Deaths").activated);
    }

    [Fact]
    public void PointsComeBackInStepsOrFlow()
    {
        using TestGame game = Start("""
            "regenerateHealth": true, "regenerateTime": 2, "regenerateAmount": 10,
            """);
        health target = game.Get<health>("Target");
        Hit(target, 50f);
        game.Run(1.9);
        Assert.Equal(50f, target.healthAmount);
        // 4.1 s after the hit two steps of 2 s are over: 50 + 2 × 10 = 70.
        game.Run(2.2);
        Assert.Equal(70f, target.healthAmount);

        target.constantRegenerate = true;
        target.regenerateSpeed = 20f;
        // At 20 a second, 2.5 s would fill the missing 30 points. The upper bound of 99 thus asks
        // for a wait before the flow begins.
        game.Run(2.5);
        Assert.InRange(target.healthAmount, 72f, 99f);
        game.Run(3);
        Assert.Equal(100f, target.healthAmount);
    }

    /// <summary>First aid on its way keeps its room, whatever happens meanwhile; what never arrives blocks nobody.</summary>
    [Fact]
    public void GiftsAreNeitherWastedNorWaitedForWhenTheyAreLost()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        Hit(target, 60f);
        Assert.Equal(40f, applyDamage.getHealthAmountToPick(target.Object, 40f));
        // The first 40 are on their way, so of the 60 missing only 20 are still free.
        Assert.Equal(20f, applyDamage.getHealthAmountToPick(target.Object, 40f));
        Hit(target, 10f);
        target.getHealth(40f);
        // The first gift has arrived: 30 + 40 = 70. The 20 of the second are still reserved, which
        // leaves 10.
        Assert.Equal(10f, applyDamage.getHealthAmountToPick(target.Object, 40f));

        // After 4 s the gifts that never came have lost their claim, and the whole gap of 30 is
        // free again.
        game.Run(4);
        Assert.Equal(30f, applyDamage.getHealthAmountToPick(target.Object, 40f));
    }

    [Fact]
    public void AnEventThatSetsThePointsLeavesRoomToHeal()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        target.healthAmount = 40f;
        Assert.Equal((40f, 100f), (target.healthAmount, target.maxhealthAmount));
        target.getHealth(500f);
        Assert.Equal(100f, target.healthAmount);
    }

    /// <summary>Whether it is saved on the way or not, and at any number of pictures a second.</summary>
    [Fact]
    public void PoisonHurtsAsOftenAsItSays()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        // Steps of 1 fall every 0.1 s, the first at 0.1 s. The one due at 3 s no longer counts,
        // which makes 29.
        target.setDamageTargetOverTimeState(0f, 3f, 1f, 0.1f, damageOverTimeToDeath: false);
        game.Run(4);
        Assert.Equal(71f, target.healthAmount);
    }

    [Fact]
    public void ANewPoisonReplacesTheOld()
    {
        using TestGame game = Start("");
        health target = game.Get<health>("Target");
        target.setDamageTargetOverTimeState(0f, 100f, 10f, 0.5f, damageOverTimeToDeath: false);
        game.Run(0.1);
        // Replaces the first poison before its step at 0.5 s. The new one strikes at 0.5 and 1 s
        // and ends at 1.2 s: 100 - 2 = 98.
        target.setDamageTargetOverTimeState(0f, 1.2f, 1f, 0.5f, damageOverTimeToDeath: false);
        game.Run(5);
        Assert.Equal(98f, target.healthAmount);

        target.setDamageTargetOverTimeState(0f, 0.5f, 30f, 0.1f, damageOverTimeToDeath: true);
        game.Run(2);
        Assert.True(target.dead);
    }

    /// <summary>
    /// Without a source the damage is constant, so repeated hits all count; with one, the wait for
    /// each source applies.
    /// </summary>
    private static void Hit(health target, float amount, SceneObject? by = null, bool spots = false) =>
        target.setDamage(amount, Vector3.UnitZ, Chest, null, by, damageConstant: by == null, searchClosestWeakSpot: spots);

    private static TestGame Start(string values)
    {
        // With two dollar signs single braces are plain JSON and double ones insert the values,
        // which may be empty or end in a comma.
        var game = TestGame.FromText($$"""
            { "objects": [ { "name": "Deaths", "simpleEventSystem": {} }, { "name": "Target", "health": { {{values}} } } ] }
            """);
        game.Run(0.1);
        return game;
    }
}
