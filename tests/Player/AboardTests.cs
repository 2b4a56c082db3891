/*
 * Plays the same short scene on a ship at rest and on one under way, and expects the same result
 * as seen from the ship. Each entry of Cases names a room and a function that acts in it and
 * returns a world position. Play loads the room, puts the ship under the hero, sets its course and
 * turns that position into the ship's space. Anything that holds on to a place in world space
 * falls behind the ship and fails the comparison. One more test carries a partner away and expects
 * the talk to end.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Where something is or shall be belongs to what one stands on: on a ferry under way all goes as in its harbour.</summary>
public sealed class AboardTests
{
    private static readonly Dictionary<string, (string Room, Func<TestGame, playerController, Transform, Vector3> Play)> Cases = new()
    {
        ["the picture of a talk"] = ("conversation", static (game, hero, _) =>
        {
            game.Tap(KeyCode.E);
            game.Run(2);
            return hero.playerCameraManager!.getMainCamera()!.Transform.Position;
        }
        ),
        ["a place that one pointed at"] = ("pointing", static (game, hero, _) =>
        {
            playerNavMeshSystem pointing = hero.Get<playerNavMeshSystem>()!;
            pointing.setTargetType(false, false, true);
            // The goal is given in world space while the ship moves, so the walk ends at the right
            // spot only if the goal travels along.
            pointing.walk.goTo(hero.Transform.Position + new Vector3(4f, 0f, 2f));
            game.Run(4);
            // He must have arrived, or a point somewhere along the walk would be compared.
            Assert.False(pointing.followingTarget);
            return hero.Transform.Position;
        }
        ),
        ["a hand on a wall"] = ("beside-a-wall", static (game, hero, _) =>
        {
            handsOnSurfaceIKSystem hands = hero.Get<handsOnSurfaceIKSystem>()!;
            hands.secondsOfRest = 0f;
            game.Run(2);
            return hands.handsToSurfaceInfoList.Find(static hand => hand.surfaceFound)!.currentHandPosition;
        }
        ),
        ["what a machine gives"] = ("simple-devices", static (game, _, _) =>
        {
            SceneObject? gift = null;
            objectDistributorSystem machine = game.Scene.Find<objectDistributorSystem>()!;
            machine.useEventOnObjectInstatiated = true;
            machine.evenOnObjectInstantiated.Add(made => gift = made);
            machine.spawnObject();
            game.Run(1.5);
            return gift!.Transform.Position;
        }
        ),
        ["where an ally was told to wait"] = ("allies", static (game, _, ship) =>
        {
            AINavMesh ally = game.Get<AINavMesh>("Ada");
            ally.wait(null);
            game.Run(1);
            // The ally is moved two units in the ship's space, not the world's, so the way back to
            // the waiting place is the same at both speeds.
            ally.Transform.Position = ship.ToWorldPoint(ship.ToLocalPoint(ally.Transform.Position) + new Vector3(0f, 0f, -2f));
            ally.orders.obeyAgain();
            game.Run(3);
            return ally.Transform.Position;
        }
        ),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItGoesAlong(string what)
    {
        // The run at speed 0 is the measure for the one at speed 3, so no case needs an expected
        // position of its own.
        Vector3 still = Play(what, 0f);
        Assert.InRange(Vector3.Distance(still, Play(what, 3f)), 0f, 0.25f);
    }

    /// <summary>She stands on the shore.</summary>
    [Fact]
    public void ATalkEndsWhenTheFerryLeavesWithOneOfThem()
    {
        using TestGame game = TestGame.Load("conversation");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        dialogContentSystem talk = game.Scene.Find<dialogContentSystem>()!;
        Assert.True(talk.dialogActive);
        // Moves her off in one go, as a departing ferry would. The talk has to end by itself
        // within 0.1 seconds and give back the legs.
        game["Mira"].Transform.Position += new Vector3(0f, 0f, 9f);
        game.Run(0.1);
        Assert.True(!talk.dialogActive && game.Scene.Find<playerController>()!.isFree(claims.legs));
    }

    /// <summary>Seen from the ferry.</summary>
    private static Vector3 Play(string what, float speed)
    {
        (string room, Func<TestGame, playerController, Transform, Vector3> play) = Cases[what];
        using TestGame game = TestGame.Load(room);
        game.Run(0.5);
        playerController hero = game.Scene.Find<playerController>()!;
        Transform ship = Voyage.Board(game, hero.Transform.Position).Transform;
        game.Frames(2);
        // The ship moves along x only and does not turn. At speed 0 the product is 0, so it stays
        // in place.
        ship.Object.Get<Voyage>()!.Course = time => (new Vector3(speed * MovingGroundTests.Eased(time), 0f, 0f), Quaternion.Identity);
        game.Run(1.5);
        // The conversion comes after the play, so it uses the ship's place at the moment when the
        // result was taken.
        return ship.ToLocalPoint(play(game, hero, ship));
    }
}
