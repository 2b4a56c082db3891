using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Turns a stance into bone rotations; legs always, arms where a hand is held, by solving the limb exactly.</summary>
sealed class Poser
{
    readonly Skeleton skeleton;
    readonly TwoBone leg;
    readonly TwoBone arm;
    readonly Vector3[] positions = new Vector3[Skeleton.Count];
    readonly Quaternion[] rotations = new Quaternion[Skeleton.Count];

    public Poser(Skeleton skeleton)
    {
        this.skeleton = skeleton;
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
        var bow = Turn.Body(stance[Channel.ChestPitch], stance[Channel.ChestYaw], stance[Channel.ChestRoll]);
        pose[Bone.Spine] = Quaternion.Slerp(Quaternion.Identity, bow, 0.45f);
        pose[Bone.Chest] = Quaternion.Conjugate(pose[Bone.Spine]) * bow;
        var look = Quaternion.Conjugate(pose[Bone.Hips] * bow)
            * Turn.Body(stance[Channel.HeadPitch], stance[Channel.HeadYaw], stance[Channel.HeadRoll]);
        pose[Bone.Neck] = Quaternion.Slerp(Quaternion.Identity, look, 0.45f);
        pose[Bone.Head] = Quaternion.Conjugate(pose[Bone.Neck]) * look;
        foreach (var side in Sides.Both)
        {
            HangArm(pose, stance, side);
        }

        pose.Place(skeleton, positions, rotations);
        foreach (var side in Sides.Both)
        {
            if (stance[side, Limb.HandHold] > 0)
            {
                HoldHand(pose, stance, side);
            }

            PlaceFoot(pose, stance, side);
        }

        return pose;
    }

    public float LowestKnee(Pose pose)
    {
        pose.Place(skeleton, positions, rotations);
        return MathF.Min(positions[(int)Bone.LeftLowerLeg].Y, positions[(int)Bone.RightLowerLeg].Y);
    }

    static Bone On(Side side, Bone left) => side == Side.Left ? left : Skeleton.Mirror(left);

    static Quaternion On(Side side, Quaternion left) => side == Side.Left ? left : Turn.Mirrored(left);

    static Vector3 On(Side side, Vector3 left) => side == Side.Left ? left : left with { X = -left.X };

    static void HangArm(Pose pose, Stance s, Side side)
    {
        pose[On(side, Bone.LeftShoulder)] = On(side, Turn.Yaw(-s[side, Limb.ShoulderForward]) * Turn.Roll(s[side, Limb.ShoulderUp]));
        pose[On(side, Bone.LeftUpperArm)] = On(side, Turn.Pitch(-s[side, Limb.ArmForward])
            * Turn.Roll(s[side, Limb.ArmOut] - 90) * Turn.Pitch(s[side, Limb.ArmTwist]));
        // Half of the forearm's twist sits below the elbow and half at the wrist, as in a real arm: neither pinches.
        var twist = Turn.Pitch(s[side, Limb.ForearmTwist] / 2);
        pose[On(side, Bone.LeftLowerArm)] = On(side, Turn.Yaw(-s[side, Limb.Elbow]) * twist);
        pose[On(side, Bone.LeftHand)] = On(side, twist * Turn.Roll(-s[side, Limb.Wrist]));
        var curl = s[side, Limb.Fingers];
        pose[On(side, Bone.LeftFingers)] = On(side, Turn.Roll(-curl));
        pose[On(side, Bone.LeftFingerTips)] = On(side, Turn.Roll(-curl * 1.1f));
        pose[On(side, Bone.LeftThumb)] = On(side, Turn.Roll(-s[side, Limb.Thumb]) * Turn.Yaw(s[side, Limb.Thumb] * 0.6f));
    }

    void HoldHand(Pose pose, Stance s, Side side)
    {
        var chest = rotations[(int)On(side, Bone.LeftShoulder)];
        var from = positions[(int)On(side, Bone.LeftUpperArm)];
        var wrist = On(side, new Vector3(s[side, Limb.HandX], s[side, Limb.HandY], s[side, Limb.HandZ]));
        var elbowOut = Turn.Radians(s[side, Limb.ElbowOut]);
        var pole = On(side, new Vector3(MathF.Sin(elbowOut), -MathF.Cos(elbowOut), -0.35f));
        var toShoulder = Quaternion.Conjugate(chest);
        var reach = On(side, Vector3.Transform(wrist - from, toShoulder));
        var (first, second, _) = arm.Solve(reach, On(side, Vector3.Transform(pole, toShoulder)));
        var hold = s[side, Limb.HandHold];
        Blend(ref pose[On(side, Bone.LeftUpperArm)], On(side, first), hold);
        Blend(ref pose[On(side, Bone.LeftLowerArm)], On(side, second), hold);
        // Fingers ahead and palm down is the hand's zero; from the T-pose that is a quarter turn.
        var palm = On(side, Turn.Yaw(s[side, Limb.HandYaw]) * Turn.Pitch(-s[side, Limb.HandPitch])
            * Turn.Roll(-s[side, Limb.HandRoll]) * Turn.Yaw(-90));
        var forearm = chest * On(side, first) * On(side, second);
        Blend(ref pose[On(side, Bone.LeftHand)], Quaternion.Conjugate(forearm) * palm, hold);
    }

    void PlaceFoot(Pose pose, Stance s, Side side)
    {
        var hips = rotations[(int)Bone.Hips];
        var from = positions[(int)On(side, Bone.LeftUpperLeg)];
        var yaw = s[side, Limb.FootYaw];
        var foot = On(side, Turn.Body(-s[side, Limb.FootPitch], yaw, s[side, Limb.FootRoll]));
        var ball = On(side, new Vector3(s[side, Limb.FootX], skeleton[Bone.LeftToes].Y + s[side, Limb.FootY], s[side, Limb.FootZ]));
        var ankle = ball - Vector3.Transform(On(side, skeleton.Offset(Bone.LeftToes)), foot);
        var reach = ankle - from;
        LongestLeg = MathF.Max(LongestLeg, reach.Length() / leg.Length);
        // The knee follows the foot, and a little the hips.
        var pole = Vector3.Transform(Vector3.UnitZ, On(side, Turn.Yaw((yaw * 0.75f) + s[side, Limb.KneeOut])))
            + (Vector3.Transform(Vector3.UnitZ, hips) * 0.35f) + new Vector3(0, 0.2f, 0);
        var toHips = Quaternion.Conjugate(hips);
        var (first, second, _) = leg.Solve(On(side, Vector3.Transform(reach, toHips)), On(side, Vector3.Transform(pole, toHips)));
        pose[On(side, Bone.LeftUpperLeg)] = On(side, first);
        pose[On(side, Bone.LeftLowerLeg)] = On(side, second);
        pose[On(side, Bone.LeftFoot)] = Quaternion.Conjugate(hips * On(side, first) * On(side, second)) * foot;
        pose[On(side, Bone.LeftToes)] = Turn.Pitch(MathF.Min(0, s[side, Limb.FootPitch]) * s[side, Limb.ToesLevel]);
    }

    static void Blend(ref Quaternion bone, Quaternion target, float weight) =>
        bone = weight >= 1 ? target : Quaternion.Slerp(bone, target, weight);
}
