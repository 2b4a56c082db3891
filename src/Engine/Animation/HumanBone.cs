namespace Tarnwick.Engine;

/// <summary>The bones that every humanoid shares, whatever its model calls them. The numbers are fixed: level data may use them.</summary>
public enum HumanBone
{
    Hips = 0,
    LeftUpperLeg = 1,
    RightUpperLeg = 2,
    LeftLowerLeg = 3,
    RightLowerLeg = 4,
    LeftFoot = 5,
    RightFoot = 6,
    Spine = 7,
    Chest = 8,
    Neck = 9,
    Head = 10,
    LeftShoulder = 11,
    RightShoulder = 12,
    LeftUpperArm = 13,
    RightUpperArm = 14,
    LeftLowerArm = 15,
    RightLowerArm = 16,
    LeftHand = 17,
    RightHand = 18,
    LeftToes = 19,
    RightToes = 20,
    LeftThumb = 21,
    LeftFingers = 22,
    LeftFingerTips = 23,
    RightThumb = 24,
    RightFingers = 25,
    RightFingerTips = 26,
}
