namespace Tarnwick.Game;

/// <summary>On a map that is found: discovers parts of the level's map when somebody takes it.</summary>
public sealed class mapZoneUnlocker : Component
{
    /// <summary>The parts, or whole floors with all parts below them.</summary>
    public List<SceneObject> mapParts = [];

    public void unlockMapZone()
    {
        List<mapTileBuilder> found = [];
        foreach (SceneObject item in mapParts)
        {
            item.OrNull()?.GetInChildren(found, includeInactive: true);
        }

        foreach (mapTileBuilder part in found)
        {
            part.enableMapPart();
        }
    }
}
