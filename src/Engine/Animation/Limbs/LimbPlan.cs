using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What arms and legs have in common: two long bones and an end. Directions are those of the T-pose.</summary>
/// <param name="Bend">Where the knee or elbow points when the limb is straight and starts to bend.</param>
/// <param name="End">Turns "forward with the back up" to how the foot or hand stands in the T-pose.</param>
/// <param name="KeepsLevel">The end keeps its rotation in the world when the limb moves: a foot does, a hand goes with its arm.</param>
internal sealed record LimbPlan(
    HumanBone Upper, HumanBone Lower, HumanBone Tip, HumanBone Base, Vector3 Straight, Vector3 Bend, Quaternion End, bool KeepsLevel)
{
    public const int Count = 4;

    /// <summary>By <see cref="IkGoal"/>; knees and elbows have the same numbers in <see cref="IkHint"/>.</summary>
    public static LimbPlan[] All { get; } =
    [
        Leg(HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, HumanBone.LeftFoot),
        Leg(HumanBone.RightUpperLeg, HumanBone.RightLowerLeg, HumanBone.RightFoot),
        Arm(HumanBone.LeftUpperArm, HumanBone.LeftLowerArm, HumanBone.LeftHand, Vector3.Left),
        Arm(HumanBone.RightUpperArm, HumanBone.RightLowerArm, HumanBone.RightHand, Vector3.Right),
    ];

    private static LimbPlan Leg(HumanBone upper, HumanBone lower, HumanBone foot) =>
        new(upper, lower, foot, HumanBone.Hips, Vector3.Down, Vector3.Forward, Quaternion.Identity, KeepsLevel: true);

    private static LimbPlan Arm(HumanBone upper, HumanBone lower, HumanBone hand, Vector3 side) => new(
        upper, lower, hand, HumanBone.Chest, side, new Vector3(0f, -0.7f, -0.7f), Rotation.Euler(0f, side.X * 90f, 0f), KeepsLevel: false);
}
