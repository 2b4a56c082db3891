namespace Tarnwick.Game;

/// <summary>Where somebody or something comes down that is in the air.</summary>
internal static class leapPath
{
    /// <summary>Seconds in which it has to come down, or it is lost in the depth.</summary>
    private const float Longest = 6f;

    /// <summary>Seconds from one look to the next.</summary>
    private const float Stride = 0.25f;

    /// <param name="pull">Metres a second squared.</param>
    public static bool findEnd(Transform who, Vector3 place, Vector3 motion, Vector3 pull, LayerMask layers, out RayHit ground)
    {
        for (float seconds = 0f; seconds < Longest; seconds += Stride)
        {
            Vector3 way = (motion + (pull * (Stride * 0.5f))) * Stride;
            if (who.Scene.Physics.LookPast(who, place, way.Normalized(), out ground, way.Length(), layers))
            {
                return true;
            }

            (place, motion) = (place + way, motion + (pull * Stride));
        }

        ground = default;
        return false;
    }
}
