namespace Tarnwick.Game;

/// <summary>
/// Water one wades in. Shots hit what lies in it, and feet walk on its bed, but what is seen and heard of them happens on its surface.
/// </summary>
internal static class shallows
{
    /// <summary>Metres of water over the place of a hit. Whatever lies deeper is as good as in a cellar below it.</summary>
    private const float Depth = 2f;

    /// <summary>Metres of water that one might have to look up through.</summary>
    private const float Deepest = 15f;

    /// <summary>Metres of water that carry somebody: whoever stands there isn't thrown down.</summary>
    private const float Carries = 0.9f;

    /// <summary>Metres down to water into which somebody falls.</summary>
    private const float FarthestFall = 1.5f;

    /// <summary>Metres from the middle of a vehicle down to its wheels, also on a slope.</summary>
    private const float ToTheWheels = 1f;

    /// <summary>A flat shot goes in far from where it ends.</summary>
    private const float FarthestWay = 40f;

    /// <summary>The surface right over a place; false if that is dry.</summary>
    public static bool FindOver(Scene scene, Vector3 place, out RayHit surface) => Find(scene, place, 0f, out surface);

    /// <summary>The surface near the height of a vehicle, over its place or below its wheels.</summary>
    public static bool FindAround(Scene scene, Vector3 place, out RayHit surface) => Find(scene, place, ToTheWheels, out surface);

    /// <summary>Somebody stands in deep water, or is about to fall into it.</summary>
    public static bool Carry(Scene scene, Vector3 feet) =>
        Find(scene, feet, FarthestFall, out RayHit surface) && !scene.Physics.Look(surface.Point, -Vector3.UnitY, Carries, LayerMask.Of(0));

    public static bool IsSurface(SceneObject thing) => thing.Scene.Project.FindLayer("Water") == thing.Layer;

    /// <summary>Where this shot went in; false if it hit above water.</summary>
    public static bool Find(Transform shot, out RayHit surface)
    {
        if (!FindOver(shot.Object.Scene, shot.Position, out surface))
        {
            return false;
        }

        float way = (surface.Point.Y - shot.Position.Y) / MathF.Max(-shot.Forward.Y, 0.01f);
        Vector3 place = shot.Position - (shot.Forward * MathF.Min(way, FarthestWay));
        surface = surface with { Point = place with { Y = surface.Point.Y } };
        return true;
    }

    /// <summary>The surface over an eye that is to see it from above, however deep that is.</summary>
    public static bool FindOverEye(Scene scene, Vector3 eye, out RayHit surface) => Find(scene, eye, 0f, out surface, Deepest)
        && (surface.Point.Y - eye.Y is var height && (height <= Depth
            || !scene.Physics.Look(surface.Point, -Vector3.UnitY, height, LayerMask.Of(0))));

    private static bool Find(Scene scene, Vector3 place, float below, out RayHit surface, float depth = Depth)
    {
        surface = default;
        return scene.Project.FindLayer("Water") is { } layer
            && scene.Physics.Look(place + (Vector3.UnitY * depth), -Vector3.UnitY, out surface, depth + below, LayerMask.Of(layer));
    }
}
