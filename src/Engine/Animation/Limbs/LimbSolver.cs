using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Bends a limb of two bones so that its tip reaches a place. Out of reach it stretches towards it.
/// The knee or elbow stays on the side where the animation has it; only far from there does the limb choose its natural side.
/// </summary>
internal static class LimbSolver
{
    /// <summary>
    /// Degrees between where the animation holds the limb and its goal: up to the first, the animated bend is carried along.
    /// </summary>
    private const float NearGoal = 60f;
    private const float FarGoal = 120f;

    private const float Shortest = 1e-5f;

    /// <summary>The turns, in the space of the given points, that take the tip of the limb to its goal or as near as it can come.</summary>
    /// <param name="straight">Where the limb points in the T-pose.</param>
    /// <param name="bend">Where its middle joint points there.</param>
    public static (Quaternion Upper, Quaternion Lower) Reach(
        Vector3 start, Vector3 joint, Vector3 end, Vector3 goal, float weight,
        Vector3 straight, Vector3 bend, Vector3 hint, float hintWeight)
    {
        float first = (joint - start).Length(), second = (end - joint).Length();
        if (first < Shortest || second < Shortest)
        {
            return (Quaternion.Identity, Quaternion.Identity);
        }

        goal = Vector3.Lerp(end, goal, weight);
        Vector3 from = DirectionOr(end - start, straight), to = DirectionOr(goal - start, from);

        // A straight limb has no bend of its own, so a little of the natural one is mixed in.
        Vector3 present = (joint - start).OnPlane(from)
            + (NaturalBend(from, straight, bend) * (first * 0.01f * MathF.Min(1f, weight * 10f)));
        Vector3 side = DirectionOr(present, NaturalBend(from, straight, bend));
        Vector3 newSide = Vector3.Transform(side, Rotation.FromTo(from, to));
        float far = Maths.InverseLerp(NearGoal, FarGoal, Maths.Angle(from, to));
        if (far > 0f)
        {
            newSide = DirectionOr(Vector3.Lerp(newSide, NaturalBend(to, straight, bend), Maths.Ease(far)).OnPlane(to), newSide);
        }

        if (hintWeight > 0f)
        {
            newSide = TurnToHint(newSide, to, hint - start, hintWeight, first);
        }

        float distance = Maths.Clamp((goal - start).Length(), MathF.Abs(first - second) + Shortest, first + second);
        float along = ((first * first) + (distance * distance) - (second * second)) / (2f * distance);
        float outward = MathF.Sqrt(MathF.Max(0f, (first * first) - (along * along)));
        Vector3 newJoint = start + (to * along) + (newSide * outward);
        Vector3 newEnd = start + (to * distance);

        Vector3 hinge = Vector3.Cross(from, side), newHinge = Vector3.Cross(to, newSide);
        return (Between(joint - start, hinge, newJoint - start, newHinge), Between(end - joint, hinge, newEnd - newJoint, newHinge));
    }

    /// <summary>The bend of the T-pose, carried along the shortest way. Only a limb that points through the body has none.</summary>
    private static Vector3 NaturalBend(Vector3 direction, Vector3 straight, Vector3 bend) =>
        Vector3.Transform(bend, Rotation.FromTo(straight, direction));

    private static Vector3 TurnToHint(Vector3 side, Vector3 axis, Vector3 hint, float weight, float length)
    {
        Vector3 wanted = hint.OnPlane(axis);
        // A hint on the limb's own line says nothing; near it, it says little.
        float clear = Maths.Clamp01(wanted.Length() / (length * 0.05f));
        return Vector3.Transform(side, Rotation.AngleAxis(Maths.SignedAngle(side, wanted, axis) * weight * clear, axis));
    }

    private static Vector3 DirectionOr(Vector3 vector, Vector3 other)
    {
        float length = vector.Length();
        return length > Shortest ? vector / length : other;
    }

    /// <summary>The turn that takes one direction to the other and the first hinge to the second.</summary>
    private static Quaternion Between(Vector3 from, Vector3 hinge, Vector3 to, Vector3 newHinge) =>
        Rotation.Look(to, newHinge) * Rotation.Look(from, hinge).Inverse();
}
