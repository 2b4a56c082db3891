using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class GlanceTests
{
    /// <summary>The head goes to the sign, and back once a wall hides it.</summary>
    [Fact]
    public void TheHeadTurnsToWhatItCanSee()
    {
        using TestGame game = TestGame.Load("glances");
        game.Run(3);
        Animator animator = game.Get<Animator>("Game/Players/Player 1/Character");
        Assert.InRange(Turn(), 25f, 50f);
        game["Wall"].SetActive(true);
        game.Run(4);
        Assert.InRange(Turn(), -12f, 12f);

        float Turn()
        {
            Transform head = animator.Bone(HumanBone.Head)!;
            return Maths.SignedAngleOnPlane(animator.Transform.Forward, head.Forward, Vector3.UnitY);
        }
    }
}
