namespace Tarnwick.Figures;

/// <summary>The bones of every figure, parents before children. The names are those of the nodes in the files.</summary>
internal enum Bone
{
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    LeftShoulder,
    LeftUpperArm,
    LeftLowerArm,
    LeftHand,
    LeftThumb,
    LeftFingers,
    LeftFingerTips,
    RightShoulder,
    RightUpperArm,
    RightLowerArm,
    RightHand,
    RightThumb,
    RightFingers,
    RightFingerTips,
    LeftUpperLeg,
    LeftLowerLeg,
    LeftFoot,
    LeftToes,
    RightUpperLeg,
    RightLowerLeg,
    RightFoot,
    RightToes,

    /// <summary>Flattened, they shut both eyes. No clip moves the bones of a face: the game does.</summary>
    Lids,

    /// <summary>In the middle of the head: whoever turns it turns the eyes.</summary>
    Gaze,
    Brows,

    /// <summary>Stretched, it opens the mouth.</summary>
    Mouth,
}
