/*
 * Checks when the player's left hand rests on a wall beside him, and how far his body keeps from
 * it, by reading bone positions after the game has run. Each test loads the same room anew,
 * changes the wall, the player's pose or the keys, lets time pass and only then looks. Height
 * tells the hand's state: above 1 m it is on the wall, under 0.95 m it hangs. The wall lies
 * towards negative X, so a smaller X is nearer to it or inside it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class WallHandTests
{
    [Fact]
    public void TheNearHandLiesOnTheWallAndLeavesItForAWeapon()
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Transform hand = game.Get<Animator>("Game/Players/Player 1/Character").Bone(HumanBone.LeftHand)!;
        game.Run(2);
        Assert.InRange(hand.Position.X, -2.9f, -2.75f);
        Assert.True(hand.Position.Y > 1f, $"The hand hangs at {hand.Position}");

        game.Tap(KeyCode.H);
        game.Run(2);
        // This bound lies clear of -2.75, where the resting range above ends, so a hand still on
        // the wall fails.
        Assert.True(hand.Position.X > -2.7f);
    }

    /// <summary>Nobody stands there with an arm like a signpost.</summary>
    [Fact]
    public void TheHandComesDownWhileOneStandsAndReturnsWithTheNextSteps()
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Transform hand = game.Get<Animator>("Game/Players/Player 1/Character").Bone(HumanBone.LeftHand)!;
        game.Run(5);
        // After 2 seconds without a key the first test still finds the hand up, so it has to sink
        // between 2 and 5.
        Assert.True(hand.Position.Y < 0.95f, $"The hand is still at {hand.Position}");
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        Assert.True(hand.Position.Y > 1f, $"The hand hangs at {hand.Position}");
    }

    /// <summary>Nobody stretches his arm out for a wall.</summary>
    [Theory]
    [InlineData(0.35f)]
    [InlineData(0.45f)]
    [InlineData(0.48f)]
    [InlineData(0.6f)]
    [InlineData(0.7f)]
    public void AnArmOnAWallIsBent(float distance)
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Animator body = game.Get<Animator>("Game/Players/Player 1/Character");
        Transform hand = body.Bone(HumanBone.LeftHand)!, elbow = body.Bone(HumanBone.LeftLowerArm)!,
            shoulder = body.Bone(HumanBone.LeftUpperArm)!;
        game["Wall"].Transform.Position = new Vector3(-2.55f - distance, 1.25f, 0f);
        game.Run(2);
        float straight = Vector3.Distance(shoulder.Position, elbow.Position) + Vector3.Distance(elbow.Position, hand.Position);
        // A hanging arm may be straight, so a low hand passes as well. Otherwise, with 0.6 m of
        // arm, shoulder and hand must be less than 0.558 m apart.
        Assert.True(hand.Position.Y < 0.95f || Vector3.Distance(shoulder.Position, hand.Position) < straight * 0.93f,
            $"The hand is at {hand.Position}");
    }

    /// <summary>A hillside leans away: whoever climbs along it doesn't stretch out his arms.</summary>
    [Theory]
    [InlineData(10f, true)]
    [InlineData(18f, false)]
    public void AHandLiesOnWallsButNotOnHillsides(float lean, bool isWall)
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Transform hand = game.Get<Animator>("Game/Players/Player 1/Character").Bone(HumanBone.LeftHand)!;
        game["Wall"].Transform.Rotation = Rotation.Euler(0f, 0f, lean);
        game.Run(2);
        Assert.Equal(isWall, hand.Position.Y > 1f);
    }

    /// <summary>Whoever crouches leans forward; a wall takes no head.</summary>
    [Fact]
    public void WhoCrouchesBeforeAWallKeepsHisHeadOnThisSide()
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Transform character = game["Game/Players/Player 1/Character"].Transform,
            head = game.Get<Animator>(character.Object.Path).Bone(HumanBone.Head)!;
        character.SetPose(new Vector3(-2.5f, 0f, 0f), Rotation.Euler(0f, -90f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.InRange(head.Position.Y, 0.5f, 1.2f);
        // The lower bound comes to -2.75, which keeps the head 0.1 m on the player's side of
        // -2.85.
        Assert.InRange(head.Position.X, -2.85f + 0.1f, -2.4f);
    }
}
