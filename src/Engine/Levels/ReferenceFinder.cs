namespace Tarnwick.Engine;

/// <summary>Finds objects by the paths that level data writes.</summary>
internal static class ReferenceFinder
{
    /// <summary>
    /// "." is the object itself, ".." the one that carries it. Any other path is looked for below the object, then below each of its
    /// parents in turn, up to <paramref name="top"/>: what is near wins.
    /// </summary>
    /// <param name="twins">The name on the way that several objects share, so that nobody can tell which one is meant; else null.</param>
    public static SceneObject? Find(SceneObject from, string path, Transform top, out string? twins)
    {
        twins = null;
        if (path == ".")
        {
            return from;
        }

        if (path == "..")
        {
            return from.Transform == top ? null : from.Transform.Parent?.Object;
        }

        for (Transform? transform = from.Transform; transform != null; transform = transform == top ? null : transform.Parent)
        {
            if (transform.Object.Find(path) is { } found)
            {
                twins = SharedName(found.Transform, transform);
                return found;
            }
        }

        return null;
    }

    private static string? SharedName(Transform found, Transform transform) =>
        found == transform ? null
        : found.Parent!.Children.Count(other => other.Name == found.Name && !other.Object.IsLeaving) > 1 ? found.Name
        : SharedName(found.Parent, transform);

    /// <summary>The name with which a path begins, if it leads nowhere since another object of that name comes first.</summary>
    public static string? FindTwinsOnWay(string path, Transform top) =>
        path.Split('/')[0] is var first && first != path && top.ChildList.Count(child => child.Name == first) > 1
            && PathsBelow(top).Contains(path) ? first : null;

    public static string PathBelow(Transform top, SceneObject item) =>
        item.Transform == top ? ""
        : item.Transform.Parent is { } parent && parent != top ? $"{PathBelow(top, parent.Object)}/{item.Name}"
        : item.Name;

    /// <summary>Every path that an object could write, for hints.</summary>
    public static IEnumerable<string> PathsAround(Transform transform, Transform top) =>
        transform == top || transform.Parent is not { } parent ? PathsBelow(transform)
            : PathsBelow(transform).Concat(PathsAround(parent, top));

    /// <summary>Every path from a place downwards, for hints.</summary>
    public static IEnumerable<string> PathsBelow(Transform transform) => transform.ChildList.SelectMany(static child =>
        PathsBelow(child).Select(path => $"{child.Name}/{path}").Prepend(child.Name));
}
