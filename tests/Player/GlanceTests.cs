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

        // What was taken from beside his feet is nothing to look for.
        headTrackTarget taken = game.Scene.Copy(game.Scene.Templates.Find("worth-a-look")!,
            animator.Transform.Position + (animator.Transform.Forward * 0.8f), Quaternion.Identity).Get<headTrackTarget>()!;
        game.Run(0.3);
        taken.disableState();
        game.Run(3);
        Assert.InRange(Turn(), 25f, 50f);

        // With full hands, too.
        SceneObject crate = game.Scene.Copy(game.Scene.Templates.Find("crate")!,
            animator.Transform.Position + animator.Transform.Forward + (Vector3.UnitY * 0.4f), Quaternion.Identity);
        game.Run(0.3);
        game.Tap(KeyCode.G);
        game.Run(3);
        Assert.Equal(crate, animator.Get<grabObjects>()!.objectHeld);
        Assert.InRange(Turn(), 25f, 50f);
        game.Tap(KeyCode.G);
        game["Wall"].SetActive(true);
        game.Run(4);
        Assert.InRange(Turn(), -12f, 12f);

        float Turn()
        {
            Transform head = animator.Bone(HumanBone.Head)!;
            return Maths.SignedAngleOnPlane(animator.Transform.Forward, head.Forward, Vector3.UnitY);
        }
    }

    /// <summary>Somebody under a lamp looks up at it, or not at all: nobody bends over backwards.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.5f)]
    [InlineData(1.5f)]
    public void NobodyBendsOverBackwards(float ahead)
    {
        using TestGame game = TestGame.Load("glances");
        Animator animator = game.Get<Animator>("Game/Players/Player 1/Character");
        Transform body = animator.Transform;
        game.Scene.Copy(game.Scene.Templates.Find("worth-a-look")!, body.Position + new Vector3(0f, 2.6f, ahead), Quaternion.Identity);
        game.Run(3);
        Transform chest = animator.Bone(HumanBone.Chest)!, neck = animator.Bone(HumanBone.Neck)!, hips = animator.Bone(HumanBone.Hips)!;
        float lean = Maths.Angle(neck.Position - hips.Position, Vector3.UnitY);
        Assert.InRange(lean, 0f, 10f);
    }
}
