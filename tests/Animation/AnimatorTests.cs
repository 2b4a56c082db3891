/*
 * Drives a character's animator through its parameters and checks the states, bones and root
 * motion that come out. The tests share one shape: set parameters or start a state, let the game
 * run by frames or seconds, then read the animator, a bone or the object's transform. Frames
 * advances by a count and Run by seconds, and nothing set on the animator is looked at before one
 * of them has passed, save for errors and direct writes to bones. Tests that compare two bodies
 * build a second figure with its own game, so both must be advanced by the same amount.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no parameter or state carries over
    /// from one test to the next.
    /// </summary>
    private readonly Figure figure = new();

    private Animator Animator => figure.Animator;

    public void Dispose() => figure.Dispose();

    [Fact]
    public void AJumpAFallAndALandingFollowEachOther()
    {
        Animator.SetFloat("JumpLeg", 1f);
        Animator.SetFloat("Jump", 6f);
        Animator.SetBool("OnGround", false);
        // One frame is enough to begin the change but not to finish it, which is why both
        // conditions hold here and the later check needs another 0.2 seconds.
        figure.Game.Frames(1);
        Assert.True(Animator.IsInState("Grounded") && Animator.IsInTransition(), "in a change the old state is the current one");
        figure.Game.Run(0.2);
        Assert.True(Animator.IsInState("Jump") && !Animator.IsInTransition());

        Animator.SetFloat("Jump", -5f);
        figure.Game.Run(0.6);
        Assert.True(Animator.IsInState("Fall"));
        Animator.SetBool("OnGround", true);
        figure.Game.Run(0.2);
        Assert.True(Animator.IsInState("Soft Landing"));
        figure.Game.Run(1);
        Assert.True(Animator.IsInState("Grounded"));

        // The ground flag is still true from above, so Fall is left at once and the speed alone
        // decides the landing: -5 gave the soft one, -20 gives the hard one.
        Animator.CrossFade("Fall", 0f);
        Animator.SetFloat("Jump", -20f);
        figure.Game.Run(0.2);
        Assert.True(Animator.IsInState("Hard Landing"));
    }

    [Fact]
    public void WhoeverComesLaterMayChangeThePoseToo()
    {
        figure.Game.Frames(2);
        Recorder late = Animator.Object.Add<Recorder>();
        figure.Game.Frames(1);
        Assert.Contains($"{late.Name}.pose", late.Notes);
        figure.Game.Scene.Destroy(late);
        figure.Game.Frames(1);
        // Cleared only after a frame has passed since the removal, so that notes from before or
        // during it don't count; only the frame that follows is judged.
        late.Notes.Clear();
        figure.Game.Frames(1);
        Assert.Empty(late.Notes);
    }

    [Fact]
    public void WhateverChangesThePoseNeverJumps()
    {
        // The fixed seed repeats the same 5000 steps in each run, so a step number in a failure
        // message can be found again.
        var random = new Random(7);
        string[] flags = ["OnGround", "Crouch", "Strafe Mode Active", "Moving", "Aiming Mode Active", "Dead"];
        HumanBone[] bones = Enum.GetValues<HumanBone>();
        var before = new Quaternion[bones.Length];
        float forward = 0f;
        for (int i = 0; i < 5000; i++)
        {
            if (random.Next(6) == 0)
            {
                Animator.SetBool(flags[random.Next(flags.Length)], random.Next(2) == 0);
                // The target is one of 0, 0.5, 1, 1.5 and 2. It changes about once in six steps,
                // often while an earlier change is still being blended.
                forward = random.Next(5) * 0.5f;
            }

            // The damped overload moves towards the target over several steps. It is called in all
            // steps, not just when the target changes, or the value would stop halfway.
            Animator.SetFloat("Forward", forward, 0.1f, 0.02f);
            Animator.SetFloat("Horizontal", forward - 1f, 0.1f, 0.02f);
            figure.Game.Frames(1);
            for (int bone = 0; bone < bones.Length; bone++)
            {
                Quaternion now = Animator.Bone(bones[bone])!.LocalRotation;
                // In the first step the array still holds default quaternions, which are no
                // rotations, so there is nothing to compare with yet.
                float turned = i == 0 ? 0f : Rotation.Angle(before[bone], now);

                // The shins of a sprint turn by 24 degrees in a step, and those of a body that is torn from lying to jumping by 60.
                Assert.True(turned < 70f, $"step {i}: {bones[bone]} turns by {turned:0} degrees");
                before[bone] = now;
            }
        }
    }

    [Fact, FrameByFrame]
    public void RootMotionEndsWithTheHandWhereItWasWanted()
    {
        figure.Object.Transform.SetPose(new Vector3(3f, 1f, 2f), Rotation.Euler(0f, 70f, 0f));
        // Worked out after the figure is placed, since it is relative to it: 2.25 above a figure
        // standing at height 1 gives an edge at height 3.25.
        Vector3 edge = figure.Object.Transform.ToWorldPoint(new Vector3(0.3f, 2.25f, 0.45f));
        Animator.CrossFade("Climb Ledge", 0f);
        // Stands for "not measured yet". Only the first frame at or past 0.3, the end of the
        // matching window, is measured; if the climb never got there, the value would stay and
        // fail the check below.
        float miss = float.MaxValue;
        for (int i = 0; i < 90; i++)
        {
            // Asked again in each frame, because a request lapses when it isn't repeated.
            Animator.MatchTarget(edge, Quaternion.Identity, IkGoal.RightHand, Vector3.One, 0f, 0.05f, 0.3f);
            figure.Game.Frames(1);
            if (Animator.NormalizedTime() >= 0.3f && miss == float.MaxValue)
            {
                // Poses may still be pending after a frame; they are written out first so that the
                // hand is measured where this frame puts it.
                figure.Game.Scene.Animation.WritePoses();
                miss = Vector3.Distance(edge, Animator.GoalPosition(IkGoal.RightHand));
            }
        }

        Assert.True(miss < 0.03f, $"{miss} m off");
        figure.Game.Run(1);
        Assert.True(figure.Position.Y > 2.9f, "the climb goes on to the top");
    }

    /// <summary>
    /// Whoever is hit while he climbs asks no longer for his hand to be there; else the next state would draw him to the old place.
    /// </summary>
    [Fact]
    public void AWantedPlaceIsForgottenWhenNobodyAsksForItAnyMore()
    {
        Vector3 far = figure.Position + new Vector3(30f, 0f, 0f);
        Animator.CrossFade("Climb Ledge", 0f);
        // Asked just once, for a window that opens at 0.05. The check after two frames makes sure
        // that it hasn't opened yet, so the request must have lapsed before it could pull the body
        // towards a place 30 m away.
        Animator.MatchTarget(far, Quaternion.Identity, IkGoal.RightHand, Vector3.One, 0f, 0.05f, 0.3f);
        figure.Game.Frames(2);
        Assert.True(Animator.NormalizedTime() < 0.05f);
        figure.Game.Run(1);
        Assert.InRange(figure.Position.X, -1f, 1f);
    }

    /// <summary>Nobody works out poses that nobody looks at, and whoever looks at last must not notice.</summary>
    [Fact]
    public void WhoIsRarelyLookedAtStandsLikeWhoIsWatched()
    {
        using var watched = new Figure();
        SceneObject[] tools = [.. new[] { figure, watched }.Select(static holder =>
        {
            // The tool is a child of the hand, so its position is right only if the bones above it
            // are up to date.
            SceneObject tool = holder.Game.Scene.Create("Tool", holder.Animator.Bone(HumanBone.RightHand));
            holder.Animator.SetFloat("Forward", 1f);
            return tool;
        })];
        for (int i = 0; i < 100; i++)
        {
            figure.Game.Frames(1);
            watched.Game.Frames(1);
            // The watched figure is read in each frame, the other one only at steps 32, 65 and 98.
            // Equal results there show that skipped poses leave no trace.
            Vector3 seen = tools[1].Transform.Position;
            if (i % 33 == 32)
            {
                Assert.Equal(seen, tools[0].Transform.Position);
                Assert.Equal(watched.Animator.Bone(HumanBone.LeftFoot)!.LocalRotation,
                    figure.Animator.Bone(HumanBone.LeftFoot)!.LocalRotation);
            }
        }

        // What code writes to a bone between two looks isn't written over.
        figure.Game.Frames(1);
        figure.Animator.Bone(HumanBone.Head)!.LocalRotation = Quaternion.Identity;
        Assert.Equal(Quaternion.Identity, figure.Animator.Bone(HumanBone.Head)!.LocalRotation);
    }

    [Fact]
    public void AGestureMovesTheArmsWhileTheLegsWalkOn()
    {
        using var other = new Figure();
        foreach (Animator animator in new[] { Animator, other.Animator })
        {
            // Both walk at the same pace, so the gesture is the one difference between them.
            animator.SetFloat("Forward", 0.5f);
        }

        // The last argument is the layer; the walk goes on in the layer below, which the feet are
        // compared for.
        Animator.CrossFade("Press Button", 0.1f, 2);
        figure.Game.Run(0.5);
        other.Game.Run(0.5);
        Assert.True(
            Rotation.Angle(Animator.Bone(HumanBone.RightUpperArm)!.Rotation, other.Animator.Bone(HumanBone.RightUpperArm)!.Rotation) > 20f);
        Assert.True(Vector3.Distance(figure.Place(HumanBone.LeftFoot), other.Place(HumanBone.LeftFoot)) < 1e-3f);
    }

    [Fact]
    public void BlowsFollowTheNumbersAndEndByThemselves()
    {
        const int Combat = 3;
        List<HumanClip> playing = [];
        Animator.SetInteger("Punch ID", 1);
        figure.Game.Run(0.2);
        Animator.GetClips(Combat, playing);
        // Single also fails when a second clip is mixed in, so the blow must have the layer to
        // itself after 0.2 seconds.
        Assert.Equal("punch-left", playing.Single().Name);
        Animator.SetInteger("Punch ID", 2);
        figure.Game.Run(0.2);
        Assert.True(Animator.IsInState("Punch Right", Combat));

        // The number stays until the game sees that the blow has ended; it must not strike again meanwhile.
        figure.Game.Run(2);
        // The list still holds the first blow; emptied, it shows only what the next call puts
        // there.
        playing.Clear();
        Animator.GetClips(Combat, playing);
        Assert.Empty(playing);
        Animator.SetInteger("Punch ID", 0);
        figure.Game.Run(0.1);
        Assert.True(Animator.IsInState("None", Combat));
    }

    [Fact]
    public void SwitchedOffItLeavesTheBonesAlone()
    {
        figure.Game.Run(0.1);
        Animator.Enabled = false;
        Transform head = Animator.Bone(HumanBone.Head)!;
        head.LocalRotation = Rotation.Euler(0f, 50f, 0f);
        // Rotation and scale are both changed to tell them apart later: switched on again, the
        // animator takes back the rotation but leaves the scale as it was set.
        head.LocalScale = Vector3.Zero;
        figure.Game.Run(0.1);
        Assert.Equal(50f, head.LocalEulerAngles.Y, 0.01f);

        Animator.Enabled = true;
        figure.Game.Frames(1);
        Assert.NotEqual(50f, head.LocalEulerAngles.Y, 1f);
        Assert.Equal(Vector3.Zero, head.LocalScale);
    }

    [Fact]
    public void WithoutRootMotionTheRotationIsTheObjectsOwn()
    {
        Animator.SetFloat("Turn", 1f);
        figure.Game.Run(1);
        // A wide range, as only the direction and rough size of the turn matter; below 360 degrees
        // the angle can't have wrapped round to a small one.
        Assert.InRange(figure.Object.Transform.EulerAngles.Y, 30f, 200f);

        Animator.ApplyRootMotion = false;
        Quaternion before = figure.Object.Transform.Rotation;
        // Turn is still 1 here, so the body would go on turning if root motion were applied.
        figure.Game.Run(1);
        Assert.Equal(0f, Rotation.Angle(before, figure.Object.Transform.Rotation), 0.01f);
    }

    [Fact]
    public void UnknownNamesAreReportedOnce()
    {
        figure.Game.ExpectError("no parameter \"Forwards\"", () => Animator.SetFloat("Forwards", 1f));
        // The same wrong name once more, now outside the expectation: the report belongs to the
        // first call.
        Animator.SetFloat("Forwards", 1f);
    }

    /// <summary>
    /// In the first case the misspelt clip stands on the second line of the text, hence ":2:". In
    /// the second the clip is right and Forward appears among both floats and bools.
    /// </summary>
    [Theory]
    [InlineData("idel", "Speed", ":2: Body/Stand: no clip `idel`; did you mean `idle`?")]
    [InlineData("idle", "Forward", ": the parameter `Forward` is listed twice")]
    public void MistakesInTheFileAreListedWithHints(string clip, string secondParameter, string expected)
    {
        // With two dollar signs only double braces are filled in, so the single braces of the JSON
        // can stay as they are.
        string text = $$"""
            { "floats": ["Forward"], "bools": ["{{secondParameter}}"], "layers": [{ "name": "Body", "states": [
                { "name": "Stand", "clip": "{{clip}}", "exits": [{ "to": "Stand", "when": "Forward > 1" }] }] }] }
            """;
        using var game = new TestGame(("animators/broken.json", text), ("levels/none.json", "{}"));
        // The game made from text gets copies of the humanoid clips, so that `idle` can be found
        // and suggested.
        string clips = Path.Combine(game.Scene.Options.ContentFolder, "animations");
        Directory.CreateDirectory(clips);
        foreach (string file in new[] { "humanoid.glb", "humanoid.json" })
        {
            File.Copy(Path.Combine(figure.Game.Scene.Options.ContentFolder, "animations", file), Path.Combine(clips, file));
        }

        Animator broken = game.Scene.Create("Broken").Add<Animator>();
        broken.Controller = "broken";
        // The error is awaited from the first use of a parameter, not from setting the
        // controller's name.
        game.ExpectError($"content/animators/broken.json{expected}", () => broken.SetFloat("Forward", 1f));
    }

    /// <summary>What hangs in a hand is put there after the frame, and must not lag behind.</summary>
    [Fact]
    public void WhoLooksAfterTheFrameSeesTheBonesOfThisFrame()
    {
        figure.Animator.SetFloat("Forward", 1f);
        figure.Game.Run(1);
        LateWitness witness = figure.Object.Add<LateWitness>();
        for (int frame = 0; frame < 20; frame++)
        {
            Vector3 before = figure.Place(HumanBone.LeftHand);
            figure.Game.Frames(1);
            // Makes sure that the hand moves in each frame; with a hand at rest, a witness one
            // frame behind would pass the next check.
            Assert.NotEqual(before, figure.Place(HumanBone.LeftHand));
            Assert.Equal(figure.Place(HumanBone.LeftHand), witness.Hand);
        }
    }

    /// <summary>
    /// Keeps where the hand was when OnAfterFrame ran, for the test to compare with the place it
    /// reads once the frame is over.
    /// </summary>
    private sealed class LateWitness : Component
    {
        public Vector3 Hand { get; private set; }

        protected internal override void OnAfterFrame() => Hand = Get<Animator>()!.Bone(HumanBone.LeftHand)!.Position;
    }
}
