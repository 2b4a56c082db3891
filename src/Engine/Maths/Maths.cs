using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Number rules that every component relies on: clamped factors, exact arrival, no not-a-number.</summary>
public static class Maths
{
    public const float DegreesToRadians = MathF.PI / 180f;
    public const float RadiansToDegrees = 180f / MathF.PI;

    /// <summary>Squared difference below which vectors and colours count as equal.</summary>
    private const float EqualSquared = 1e-10f;

    /// <summary>Into 0..1; infinity counts as 1, not-a-number (0 ÷ 0 in a paused frame) as 0.</summary>
    public static float Clamp01(float value) => value > 0f ? MathF.Min(value, 1f) : 0f;

    public static float Clamp(float value, float min, float max) => value < min ? min : value > max ? max : value;

    /// <summary>Linear blend with the factor clamped to 0..1.</summary>
    public static float Lerp(float from, float to, float factor)
    {
        factor = Clamp01(factor);
        return factor >= 1f ? to : from + ((to - from) * factor);
    }

    /// <inheritdoc cref="Lerp(float, float, float)"/>
    public static Vector2 Lerp(Vector2 from, Vector2 to, float factor)
    {
        factor = Clamp01(factor);
        return factor >= 1f ? to : from + ((to - from) * factor);
    }

    /// <inheritdoc cref="Lerp(float, float, float)"/>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float factor)
    {
        factor = Clamp01(factor);
        return factor >= 1f ? to : from + ((to - from) * factor);
    }

    /// <inheritdoc cref="Lerp(float, float, float)"/>
    public static Colour Lerp(Colour from, Colour to, float factor)
    {
        factor = Clamp01(factor);
        return factor >= 1f ? to : new Colour(from.Channels + ((to.Channels - from.Channels) * factor));
    }

    /// <summary>Where <paramref name="value"/> stands between the two ends, 0..1; ends may be reversed; equal ends give 0.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0f : Clamp01((value - from) / (to - from));

    /// <summary>Goes from 0 to 1 as the part does, but gently at both ends.</summary>
    public static float Ease(float part)
    {
        part = Clamp01(part);
        return part * part * (3f - (2f * part));
    }

    /// <summary>Direction turns on the great circle, length blends linearly; a zero vector blends linearly.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float factor)
    {
        factor = Clamp01(factor);
        float fromLength = from.Length(), toLength = to.Length();
        if (fromLength < 1e-6f || toLength < 1e-6f)
        {
            return Lerp(from, to, factor);
        }

        Quaternion turn = Rotation.FromTo(from, to);
        Vector3 direction = Vector3.Transform(from / fromLength, Rotation.Slerp(Quaternion.Identity, turn, factor));
        return factor >= 1f ? to : direction * Lerp(fromLength, toLength, factor);
    }

    /// <summary>Changes by at most <paramref name="maxChange"/> and lands exactly on the target.</summary>
    public static float MoveTowards(float current, float target, float maxChange)
    {
        float difference = target - current;
        return MathF.Abs(difference) <= maxChange ? target : current + (Sign(difference) * maxChange);
    }

    /// <inheritdoc cref="MoveTowards(float, float, float)"/>
    public static Vector2 MoveTowards(Vector2 current, Vector2 target, float maxChange)
    {
        Vector2 difference = target - current;
        float distance = difference.Length();
        return distance <= maxChange || distance == 0f ? target : current + (difference * (maxChange / distance));
    }

