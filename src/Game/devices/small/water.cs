namespace Tarnwick.Game;

/// <summary>
/// Makes the surface beside it water: whatever floats, wades or splashes finds it on the layer "Water", and falls through it otherwise.
/// </summary>
public sealed class water : Component
{
    private const float Depth = 1f;

    protected override void OnCreate()
    {
        if (Get<MeshRenderer>() is not { } surface)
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
