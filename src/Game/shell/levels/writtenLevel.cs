namespace Tarnwick.Game;

/// <summary>What a level brings along, for components that look for oversights while nothing of it runs yet.</summary>
internal static class writtenLevel
{
    /// <summary>
    /// The first component of this type in the level that somebody belongs to. A template that no level has set down goes by the others.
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
        if (found.Count == 0)
        {
            top.Parent?.Object.GetInChildren(found, includeInactive: true);
        }

        return found.FirstOrDefault();
    }

    /// <summary>The box in which this place lies.</summary>
    public static BoxCollider? findSolidAt(NameScope level, Vector3 place) => level.FindAll<BoxCollider>().Find(box =>
    {
        Vector3 way = Vector3.Abs(box.Transform.ToLocalPoint(place) - box.Centre) * 2f;
        return !box.IsTrigger && box.Object.IsActiveSelf && way.X < box.Size.X && way.Y < box.Size.Y && way.Z < box.Size.Z;
    });

    /// <summary>Two rounds may have places of the same names, and the nearest ones count.</summary>
    /// <returns>What is wrong with the first place that belongs to another one of this kind, such as another guard's round.</returns>
    public static string? findForeign<T>(T asker, IEnumerable<Transform> places)
        where T : Component
    {
        foreach (Transform place in places)
        {
            if (place.Object.GetInParents<T>() is { } owner && owner != asker && !asker.Transform.IsAtOrBelow(owner.Transform))
            {
                return $"leads to `{place.Object.Name}` of `{owner.Object.Name}`: write where its own places are, such as `Way/1`";
            }
        }

        return null;
    }
}
