namespace Tarnwick.Game;

/// <summary>Finds what lies under a pointer.</summary>
internal sealed class pointedWidget
{
    private readonly List<SceneObject> hits = [];

    /// <summary>The front-most of its kind at this pixel, or around what lies there.</summary>
    public T? find<T>(Scene scene, Vector2 pixel)
        where T : Component
    {
        hits.Clear();
        scene.Interface.RayCast(pixel, hits);
        foreach (SceneObject hit in hits)
        {
            if (hit.GetInParents<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }
}
