namespace Tarnwick.Game;

/// <summary>What a level brings along, for components that look for oversights while nothing of it runs yet.</summary>
internal static class writtenLevel
{
    /// <summary>
    /// The first component of this type in the level that somebody belongs to; null in a template that is read by itself.
    /// </summary>
    public static T? find<T>(Component asker)
        where T : Component
    {
        // Above the level is only the store of all that doesn't run.
        Transform top = asker.Transform;
        while (top.Parent is { Parent: not null } above)
        {
            top = above;
        }

        List<T> found = [];
        top.Object.GetInChildren(found, includeInactive: true);
        return found.FirstOrDefault();
    }
}
