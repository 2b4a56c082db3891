namespace Tarnwick.Game;

/// <summary>What lies below a place, as one sees it from above. Unseen walls and ceilings keep players in, but stand on no map.</summary>
internal static class visibleGround
{
    private const float Highest = 300f;

    public static bool find(Scene scene, Vector2 place, out RayHit hit)
    {
        LayerMask seen = ~LayerMask.Of(scene.Project.FindLayer("Ignore Rays") ?? 1);
        return scene.Physics.Look(new Vector3(place.X, Highest, place.Y), Vector3.Down, out hit, layers: seen);
    }
}
