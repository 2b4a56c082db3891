/*
 * Checks the goals for hands and feet, the hints for elbows and knees, and the look of the head.
 * Goals are set through the figure's Pose callback, which runs in each frame and so sets them
 * anew; a test then advances the game and reads the bones. Tests over all limbs take their cases
 * from Limbs and turn a goal into a bone by using its number as an index.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class LimbTests
{
    /// <summary>
    /// Indexed by the number of the IkGoal, as is Joints below, so the order must match the enum's:
    /// left foot, right foot, left hand, right hand.
    /// </summary>
    private static readonly HumanBone[] Tips = [HumanBone.LeftFoot, HumanBone.RightFoot, HumanBone.LeftHand, HumanBone.RightHand];
    private static readonly HumanBone[] Joints = [HumanBone.LeftLowerLeg,
        HumanBone.RightLowerLeg, HumanBone.LeftLowerArm, HumanBone.RightLowerArm];

    public static IEnumerable<object[]> Limbs =>
        from model in new[] { "explorer", "guard" } from goal in Enum.GetValues<IkGoal>() select new object[] { model, goal };

    [Theory]
    [MemberData(nameof(Limbs))]
    public void ALimbReachesItsGoalWithTheRotationThatWasAskedFor(string model, IkGoal goal)
    {
        using var figure = new Figure(model);
        // Far from the origin and turned, so that a mix-up of world and local space, or a loss of
        // precision, would show.
        figure.Object.Transform.SetPose(new Vector3(120f, 3f, -250f), Rotation.Euler(0f, 130f, 0f));
        // Feet come before hands in the enum, so this comparison picks the legs. Both centres
        // leave the limb bent, with the goals around them in reach.
        Vector3 middle = goal <= IkGoal.RightFoot ? new Vector3(0f, 0.45f, 0.1f) : new Vector3(0f, 1.35f, 0.25f);
        float side = goal is IkGoal.LeftFoot or IkGoal.LeftHand ? -0.2f : 0.2f;
        for (int i = 0; i < 100; i++)
        {
            // The three sines run at different rates, so the places don't lie on one line. For the
            // left foot the first is (-0.2, 0.45, 0.1) in the figure's space.
            Vector3 place = figure.Object.Transform.ToWorldPoint(
                middle + new Vector3(side + (0.1f * MathF.Sin(i)), 0.15f * MathF.Sin(i * 1.7f), 0.1f * MathF.Sin(i * 2.3f)));
            // In world space; the yaw swings 30 degrees to either side of the body's own 130.
            Quaternion rotation = Rotation.Euler(20f * MathF.Sin(i), 130f + (30f * MathF.Cos(i)), 10f);
            figure.Pose = animator => animator.SetGoal(goal, place, rotation, 1f);
            figure.Game.Frames(1);

            Transform tip = figure.Animator.Bone(Tips[(int)goal])!;
            Assert.True(Vector3.Distance(place, tip.Position) < 0.001f, $"{Vector3.Distance(place, tip.Position)} m off");

            // Toes and fingers point along the rotation's forward, whatever way the model's bones are turned.
            Transform next = figure.Animator.Bone(goal switch
            {
                IkGoal.LeftFoot => HumanBone.LeftToes,
                IkGoal.RightFoot => HumanBone.RightToes,
                IkGoal.LeftHand => HumanBone.LeftFingers,
                _ => HumanBone.RightFingers,
            })!;
            // Turned back by the wanted rotation, the direction should be forward. Its height is
            // dropped, since toes and fingers may slope down from the joint before them.
            Vector3 ahead = Vector3.Transform(next.Position - tip.Position, rotation.Inverse()).OnPlane(Vector3.UnitY);
            Assert.True(Maths.Angle(ahead, Vector3.UnitZ) < 8f, $"{Maths.Angle(ahead, Vector3.UnitZ)} degrees off");
        }
    }

    /// <summary>
    /// Goals on a walk all around the body, in and out of reach and over the head: no knee or elbow may jump from one frame to the next.
    /// </summary>
    [Theory]
    [MemberData(nameof(Limbs))]
    public void KneesAndElbowsNeverFlip(string model, IkGoal goal)
    {
        using var figure = new Figure(model);
        bool isLeg = goal <= IkGoal.RightFoot;
        float side = goal is IkGoal.LeftFoot or IkGoal.LeftHand ? -1f : 1f;
        Vector3 middle = isLeg ? new Vector3(0.1f * side, 0.9f, 0f) : new Vector3(0.2f * side, 1.4f, 0f);
        // Empty until the first frame is done, as there is no earlier place to measure a jump
        // from.
        Vector3? last = null;
        for (int i = 0; i < 2000; i++)
        {
            // Legs swing below the hips; arms go from hanging over the side and the front up above the head.
            float around = i * 0.011f, up = isLeg ? -1.1f + (0.9f * MathF.Sin(i * 0.0071f)) : 1.45f * MathF.Sin(i * 0.0071f);
            // Legs go round the body about three and a half times in 2000 frames; arms swing
            // between -0.2 and 2 radians, from just across the front to behind the side.
            float yaw = isLeg ? around : 0.9f + (1.1f * MathF.Sin(around));
            // A vector of length one: yaw 0 and height 0 point straight ahead. The side mirrors X,
            // so left and right limbs take the same walk.
            var direction = new Vector3(MathF.Sin(yaw) * MathF.Cos(up) * side, MathF.Sin(up), MathF.Cos(yaw) * MathF.Cos(up));
            // Legs keep a distance of 0.7, while arms go between 0.25 and 0.65, from sharply bent
            // to stretched.
            Vector3 place = middle + (direction * (isLeg ? 0.7f : 0.45f + (0.2f * MathF.Sin(i * 0.017f))));
            // The weight grows over the first 50 frames, 0.5 at frame 25, since going from the
            // animated pose to the goal at once would itself be a jump.
            figure.Pose = animator => animator.SetGoal(goal, place, Quaternion.Identity, MathF.Min(1f, i / 50f));
            figure.Game.Frames(1);

            Vector3 joint = figure.Place(Joints[(int)goal]);
            if (last is { } before)
            {
                Assert.True(Vector3.Distance(joint, before) < 0.08f,
                    $"frame {i}: the joint jumps {Vector3.Distance(joint, before):0.00} m");
            }

            last = joint;
        }
    }

    [Fact]
    public void KneesBendForwardAndElbowsFollowTheirHints()
    {
        using var figure = new Figure();
        figure.Pose = animator =>
        {
            animator.SetGoal(IkGoal.LeftFoot, new Vector3(-0.1f, 0.4f, 0f), Quaternion.Identity, 1f);
            animator.SetGoal(IkGoal.RightHand, new Vector3(0.2f, 1.4f, 0.4f), Quaternion.Identity, 1f);
            // The hint lies far to the right at the height of the hand's goal, so the elbow must
            // stick out sideways and stay near 1.4.
            animator.SetHint(IkHint.RightElbow, new Vector3(2f, 1.4f, 0.2f), 1f);
        };
        figure.Game.Frames(2);
        Assert.True(figure.Place(HumanBone.LeftLowerLeg).Z > 0.15f);
        Vector3 elbow = figure.Place(HumanBone.RightLowerArm);
        Assert.True(elbow.X > 0.3f && MathF.Abs(elbow.Y - 1.4f) < 0.03f, $"{elbow}");
    }

    [Fact]
    public void TheAnimatedPlaceOfALimbCanBeReadWhateverWasSet()
    {
        using var figure = new Figure();
        Vector3 read = default;
        figure.Pose = animator =>
        {
            // Read before the goal is set, when the bone still stands where the animation put it.
            read = animator.GoalPosition(IkGoal.LeftFoot);
            Assert.True(Vector3.Distance(read, figure.Place(HumanBone.LeftFoot)) < 1e-4f);
            // Built on the place just read. If that were the goal of the last frame, the foot
            // would climb by 0.2 in each of the five frames.
            animator.SetGoal(IkGoal.LeftFoot, read + new Vector3(0f, 0.2f, 0.1f), animator.GoalRotation(IkGoal.LeftFoot), 1f);
        };
        figure.Game.Frames(5);
        // After the frame too the animated place is given, though the foot itself is now 0.2
        // higher.
        Assert.True(Vector3.Distance(read, figure.Animator.GoalPosition(IkGoal.LeftFoot)) < 1e-4f);
        Assert.True(figure.Place(HumanBone.LeftFoot).Y > read.Y + 0.19f);
        Assert.True(Maths.Angle(Vector3.Transform(Vector3.UnitZ, figure.Animator.GoalRotation(IkGoal.LeftFoot)), Vector3.UnitZ) < 15f);
    }

    [Theory]
    [InlineData(0f, 1f, 5f)]
    [InlineData(1f, 1f, 5f)]
    [InlineData(-1f, 0.5f, 2f)]
    public void TheHeadLooksAtItsTarget(float x, float y, float z)
    {
        using var figure = new Figure();
        Vector3 target = new(x, y, z);
        figure.Pose = animator =>
        {
            animator.SetLookAtPosition(target);
            animator.SetLookAtWeight(1f, 0.3f);
        };
        figure.Game.Frames(1);
        Transform head = figure.Animator.Bone(HumanBone.Head)!;
        Assert.True(Maths.Angle(head.Forward, target - head.Position) < 0.5f);
        // A right axis with a height below 0.05 is less than 3 degrees from level.
        Assert.True(MathF.Abs(head.Right.Y) < 0.05f, "the head tilts");
    }

    [Fact]
    public void StretchedMissingAndFlattenedBonesGiveNoWrongNumbers()
    {
        using var figure = new Figure();
        figure.Animator.SetFloat("Forward", 1f);
        figure.Pose = animator =>
        {
            foreach (IkGoal goal in Enum.GetValues<IkGoal>())
            {
                // Numbers that aren't finite come first, then a goal out of reach with a default
                // quaternion, which is no rotation. Neither may leave a trace in the bones.
                animator.SetGoal(goal, new Vector3(float.NaN, 0f, 0f), Quaternion.Identity, float.NaN);
                animator.SetGoal(goal, new Vector3(5f, 9f, 2f), default, 1f);
                animator.SetHint((IkHint)goal, new Vector3(5f, 9f, 2f), 1f);
            }

            // The target is the head's own place, which gives no direction to look in.
            animator.SetLookAtPosition(animator.Bone(HumanBone.Head)?.Position ?? Vector3.Zero);
            animator.SetLookAtWeight(1f, 1f);
        };
        // One bone is shrunk to nothing, one stretched unevenly, the hand is put onto its parent
        // joint so that the forearm has no length, and a foot is removed.
        figure.Animator.Bone(HumanBone.LeftUpperArm)!.LocalScale = Vector3.Zero;
        figure.Animator.Bone(HumanBone.RightLowerLeg)!.LocalScale = new Vector3(1f, 4f, 0.1f);
        figure.Animator.Bone(HumanBone.RightHand)!.LocalPosition = Vector3.Zero;
        figure.Animator.Bone(HumanBone.LeftFoot)!.Object.DestroyNow();
        figure.Game.Frames(10);
        var all = new List<Transform>();
        figure.Object.GetInChildren(all);
        Assert.Null(figure.Animator.Bone(HumanBone.LeftFoot));
        Assert.All(all, place => Assert.True(Maths.IsFinite(place.Position) && Maths.IsFinite(place.Rotation), place.Object.Path));
    }
}
