/*
 * Turns a Stance, given as angles and as targets for hands and feet, into a Pose of bone
 * rotations. Apply sets the trunk from the hips up, hangs both arms by their angles, places the
 * skeleton once, and then solves the held hands and both legs from the places found. Those places
 * live in two arrays that each call overwrites, so one Poser must not be used by two threads at
 * once. The limbs are solved as left ones; the On helpers mirror what goes in and what comes out
 * for the right side.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Turns a stance into bone rotations; legs always, arms where a hand is held, by solving the limb exactly.</summary>
internal sealed class Poser
{
    private readonly Skeleton skeleton;
    private readonly TwoBone leg;
    private readonly TwoBone arm;
    /// <summary>
    /// Filled by Pose.Place and indexed by Bone, as are the rotations below; HoldHand and PlaceFoot
    /// read them, so they count only after Place has run for the same pose.
    /// </summary>
    private readonly Vector3[] positions = new Vector3[Skeleton.Count];
    private readonly Quaternion[] rotations = new Quaternion[Skeleton.Count];

    public Poser(Skeleton skeleton)
    {
        this.skeleton = skeleton;
        // Only the left limbs are measured, since the right ones are mirrored into them.
        leg = new TwoBone(skeleton.Offset(Bone.LeftLowerLeg), skeleton.Offset(Bone.LeftFoot), Vector3.UnitX, Vector3.UnitZ);
        arm = new TwoBone(skeleton.Offset(Bone.LeftLowerArm), skeleton.Offset(Bone.LeftHand), -Vector3.UnitY, -Vector3.UnitZ);
    }

    /// <summary>The farthest any leg of the poses made so far was from its foot, as a share of its length.</summary>
    public float LongestLeg { get; private set; }

    public Pose Apply(Stance stance)
    {
        var pose = new Pose
        {
            Root = new(stance[Channel.RootX], stance[Channel.RootY], stance[Channel.RootZ]),
            RootTurn = Turn.Yaw(stance[Channel.RootYaw]),
            Hips = new(stance[Channel.HipsX], stance[Channel.HipsY], stance[Channel.HipsZ]),
        };
        pose[Bone.Hips] = Turn.Body(stance[Channel.HipsPitch], stance[Channel.HipsYaw], stance[Channel.HipsRoll]);
        Quaternion bow = Turn.Body(stance[Channel.ChestPitch], stance[Channel.ChestYaw], stance[Channel.ChestRoll]);
        // The spine takes 45 percent of the bend and the chest whatever is left, so that the two
        // together give exactly the bend asked for: of 20 degrees, 9 and 11.
        pose[Bone.Spine] = Quaternion.Slerp(Quaternion.Identity, bow, 0.45f);
        pose[Bone.Chest] = Quaternion.Conjugate(pose[Bone.Spine]) * bow;
        // Undoes hips and chest first, so that the head's angles do not depend on how the body
        // leans. With hips at 10, chest at 20 and head at 0, neck and head together turn back by
        // 30.
        Quaternion look = Quaternion.Conjugate(pose[Bone.Hips] * bow)
            * Turn.Body(stance[Channel.HeadPitch], stance[Channel.HeadYaw], stance[Channel.HeadRoll]);
        pose[Bone.Neck] = Quaternion.Slerp(Quaternion.Identity, look, 0.45f);
        pose[Bone.Head] = Quaternion.Conjugate(pose[Bone.Neck]) * look;
        foreach (Side side in Sides.Both)
        {
            // Held arms are hung too, because a partial hold blends from this pose.
            HangArm(pose, stance, side);
        }

        // Has to come after the trunk and shoulders are set and before any limb is solved: the
        // solving starts from where the shoulder and hip joints are now.
        pose.Place(skeleton, positions, rotations);
        foreach (Side side in Sides.Both)
        {
            if (stance[side, Limb.HandHold] > 0)
            {
                HoldHand(pose, stance, side);
            }

            PlaceFoot(pose, stance, side);
        }

        return pose;
    }

    /// <summary>
    /// Places the pose anew, overwriting the shared arrays. A lower leg starts at the knee, so its
    /// height is the knee's.
    /// </summary>
    public float LowestKnee(Pose pose)
    {
        pose.Place(skeleton, positions, rotations);
        return MathF.Min(positions[(int)Bone.LeftLowerLeg].Y, positions[(int)Bone.RightLowerLeg].Y);
    }

    private static Bone On(Side side, Bone left) => side == Side.Left ? left : Skeleton.Mirror(left);

    private static Quaternion On(Side side, Quaternion left) => side == Side.Left ? left : Turn.Mirrored(left);

    private static Vector3 On(Side side, Vector3 left) => side == Side.Left ? left : left with { X = -left.X };

    private static void HangArm(Pose pose, Stance s, Side side)
    {
        pose[On(side, Bone.LeftShoulder)] = On(side, Turn.Yaw(-s[side, Limb.ShoulderForward]) * Turn.Roll(s[side, Limb.ShoulderUp]));
        // The skeleton's arms point sideways at rest, hence the 90: ArmOut 0 hangs straight down
        // and 90 is level.
        pose[On(side, Bone.LeftUpperArm)] = On(side, Turn.Pitch(-s[side, Limb.ArmForward])
            * Turn.Roll(s[side, Limb.ArmOut] - 90) * Turn.Pitch(s[side, Limb.ArmTwist]));
        // Half of the forearm's twist sits below the elbow and half at the wrist, as in a real arm: neither pinches.
        Quaternion twist = Turn.Pitch(s[side, Limb.ForearmTwist] / 2);
        pose[On(side, Bone.LeftLowerArm)] = On(side, Turn.Yaw(-s[side, Limb.Elbow]) * twist);
        pose[On(side, Bone.LeftHand)] = On(side, twist * Turn.Roll(-s[side, Limb.Wrist]));
        float curl = s[side, Limb.Fingers];
        pose[On(side, Bone.LeftFingers)] = On(side, Turn.Roll(-curl));
        pose[On(side, Bone.LeftFingerTips)] = On(side, Turn.Roll(-curl * 1.1f));
        pose[On(side, Bone.LeftThumb)] = On(side, Turn.Roll(-s[side, Limb.Thumb]) * Turn.Yaw(s[side, Limb.Thumb] * 0.6f));
    }

    private void HoldHand(Pose pose, Stance s, Side side)
    {
        // Named for the chest, but this is the turn of the shoulder bone, the parent of the upper
        // arm, so a raised shoulder is already counted in.
        Quaternion chest = rotations[(int)On(side, Bone.LeftShoulder)];
        Vector3 from = positions[(int)On(side, Bone.LeftUpperArm)];
        Vector3 wrist = On(side, new Vector3(s[side, Limb.HandX], s[side, Limb.HandY], s[side, Limb.HandZ]));
        float elbowOut = Turn.Radians(s[side, Limb.ElbowOut]);
        // Where the elbow points: straight down at 0, straight out at 90, and always a little
        // backward.
        Vector3 pole = On(side, new Vector3(MathF.Sin(elbowOut), -MathF.Cos(elbowOut), -0.35f));
        var toShoulder = Quaternion.Conjugate(chest);
        Vector3 reach = On(side, Vector3.Transform(wrist - from, toShoulder));
        (Quaternion first, Quaternion second, float _) = arm.Solve(reach, On(side, Vector3.Transform(pole, toShoulder)));
        float hold = s[side, Limb.HandHold];
        Blend(ref pose[On(side, Bone.LeftUpperArm)], On(side, first), hold);
        Blend(ref pose[On(side, Bone.LeftLowerArm)], On(side, second), hold);
        // Fingers ahead and palm down is the hand's zero; from the T-pose that is a quarter turn.
        Quaternion palm = On(side, Turn.Yaw(s[side, Limb.HandYaw]) * Turn.Pitch(-s[side, Limb.HandPitch])
            * Turn.Roll(-s[side, Limb.HandRoll]) * Turn.Yaw(-90));
        // Taken from the solved arm, not the blended one, so the palm's set direction is met in
        // full at a hold of 1.
        Quaternion forearm = chest * On(side, first) * On(side, second);
        Blend(ref pose[On(side, Bone.LeftHand)], Quaternion.Conjugate(forearm) * palm, hold);
    }

    private void PlaceFoot(Pose pose, Stance s, Side side)
    {
        Quaternion hips = rotations[(int)Bone.Hips];
        Vector3 from = positions[(int)On(side, Bone.LeftUpperLeg)];
        // Used twice: the foot turns by all of it, the knee by three quarters, so 20 gives the
        // knee 15 before KneeOut is added.
        float yaw = s[side, Limb.FootYaw];
        Quaternion foot = On(side, Turn.Body(-s[side, Limb.FootPitch], yaw, s[side, Limb.FootRoll]));
        // The stance places the ball of the foot, with height 0 at the toes' own resting height.
        // The ankle follows from it, so pitching the foot lifts the heel about the ball.
        Vector3 ball = On(side, new Vector3(s[side, Limb.FootX], skeleton[Bone.LeftToes].Y + s[side, Limb.FootY], s[side, Limb.FootZ]));
        Vector3 ankle = ball - Vector3.Transform(On(side, skeleton.Offset(Bone.LeftToes)), foot);
        Vector3 reach = ankle - from;
        // Above 1 the foot is farther away than a straight leg reaches. The value only grows and
        // covers all poses this Poser has made.
        LongestLeg = MathF.Max(LongestLeg, reach.Length() / leg.Length);
        // The knee follows the foot, and a little the hips.
        Vector3 pole = Vector3.Transform(Vector3.UnitZ, On(side, Turn.Yaw((yaw * 0.75f) + s[side, Limb.KneeOut])))
            + (Vector3.Transform(Vector3.UnitZ, hips) * 0.35f) + new Vector3(0, 0.2f, 0);
        var toHips = Quaternion.Conjugate(hips);
        (Quaternion first, Quaternion second,
            float _) = leg.Solve(On(side, Vector3.Transform(reach, toHips)), On(side, Vector3.Transform(pole, toHips)));
        pose[On(side, Bone.LeftUpperLeg)] = On(side, first);
        pose[On(side, Bone.LeftLowerLeg)] = On(side, second);
        pose[On(side, Bone.LeftFoot)] = Quaternion.Conjugate(hips * On(side, first) * On(side, second)) * foot;
        // Only a lifted heel bends the toes: a pitch of -30 with ToesLevel 1 turns them back by
        // 30, so they stay flat, while a positive pitch gives 0.
        pose[On(side, Bone.LeftToes)] = Turn.Pitch(MathF.Min(0, s[side, Limb.FootPitch]) * s[side, Limb.ToesLevel]);
    }

    private static void Blend(ref Quaternion bone, Quaternion target, float weight) =>
        bone = weight >= 1 ? target : Quaternion.Slerp(bone, target, weight);
}
