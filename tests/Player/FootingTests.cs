using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FootingTests
{
    /// <summary>One foot on a block of 15 cm, the other beside it: both soles lie on their ground.</summary>
    [Fact]
    public void BothFeetFindTheirGround()
    {
        using TestGame game = TestGame.Load("uneven-ground");
        game.Run(1);
        playerController player = game.Scene.Find<playerController>()!;
        Animator animator = player.Get<Animator>()!;
        (float left, float right) = (Height(HumanBone.LeftFoot), Height(HumanBone.RightFoot));
        player.Transform.Position = new Vector3(0.02f, 0.16f, 0f);
        game.Run(4);
        Assert.Equal(left, Height(HumanBone.LeftFoot), 0.02f);
        Assert.Equal(right + 0.15f, Height(HumanBone.RightFoot), 0.02f);

        float Height(HumanBone foot) => animator.Bone(foot)!.Position.Y;
    }
}
