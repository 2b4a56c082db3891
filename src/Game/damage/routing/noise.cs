namespace Tarnwick.Game;

/// <summary>What AI characters hear.</summary>
internal static class noise
{
    /// <summary>Who is farther away from a shot than its noise calls him still hears it, up to so many times as far.</summary>
    private const float Farther = 1.6f;

    /// <summary>Metres around the place where a shot strikes in which nobody overlooks it.</summary>
    private const float Beside = 6f;

    /// <summary>A noise for those on the given layers, if any, and the sphere that shows how far it carries.</summary>
    /// <param name="sphereHeight">The sphere stands so many metres above the noise.</param>
    internal static void makeNoise(
        float radius, Vector3 position, LayerMask? hearers, float expandSpeed,
        float sphereHeight = 1f, bool showNoiseDetectionGizmo = false)
    {
        if (Scene.Current.IsReplay)
        {
            return;
        }

        if (hearers is { } layers)
        {
            sendNoiseSignal(radius, position, layers, showNoiseDetectionGizmo);
        }

        noiseMeshSystem.Of(Scene.Current)?.addNoiseMesh(radius, position + (Vector3.UnitY * sphereHeight), expandSpeed);
    }

    /// <summary>Every AI within the radius hears something there. The lines show its reach for two seconds.</summary>
    internal static void sendNoiseSignal(float noiseRadius, Vector3 noisePosition, LayerMask noiseLyaer, bool showNoiseDetectionGizmo)
    {
        tell(noiseRadius, noisePosition, noiseLyaer, static (ears, place) => ears.checkNoisePosition(place));
        if (showNoiseDetectionGizmo)
        {
            showReach(noisePosition + Vector3.Up, noiseRadius);
        }
    }

    /// <summary>A shot is heard by more than come to look.</summary>
    internal static void makeShot(float radius, Vector3 position, LayerMask? hearers, float expandSpeed)
    {
        makeNoise(radius, position, hearers, expandSpeed);
        livingBody.tellOfShot(Scene.Current, position);
        if (hearers is { } layers)
        {
            tell(radius * Farther, position, layers, static (ears, place) => ears.checkFarShot(place));
        }
    }

    /// <summary>A shot has struck the ground or a wall: on grass, too, and from a silenced weapon.</summary>
    internal static void makeStrike(Vector3 position) =>
        tell(Beside, position, LayerMask.Everything, static (ears, place) => ears.checkStrike(place));

    private static void tell(float radius, Vector3 place, LayerMask hearers, Action<aiEars, Vector3> news)
    {
        if (Scene.Current.IsReplay)
        {
            return;
        }

        // A shot carries so far that half of the level lies in its reach, and hardly anything there has ears.
        List<findObjectivesSystem> listeners = spareLists<findObjectivesSystem>.rent();
        Scene.Current.FindAll(listeners);
        foreach (findObjectivesSystem listener in listeners)
        {
            if (listener.IsAlive() && hearers.Contains(listener.Object.Layer) && isReached(listener.Object, place, radius))
            {
                news(listener.ears, place);
            }
        }

        spareLists<findObjectivesSystem>.giveBack(listeners);
    }

    private static bool isReached(SceneObject listener, Vector3 place, float radius)
    {
        if (listener.Get<Collider>() is not { IsRunning: true } body)
        {
            return false;
        }

        Bounds box = body.Bounds;
        return Vector3.DistanceSquared(Vector3.Clamp(place, box.Min, box.Max), place) < radius * radius;
    }

    private static void showReach(Vector3 centre, float radius)
    {
        SceneObject cross = Scene.Current.Create("Noise", centre);
        cross.Add<LineRenderer>(lines =>
        {
            lines.StartColour = lines.EndColour = new Colour(1f, 1f, 0f);
            lines.Points =
            [
                centre + (Vector3.Left * radius), centre + (Vector3.Right * radius), centre,
                centre + (Vector3.Forward * radius), centre + (Vector3.Back * radius),
            ];
        });
        cross.Destroy(2f);
    }
}
