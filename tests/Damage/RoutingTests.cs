/*
 * Checks that damage, healing, force and questions aimed at one part of a character reach the
 * health of the whole, and that the same static calls put up with nobody at the other end. Each
 * test builds its own scene from Level through Start, which lets it run for a moment, and disposes
 * of it at the end. Within a test the order matters: the health that one step takes is the room
 * that the next one fills.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class RoutingTests
{
    /// <summary>A character whose arm counts double, and a thing that has only hit points.</summary>
    private const string Level = """
        {
          "objects": [
            { "name": "Somebody", "tag": "enemy", "Rigidbody": { "useGravity": false }, "CapsuleCollider": {}, "health": {},
              "children": [ { "name": "Arm", "SphereCollider": {}, "characterDamageReceiver": { "damageMultiplier": 2 } } ] },
            { "name": "Thing", "position": [9, 0, 0], "health": {} },
          ],
        }
        """;

    [Fact]
    public void APartPassesOnWhatHitsIt()
    {
        using TestGame game = Start();
        SceneObject arm = game["Somebody/Arm"];
        health whole = game.Get<health>("Somebody");
        // The arm's multiplier of 2 turns 10 points into 20, and they come off the health of the
        // whole: 100 - 20 = 80.
        Assert.True(
            applyDamage.checkCanBeDamage(null, arm, 10f, default, default, null, damageConstant: true, searchClosestWeakSpot: false));
        Assert.Equal(80f, whole.healthAmount);
        Assert.Equal(game["Somebody"], applyDamage.getCharacterOrVehicle(arm));
        Assert.Equal(applyDamage.getPlaceToShoot(game["Somebody"]), applyDamage.getPlaceToShoot(arm));

        // Two pickups in one moment never fill more than there is room.
        Assert.Equal(20f, applyDamage.getHealthAmountToPick(arm, 50f));
        // Of the 50 asked for, only the missing 20 were granted. That answer already claims the
        // room, so the second one is 0 although setHeal hasn't run yet.
        Assert.Equal(0f, applyDamage.getHealthAmountToPick(arm, 50f));
        applyDamage.setHeal(20f, arm);
        Assert.True(applyDamage.checkIfMaxHealth(arm));

        applyDamage.killCharacter(null, arm, default, default, null, damageConstant: false);
        Assert.True(applyDamage.checkIfDead(arm));
    }

    [Fact]
    public void WithoutAPartOfItsOwnACharacterIsOne()
    {
        using TestGame game = Start();
        // Level gives a receiver to the arm only. Thing, which has no parts, has got one by the
        // time Start returns.
        Assert.Null(game["Somebody"].Get<characterDamageReceiver>());
        Assert.NotNull(game["Thing"].Get<characterDamageReceiver>());
    }

    [Fact]
    public void TheLivingHoldTheirGroundAndTheDeadFly()
    {
        using TestGame game = Start();
        // With a body on the arm and another on the whole, the answer of applyForce shows which of
        // the two was chosen.
        game["Somebody/Arm"].Add<Rigidbody>();
        SceneObject arm = game["Somebody/Arm"];
        Assert.Null(applyDamage.applyForce(arm));
        Assert.False(applyDamage.canApplyForce(arm));
        game["Somebody"].Tag = "Untagged";
        Assert.Equal(game.Get<Rigidbody>("Somebody"), applyDamage.applyForce(arm));
        game.Get<health>("Somebody").killByButton();
        Assert.Equal(arm.Get<Rigidbody>(), applyDamage.applyForce(arm));
    }

    [Fact]
    public void NothingAsksNobody()
    {
        using TestGame game = Start();
        SceneObject gone = game.Scene.Create("Gone");
        gone.DestroyNow();
        // Three ways to be nobody: null, an object already destroyed, and one that exists but has
        // no health.
        foreach (SceneObject? nobody in new[] { null, gone, game.Scene.Create("Stone") })
        {
            applyDamage.checkHealth(null, nobody, 5f, default, default, null, damageConstant: true, searchClosestWeakSpot: true);
            applyDamage.pushAnyCharacter(nobody, 1f, 1f, Vector3.UnitX);
            Assert.Equal(0f, applyDamage.getMaxHealthAmount(nobody));
            Assert.Equal(-1f, applyDamage.getCharacterHeight(nobody));
            Assert.False(applyDamage.checkIfDead(nobody) || applyDamage.checkIfMaxHealth(nobody) || applyDamage.checkIfMaxFuel(nobody));
        }
    }

    private static TestGame Start()
    {
        var game = TestGame.FromText(Level);
        game.Run(0.1);
        return game;
    }
}
