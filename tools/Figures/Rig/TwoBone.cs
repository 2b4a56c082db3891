using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Bends a limb of two bones so that its end reaches a point: the middle joint is a pure hinge, the first joint
/// turns the plane of the limb toward the pole.
/// </summary>
internal readonly struct TwoBone(Vector3 upper, Vector3 lower, Vector3 hinge, Vector3 poleAtRest)
{
    /// <summary>Share of the full length that a limb may be stretched to; a fully straight limb snaps when it moves on.</summary>
    public const float MostStretch = 0.9985f;

    public float Length { get; } = upper.Length() + lower.Length();

    /// <summary>Rotation of the first bone in the space of <paramref name="reach"/>, and the bend of the hinge in radians.</summary>
    public (Quaternion First, Quaternion Second, float Bend) Solve(Vector3 reach, Vector3 pole)
    {
        float distance = Math.Clamp(reach.Length(), 0.1f * Length, MostStretch * Length);
        // |upper + turned lower|² = distance², with the lower bone turned about the hinge: a cos + b sin = c.
        Vector3 along = hinge * Vector3.Dot(hinge, lower);
        Vector3 across = lower - along;
        float a = Vector3.Dot(upper, across);
        float b = Vector3.Dot(upper, Vector3.Cross(hinge, across));
        float c = ((distance * distance) - upper.LengthSquared() - lower.LengthSquared()) / 2 - Vector3.Dot(upper, along);
        float bend = MathF.Atan2(b, a) + MathF.Acos(Math.Clamp(c / MathF.Sqrt((a * a) + (b * b)), -1, 1));
        var second = Quaternion.CreateFromAxisAngle(hinge, bend);
        Vector3 whole = upper + Vector3.Transform(lower, second);
        Quaternion first = Turn.Between(whole, poleAtRest, reach, pole);
        return (first, second, bend);
    }
}
