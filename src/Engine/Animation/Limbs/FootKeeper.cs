using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Bends the legs of a mixed pose so that the feet stand where the mix of the clips has them, on legs of any length.</summary>
internal static class FootKeeper
{
    /// <summary>
    /// Metres between where the mixed leg and the mixed footprint have the foot: between postures as unlike as standing and lying
    /// the leg has its way, or it would fold up.
    /// </summary>
    private const float Near = 0.1f;
    private const float Far = 0.25f;

    public static void Place(HumanSkeleton bones, HumanPose pose, float size)
    {
        Place(bones, pose, size, IkGoal.LeftFoot);
        Place(bones, pose, size, IkGoal.RightFoot);
    }

    private static void Place(HumanSkeleton bones, HumanPose pose, float size, IkGoal foot)
    {
        LimbPlan leg = LimbPlan.All[(int)foot];
        if (bones.Bone(leg.Upper) == null || bones.Bone(leg.Lower) == null || bones.Bone(leg.Tip) == null)
        {
            return;
        }

        // The ball of the foot is what stays on the ground while the heel rises.
        (Vector3 way, Quaternion footTurn) = pose.Foot(foot);
        Vector3 ball = bones.Rest(foot == IkGoal.LeftFoot ? HumanBone.LeftToes : HumanBone.RightToes);
        Vector3 ankle = ball + (way * size) + Vector3.Transform(bones.Rest(leg.Tip) - ball, footTurn);
        (Vector3 start, Quaternion upper) = bones.PlaceOf(leg.Upper, pose, size);
        (Vector3 joint, Quaternion lower) = bones.PlaceOf(leg.Lower, pose, size);
        Vector3 end = bones.PlaceOf(leg.Tip, pose, size).Position;
        Quaternion hips = pose[HumanBone.Hips];
        (Quaternion upperTurn, Quaternion lowerTurn) = LimbSolver.Reach(
            start,
            joint,
            end,
            ankle,
            1f - Maths.InverseLerp(Near, Far, Vector3.Distance(ankle, end) / size),
            Vector3.Transform(leg.Straight, hips),
            Vector3.Transform(leg.Bend, hips),
            Vector3.Zero,
            0f);
        upper = upperTurn * upper;
        lower = lowerTurn * lower;
        pose[leg.Upper] = hips.Inverse() * upper;
        pose[leg.Lower] = upper.Inverse() * lower;
        pose[leg.Tip] = lower.Inverse() * footTurn;
    }
}
