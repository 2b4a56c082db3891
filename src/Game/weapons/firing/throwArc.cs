namespace Tarnwick.Game;

/// <summary>How fast to throw something so that it arrives: weapons, powers and vehicles throw alike.</summary>
internal static class throwArc
{
    /// <summary>When nothing is aimed at.</summary>
    public const float AimlessSpeed = 100f;

    /// <summary>Metres a second along the straight line.</summary>
    private const float Pace = 20f;

    /// <summary>Nearer than this there is no way to throw along.</summary>
    private const float Nearest = 0.01f;

    /// <summary>Where such a throw is after this part of its time.</summary>
    public static Vector3 FindPoint(Vector3 origin, Vector3 target, Vector3 gravity, float part)
    {
        float time = Vector3.Distance(origin, target) / Pace;
        return Vector3.Lerp(origin, target, part) - (gravity * (0.5f * time * time * part * (1f - part)));
    }

    /// <param name="gravity">What pulls the thing on its way.</param>
    /// <param name="damping">The part of its speed that it loses in a second.</param>
    public static Vector3 FindVelocity(Transform thrower, Vector3 origin, Vector3 target, Vector3 gravity, float damping = 0f)
    {
        Vector3 way = target - origin;
        float distance = way.Length();
        if (distance < Nearest)
        {
            return thrower.Forward * AimlessSpeed;
        }

        float time = distance / Pace;
        if (damping > 0.001f)
        {
            // What slows down comes nearer and nearer to the speed at which it only falls.
            Vector3 steady = gravity / damping;
            return steady + ((way - (steady * time)) * (damping / (1f - MathF.Exp(-damping * time))));
        }

        return (way / time) - (gravity * (time * 0.5f));
    }
}
