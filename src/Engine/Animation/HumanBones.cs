namespace Tarnwick.Engine;

/// <summary>How the bones of every humanoid hang together. A bone's number is greater than that of the bone it hangs on.</summary>
internal static class HumanBones
{
    public const int Count = 27;

    private static readonly HumanBone[] Parents = CreateParents();

    /// <summary>The bone above; the hips are their own.</summary>
    public static HumanBone Parent(HumanBone bone) => Parents[(int)bone];

    /// <summary>True for the bone itself and for all that hang on it.</summary>
    public static bool IsAtOrBelow(HumanBone bone, HumanBone top)
    {
        while (bone != top && bone != HumanBone.Hips)
        {
            bone = Parent(bone);
        }

        return bone == top;
    }

    private static HumanBone[] CreateParents()
    {
        var parents = new HumanBone[Count];
        Chain(HumanBone.Hips, HumanBone.Spine, HumanBone.Chest, HumanBone.Neck, HumanBone.Head);
        Chain(HumanBone.Hips, HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, HumanBone.LeftFoot, HumanBone.LeftToes);
        Chain(HumanBone.Hips, HumanBone.RightUpperLeg, HumanBone.RightLowerLeg, HumanBone.RightFoot, HumanBone.RightToes);
        Chain(HumanBone.Chest, HumanBone.LeftShoulder, HumanBone.LeftUpperArm,
            HumanBone.LeftLowerArm, HumanBone.LeftHand, HumanBone.LeftThumb);
        Chain(HumanBone.Chest, HumanBone.RightShoulder, HumanBone.RightUpperArm,
            HumanBone.RightLowerArm, HumanBone.RightHand, HumanBone.RightThumb);
        Chain(HumanBone.LeftHand, HumanBone.LeftFingers, HumanBone.LeftFingerTips);
        Chain(HumanBone.RightHand, HumanBone.RightFingers, HumanBone.RightFingerTips);
        return parents;

        void Chain(params ReadOnlySpan<HumanBone> bones)
        {
            for (int i = 1; i < bones.Length; i++)
            {
                parents[(int)bones[i]] = bones[i - 1];
            }
        }
    }
}
