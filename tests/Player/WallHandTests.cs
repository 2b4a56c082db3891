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
        game.Run(4);
        Assert.InRange(hand.Position.X, -2.9f, -2.75f);
        Assert.True(hand.Position.Y > 1f, $"The hand hangs at {hand.Position}");

        game.Tap(KeyCode.H);
        game.Run(2);
        Assert.True(hand.Position.X > -2.7f);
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
        game.Run(4);
        Assert.Equal(isWall, hand.Position.Y > 1f);
    }

    /// <summary>Between two walls it hung in the air before both.</summary>
    [Theory]
    [InlineData(0.35f)]
    [InlineData(0.5f)]
    public void InACornerTheHandLiesOnTheNearerWall(float ahead)
    {
        using TestGame game = TestGame.Load("beside-a-wall");
        Transform character = game["Game/Players/Player 1/Character"].Transform,
            hand = game.Get<Animator>(character.Object.Path).Bone(HumanBone.LeftHand)!;
        float front = character.Position.Z + ahead;
        game.Scene.Wall(new Vector3(-1.5f, 1f, front + 0.5f), new Vector3(4f, 2f, 1f), "Front");
        game.Run(4);
        float toSide = hand.Position.X + 2.9f, toFront = front - hand.Position.Z;
        Assert.True(hand.Position.Y > 1f && MathF.Min(toSide, toFront) < 0.13f, $"{toSide} and {toFront} m from the walls.");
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
        Assert.InRange(head.Position.X, -2.85f + 0.1f, -2.4f);
    }
}