    /// <inheritdoc cref="MoveTowards(float, float, float)"/>
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float maxChange)
    {
        Vector3 difference = target - current;
        float distance = difference.Length();
        return distance <= maxChange || distance == 0f ? target : current + (difference * (maxChange / distance));
    }

    /// <inheritdoc cref="MoveTowards(float, float, float)"/>
    public static Colour MoveTowards(Colour current, Colour target, float maxChange)
    {
        Vector4 difference = target.Channels - current.Channels;
        float distance = difference.Length();
        return distance <= maxChange || distance == 0f ? target : new Colour(current.Channels + (difference * (maxChange / distance)));
    }

    /// <summary>The shortest signed way from one angle to another, in -180..180 degrees.</summary>
    public static float AngleDifference(float from, float to)
    {
        float difference = Repeat(to - from, 360f);
        return difference > 180f ? difference - 360f : difference;
    }

    /// <summary>Moves an angle the short way and lands exactly on the target.</summary>
    public static float MoveTowardsAngle(float current, float target, float maxChange)
    {
        float difference = AngleDifference(current, target);
        return MathF.Abs(difference) <= maxChange ? target : current + (Sign(difference) * maxChange);
    }

    /// <summary>Wraps into [0, length), negatives too; without a length it is 0.</summary>
    public static float Repeat(float value, float length)
    {
        float wrapped = value - (MathF.Floor(value / length) * length);
        return wrapped >= 0f && wrapped < length ? wrapped : 0f;
    }

    /// <summary>Runs up and down between 0 and <paramref name="length"/>.</summary>
    public static float PingPong(float value, float length) => length - MathF.Abs(Repeat(value, length * 2f) - length);

    /// <summary>Critically damped approach without overshoot. The caller keeps the velocity; time 0 arrives at once.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        if (smoothTime <= 0f)
        {
            velocity = 0f;
            return target;
        }

        if (deltaTime <= 0f)
        {
            return current;
        }

        float omega = 2f / smoothTime;
        float decay = MathF.Exp(-omega * deltaTime);
        float difference = current - target;
        float push = (velocity + (omega * difference)) * deltaTime;
        float result = target + ((difference + push) * decay);
        velocity = (velocity - (omega * push)) * decay;
        if ((result - target) * difference <= 0f)
        {
            velocity = 0f;
            return target;
        }

        return result;
    }

    /// <inheritdoc cref="SmoothDamp(float, float, ref float, float, float)"/>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float deltaTime)
    {
        if (smoothTime <= 0f)
        {
            velocity = Vector3.Zero;
            return target;
        }

        if (deltaTime <= 0f)
        {
            return current;
        }

        float omega = 2f / smoothTime;
        float decay = MathF.Exp(-omega * deltaTime);
        Vector3 difference = current - target;
        Vector3 push = (velocity + (omega * difference)) * deltaTime;
        Vector3 result = target + ((difference + push) * decay);
        velocity = (velocity - (omega * push)) * decay;
        if (Vector3.Dot(difference, result - target) <= 0f)
        {
            velocity = Vector3.Zero;
            return target;
        }

        return result;
    }

    /// <summary>Gives both length 1, and turns the second until it stands at a right angle to the first.</summary>
    public static void OrthoNormalize(ref Vector3 first, ref Vector3 second)
    {
        first = first.Normalized();
        Vector3 upright = second.OnPlane(first).Normalized();
        second = upright != Vector3.Zero
            ? upright : (MathF.Abs(first.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX).OnPlane(first).Normalized();
    }

    /// <summary>0..180 degrees, exactly 0 below 0.05: flat ground is told from slopes by "exactly 0".</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        float angle = MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)) * RadiansToDegrees;
        return angle < 0.05f ? 0f : angle;
    }

    /// <summary>The full angle, with the sign of axis · (a × b); 0 counts as positive.</summary>
    public static float SignedAngle(Vector3 a, Vector3 b, Vector3 axis)
    {
        float angle = Angle(a, b);
        return Vector3.Dot(axis, Vector3.Cross(a, b)) < 0f ? -angle : angle;
    }

    /// <summary>The signed angle between the two directions as seen along <paramref name="normal"/>.</summary>
    public static float SignedAngleOnPlane(Vector3 a, Vector3 b, Vector3 normal) =>
        SignedAngle(a.OnPlane(normal), b.OnPlane(normal), normal);

    /// <summary>-1 or +1; the sign of 0 is +1.</summary>
    public static float Sign(float value) => value < 0f ? -1f : 1f;

    public static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) <= MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 1e-7f);

    public static bool Approximately(Vector2 a, Vector2 b) => (a - b).LengthSquared() < EqualSquared;

    public static bool Approximately(Vector3 a, Vector3 b) => (a - b).LengthSquared() < EqualSquared;

    public static bool Approximately(Colour a, Colour b) => (a.Channels - b.Channels).LengthSquared() < EqualSquared;

    public static bool Approximately(Quaternion a, Quaternion b) => Quaternion.Dot(a, b) > 0.999999f;

    public static bool IsFinite(Vector3 value) => float.IsFinite(value.X) && float.IsFinite(value.Y) && float.IsFinite(value.Z);

    public static bool IsFinite(Quaternion value) =>
        float.IsFinite(value.X) && float.IsFinite(value.Y) && float.IsFinite(value.Z) && float.IsFinite(value.W);
}
