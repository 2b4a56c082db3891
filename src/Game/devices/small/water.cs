namespace Tarnwick.Game;

/// <summary>
/// Makes the surface beside it water: whatever floats, wades or splashes finds it on the layer "Water", and falls through it otherwise.
/// </summary>
public sealed class water : Component
{
    private const float Depth = 1f;

    /// <summary>Whoever is farther below isn't in it, but in a cellar.</summary>
    private const float DeepestFooting = 2f;

    private MeshRenderer? surface;

    /// <summary>The height of the surface, if this place lies right below it.</summary>
    public float? levelOver(Vector3 place)
    {
        if (!surface.IsAlive())
        {
            return null;
        }

        Bounds bounds = surface.Bounds;
        bool isInside = place.X >= bounds.Min.X && place.X <= bounds.Max.X && place.Z >= bounds.Min.Z && place.Z <= bounds.Max.Z;
        return isInside && place.Y <= bounds.Max.Y && place.Y >= bounds.Max.Y - DeepestFooting ? bounds.Max.Y : null;
    }

    protected override void OnCreate()
    {
        surface = Get<MeshRenderer>();
        if (surface == null)
        {
            Scene.Log.Error($"{Object.Path}: water has no MeshRenderer, which says how large it is");
            return;
        }

        Object.Layer = Scene.Project.FindLayer("Water") ?? Object.Layer;
        Object.Add<BoxCollider>(body =>
        {
            (body.IsTrigger, body.IsAlwaysSeen) = (true, true);
            (body.Centre, body.Size) = (new Vector3(0f, -0.5f * Depth, 0f), surface.Size with { Y = Depth });
        });
    }
}
