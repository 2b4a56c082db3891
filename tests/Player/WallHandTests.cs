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
}
