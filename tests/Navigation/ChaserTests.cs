/*
 * Sets guards on a target in the level "maze" and checks how they move: finding the way, passing a
 * door, choosing a speed and keeping a distance. Most tests take the maze without its own
 * inhabitant and place copies of the "guard" template, whose own search for objectives is off so
 * that the test alone chooses the target. They then set distances or rates on the navigation and
 * run the game until a place is reached or a time is up.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>How AI characters get to their target, in the maze.</summary>
public class ChaserTests
{
    /// <summary>Without the one who lives there.</summary>
    private static TestGame Maze()
    {
        TestGame game = TestGame.Load("maze");
        // He is removed before any frame runs, so he can neither chase the player nor stand in the
        // way of the guards under test.
        game["Chaser"].DestroyNow();
        return game;
    }

    private static AINavMesh Chaser(TestGame game, Vector3 place, Transform? target)
    {
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, place, Quaternion.Identity);
        guard.Get<findObjectivesSystem>()!.Enabled = false;
        AINavMesh navigation = guard.Get<AINavMesh>()!;
        navigation.setTarget(target);
        // The navigation has to be told whether its body stands on the ground, so this part passes
        // that on from the controller.
        guard.Add<GroundTeller>();
        return navigation;
    }

    /// <summary>Round both walls, up the steps and over the gap.</summary>
    [Fact]
    public void ItFindsItsWayAndJumps()
    {
        using TestGame game = Maze();
        Transform goal = game["Goal"].Transform;
        AINavMesh chaser = Chaser(game, new Vector3(3f, 0f, -13f), goal);
        // It may come as near as 1 m, which is inside the 1.2 m waited for below; with a larger
        // distance it could stop too early and the wait would fail.
        chaser.minDistanceToEnemy = 1f;
        chaser.minDistanceToMoveBack = 0f;
        game.RunUntil(() => Vector3.Distance(chaser.Transform.Position, goal.Position) < 1.2f, atMost: 40);
        game.Run(1);
        Assert.False(chaser.followingTarget);
        // The goal is on a stage about 1 m high, so this height shows that it stands up there and
        // not below the goal.
        Assert.InRange(chaser.Transform.Position.Y, 0.9f, 1.1f);
    }

    /// <summary>Nobody is left behind at the only door.</summary>
    [Fact]
    public void TenPassThroughOneDoor()
    {
        using TestGame game = Maze();
        Transform inside = game.Scene.Create("Inside", new Vector3(8f, 0f, -3f)).Transform;
        List<AINavMesh> chasers = [];
        for (int i = 0; i < 10; i++)
        {
            // Two rows of five, 2 m apart and 1.5 m behind each other: number 7 stands at x = -4 +
            // 2 × 2 = 0 and z = -12 - 1.5 = -13.5.
            chasers.Add(Chaser(game, new Vector3(-4f + (2f * (i % 5)), 0f, -12f - (1.5f * (i / 5))), inside));
        }

        game.RunUntil(() => chasers.TrueForAll(chaser => chaser.Transform.Position.Z > -8.5f), atMost: 20);
    }

    /// <summary>It runs to a far friend and saunters beside a near one; an enemy has no such luck.</summary>
    [Theory]
    [InlineData(16f, true, 0.8f)]
    [InlineData(4f, true, 0.2f)]
    [InlineData(1f, true, 0.1f)]
    [InlineData(4f, false, 1f)]
    public void TheNearerAFriendTheSlowerItGoes(float distance, bool isFriend, float speed)
    {
        using TestGame game = Maze();
        Transform target = game.Scene.Create("Target", new Vector3(-12f + distance, 0f, -17f)).Transform;
        AINavMesh chaser = Chaser(game, new Vector3(-12f, 0f, -17f), target);
        chaser.setTargetType(isFriend, false);
        (chaser.minDistanceToFriend, chaser.minDistanceToEnemy, chaser.smoothSpeedWhenCloseToTarget) = (0.5f, 0.5f, true);
        // Two frames are enough to set the speed, and too few to change the distance noticeably.
        game.Frames(2);
        // The speeds for friends fit distance / 20 with a floor of 0.1: 16 m gives 0.8 and 4 m
        // gives 0.2, but 1 m gives 0.1 instead of 0.05. An enemy is approached at full speed.
        Assert.Equal(speed, chaser.navSpeed, 0.01f);
    }

    /// <summary>However long its way is good for.</summary>
    [Fact]
    public void ItFollowsATargetThatCreepsAway()
    {
        using TestGame game = Maze();
        Transform target = game.Scene.Create("Target", new Vector3(-12f, 0f, -17f)).Transform;
        AINavMesh chaser = Chaser(game, new Vector3(2f, 0f, -17f), target);
        (chaser.calculatePathRate, chaser.updateNavMeshPositionRate) = (9f, 0.2f);
        game.Run(1);
        // A new way isn't due within the 1.3 s of this test, so the step of 0.6 m can reach the
        // agent only through the faster update of its position.
        target.Position += new Vector3(0f, 0f, 0.6f);
        game.Run(0.3);
        Assert.Equal(target.Position, chaser.agent!.Destination);
        // The target lies in the direction of -X; more than 0.9 means at most about 26 degrees
        // off.
        Assert.True(Vector3.Dot(chaser.getMovementDirection(), -Vector3.UnitX) > 0.9f);
    }

    /// <summary>Stops at its distance, backs off when pressed, and flees to a place it can reach.</summary>
    [Fact]
    public void ItKeepsItsDistance()
    {
        using TestGame game = Maze();
        Transform target = game.Scene.Create("Target", new Vector3(-12f, 0f, -17f)).Transform;
        AINavMesh chaser = Chaser(game, new Vector3(2f, 0f, -17f), target);
        (chaser.minDistanceToEnemy, chaser.minDistanceToMoveBack) = (3f, 1.2f);
        game.Run(5);
        Assert.InRange(Vector3.Distance(chaser.Transform.Position, target.Position), 2.5f, 3f);

        // At 0.5 m the target is nearer than the 1.2 m at which the chaser moves back.
        target.Position = chaser.Transform.Position + new Vector3(0f, 0f, 0.5f);
        game.Run(3);
        Assert.InRange(Vector3.Distance(chaser.Transform.Position, target.Position), 1.2f, 2.4f);

        chaser.setAvoidTargetState(true);
        game.Run(8);
        Assert.True(Vector3.Distance(chaser.Transform.Position, target.Position) > 8f);
    }

    /// <summary>The one who lives there comes out by himself.</summary>
    [Fact]
    public void HeWhoKnowsWhereThePlayerIsComes()
    {
        using TestGame game = TestGame.Load("maze");
        Transform player = game["Game/Players/Player 1/Character"].Transform, chaser = game["Chaser"].Transform;
        game.RunUntil(() => Vector3.Distance(player.Position, chaser.Position) < 1.6f, atMost: 40);
    }

    private sealed class GroundTeller : Component
    {
        /// <summary>
        /// Asked anew in each frame, since the answer changes during a jump.
        /// </summary>
        protected internal override void OnFrame() => Get<AINavMesh>()!.setOnGroundState(Get<playerController>()!.playerOnGround);
    }
}
