/*
 * Puts a guard and a player on two floors with a gap of 6 units between and follows how the hunt
 * starts, ends and starts again. The constructor raises the alarm and waits until he has spotted
 * the player, so each test begins in the middle of a hunt. IsHunted then asks the scene's
 * fightWatch, while guard tells where he is. The test with the block plays in a yard of its own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard on one side of a gap, a player on the other. His post is well back from it.</summary>
public sealed class GuardAtGapTests : IDisposable
{
    /// <summary>
    /// The near side reaches from z = -12 to 0 and the far side from 6 to 18. So the post is in the
    /// middle of the one, and Across is 3 units in from the edge of the other.
    /// </summary>
    private static readonly Vector3 Across = new(0f, 0f, 9f), Post = new(0f, 0f, -6f);

    /// <summary>
    /// xUnit makes a new object of this class for each test, so every test has its own game and
    /// Dispose ends it.
    /// </summary>
    private readonly TestGame game = TestGame.FromObjects("""
        { "template": "daylight" },
        { "name": "Near side", "position": [0, -0.5, -6], "solid": { "size": [12, 1, 12] } },
        { "name": "Far side", "position": [0, -0.5, 12], "solid": { "size": [12, 1, 12] } },
        { "name": "Post", "position": [0, 0, -6], "AIWayPointPatrol": { "waitTimeBetweenPoints": 1, "patrolList": [{ "wayPoints": ["."] }] } },
        { "template": "guard", "name": "Guard", "position": [0, 0, -6], "AIPatrolSystem": { "patrolPath": "Post" } },
        { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 9] } } }
        """);

    private readonly findObjectivesSystem guard;
    private readonly SceneObject player;

    public GuardAtGapTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
        guard.enemyAlert(player);
        game.RunUntil(() => guard.onSpotted, atMost: 3);
    }

    private bool IsHunted => fightWatch.Of(game.Scene).isHunted(player);

    public void Dispose() => game.Dispose();

    /// <summary>Words and music wait for the end of a hunt, which would never come.</summary>
    [Fact]
    public void HeGivesUpGoesBackAndComesOnceThereIsAWay()
    {
        game.RunUntil(() => guard.Transform.Position.Z > -3f, atMost: 4);
        Assert.True(IsHunted);
        game.RunUntil(() => !IsHunted, atMost: 9);
        game.RunUntil(() => Vector3.Distance(guard.Transform.Position, Post) < 1f);

        // He sees him there all the time.
        guard.Transform.Rotation = Quaternion.Identity;
        // Turned to +Z he looks straight at the player for 5 seconds. Sight alone must not start
        // the hunt again while no way leads across.
        game.Run(5);
        Assert.False(IsHunted || guard.checkingThreat);
        // Now on the guard's own side, where he can walk to him.
        player.Transform.Position = new Vector3(0f, 0f, -2f);
        game.RunUntil(() => IsHunted, atMost: 6);
    }

    /// <summary>Who stands right before him and can't do anything, as beside a car: he raises no new alarm every few seconds.</summary>
    [Fact]
    public void WhomHeCanWalkToHeNeverLoses()
    {
        guard.attackType = AIAttackType.weapons;
        player.Transform.Position = new Vector3(0f, 0f, -2f);
        // Looked at after each frame, since an alarm lost and raised again in between would go
        // unseen at the end.
        for (int i = 0; i < 800; i++)
        {
            game.Frames(1);
            Assert.True(guard.onSpotted, $"lost him after {i} frames");
        }
    }

    /// <summary>Else he would stand at the edge until he is dead.</summary>
    [Fact]
    public void WhoShootsAtHimAcrossItDrivesHimAway()
    {
        // Long enough for the first hunt to run down, so that what follows is the answer to the
        // shot.
        game.Run(9);
        player.Transform.Position = Across;
        applyDamage.checkHealth(
            null, guard.Object, 5f, -Vector3.UnitZ, guard.Transform.Position, player, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(3);
        // Behind his post at -6, yet still on his floor, which ends at -12. From the player at z =
        // 9 that is at least 16.5 units.
        Assert.InRange(guard.Transform.Position.Z, -12f, -7.5f);
        game.RunUntil(() => !IsHunted, atMost: 12);
    }

    /// <summary>No way leads up there, but his fists reach him from its side.</summary>
    [Theory]
    [InlineData("0.6", "0.6")]
    [InlineData("1.2", "0.6")]
    [InlineData("1.6", "0.6")]
    [InlineData("0.8", "1.2")]
    public void NobodyIsSafeInTheMiddleOfABlock(string width, string height)
    {
        using TestGame yard = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "name": "Block", "stand": [0, 0, 0], "solid": { "size": [{{width}}, {{height}}, {{width}}] } },
            { "template": "guard", "name": "Guard", "position": [0, 0, -6] },
            { "template": "game", "inside": { "Players/Player": { "position": [0, {{height}}, 0] } } }
            """);
        yard.Run(0.5);
        health victim = yard.Get<health>("Game/Players/Player 1/Character");
        yard.Get<findObjectivesSystem>("Guard").enemyAlert(victim.Object);
        yard.Run(9);
        // At least 20 points must be gone, so he was truly hit from below.
        Assert.InRange(victim.healthAmount, 0f, 80f);
    }

    /// <summary>
    /// The guard has just given up the hunt when the player stands 1.2 beside him and deals 5
    /// points of damage. Having given up must not keep him from fighting: after 3 seconds he hunts
    /// again and has stayed within 2.5 units.
    /// </summary>
    [Fact]
    public void WhoComesOverAndStrikesAtOnceIsFought()
    {
        game.RunUntil(() => guard.Transform.Position.Z > -3f, atMost: 4);
        game.RunUntil(() => !IsHunted, atMost: 9);
        player.Transform.Position = guard.Transform.Position + new Vector3(1.2f, 0f, 0f);
        game.Frames(2);
        applyDamage.checkHealth(
            null, guard.Object, 5f, -Vector3.UnitZ, guard.Transform.Position, player, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(3);
        Assert.True(IsHunted);
        Assert.InRange(Vector3.Distance(player.Transform.Position, guard.Transform.Position), 0f, 2.5f);
    }
}
