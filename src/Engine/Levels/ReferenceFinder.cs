namespace Tarnwick.Engine;

/// <summary>Finds objects by the paths that level data writes.</summary>
internal static class ReferenceFinder
{
    /// <summary>
    /// "." is the object itself. Any other path is looked for below the object, then below each of its parents in turn,
    /// up to <paramref name="top"/>: what is near wins.
    /// </summary>
    public static SceneObject? Find(SceneObject from, string path, Transform top)
    {
        if (path == ".")
        {
            return from;
        }

        for (Transform? place = from.Transform; place != null; place = place == top ? null : place.Parent)
        {
            if (place.Object.Find(path) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    public static string PathBelow(Transform top, SceneObject place) =>
        place.Transform == top ? ""
        : place.Transform.Parent is { } parent && parent != top ? $"{PathBelow(top, parent.Object)}/{place.Name}"
        : place.Name;

    /// <summary>Every path from a place downwards, for hints.</summary>
    public static IEnumerable<string> PathsBelow(Transform place) => place.ChildList.SelectMany(static child =>
        PathsBelow(child).Select(path => $"{child.Name}/{path}").Prepend(child.Name));
}
