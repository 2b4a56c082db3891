using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Time a foot bears on the ground, in seconds from the start of the clip; a span over the seam of a loop ends after the length.
/// </summary>
internal readonly record struct Span(float From, float To);

internal sealed record Clip(string Name, bool Loop, float Length, Pose[] Frames, Span[] Left, Span[] Right)
{
    public const int Rate = 30;

    public float MeanSpeed => (Frames[^1].Root - Frames[0].Root).Length() / Length;

    /// <summary>Samples a function of time; the last frame of a loop equals the first but for the way covered.</summary>
    public static Clip Sample(string name, bool loop, float length, Func<float, Pose> pose, Span[] left, Span[] right)
    {
        var frames = new Pose[(int)MathF.Round(length * Rate) + 1];
        for (int i = 0; i < frames.Length; i++)
        {
            frames[i] = pose(length * i / (frames.Length - 1));
        }

        // Neighbouring frames on the same side of the sphere, so that a plain linear blend takes the short way.
        for (int i = 1; i < frames.Length; i++)
        {
            for (int bone = 0; bone < Skeleton.Count; bone++)
            {
                ref Quaternion next = ref frames[i].Local[bone];
                next = Quaternion.Dot(next, frames[i - 1].Local[bone]) < 0 ? -next : next;
            }
        }

        return new Clip(name, loop, length, frames, left, right);
    }
}
