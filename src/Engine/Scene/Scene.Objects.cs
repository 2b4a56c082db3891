using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Making, finding and destroying objects.</summary>
public sealed partial class Scene
{
    /// <summary>Objects without a parent, in order.</summary>
    public IReadOnlyList<Transform> Roots => RootList;

    internal List<Transform> RootList { get; } = [];

    /// <summary>By tag: who carried it when the whole scene was last searched, and how many had been found by then.</summary>
    private readonly Dictionary<string, (int TagsFound, List<SceneObject> Carriers)> tagged = [];

    /// <summary>Counts up whenever a search by tag may find more than before, or in another order.</summary>
    internal int TagsFound { get; set; }

    /// <summary>How many there ever were.</summary>
    internal int ObjectsMade { get; set; }

    /// <summary>Makes an empty object at the root of the scene or below a parent, at the parent's place.</summary>
    public SceneObject Create(string name, Transform? parent = null)
    {
        var made = new SceneObject(this, name);
        made.Transform.SetParent(parent, keepPose: false);
        return made;
    }

    /// <summary>Makes an empty object at a place in the world.</summary>
    public SceneObject Create(string name, Vector3 position)
    {
        SceneObject made = Create(name);
        made.Transform.Position = position;
        return made;
    }

    /// <summary>
    /// Builds a tree of objects as one: all creation callbacks come when everything stands, in order of the component types.
    /// </summary>
    public void Build(Action build)
    {
        using (Births.HoldBack())
        {
            build();
        }
    }

    /// <summary>Destroys at the end of this frame, or after so many seconds of game time.</summary>
    public void Destroy(SceneItem? item, float delay = 0f) => Deaths.Await(item, delay);

    /// <summary>Destroys inside the call.</summary>
    public void DestroyNow(SceneItem? item) => Deaths.Happen(item);

    /// <summary>The first component of this type on an active object, or null.</summary>
    public T? Find<T>()
        where T : class
    {
        if (Census.TryFindOnly(typeof(T), out Component? only))
        {
            return only as T;
        }

        int mark = Census.MarkWaysTo(typeof(T));
        foreach (Transform root in RootList)
        {
            if (root.IsOnWay(mark) && IsSearched(root) && root.Object.GetInChildren<T>(mark) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Adds every component of this type to the list, on active objects alone or on all.</summary>
    public void FindAll<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        if (includeInactive)
        {
            foreach (Transform root in RootList)
            {
                root.Object.GetInChildren(found, includeInactive);
            }

            return;
        }

        if (Census.TryFindOnly(typeof(T), out Component? only))
        {
            if (only is T single)
            {
                found.Add(single);
            }

            return;
        }

        int mark = Census.MarkWaysTo(typeof(T));
        foreach (Transform root in RootList)
        {
            if (root.IsOnWay(mark) && IsSearched(root))
            {
                root.Object.GetInChildren(found, mark);
            }
        }
    }

    /// <summary>The first active object of exactly this name, or null.</summary>
    public SceneObject? FindObject(string name) => FindFirst(RootList, name, static (item, wanted) => item.Name == wanted);

    public SceneObject? FindWithTag(string tag) => FindFirst(RootList, tag, static (item, wanted) => item.Tag == wanted);

    /// <summary>Adds every active object with this tag to the list.</summary>
    public void FindAllWithTag(string tag, List<SceneObject> found)
    {
        if (!tagged.TryGetValue(tag, out (int TagsFound, List<SceneObject> Carriers) known) || known.TagsFound != TagsFound)
        {
            List<SceneObject> carriers = known.Carriers ?? [];
            carriers.Clear();
            AddWithTag(RootList, tag, carriers);
            tagged[tag] = known = (TagsFound, carriers);
        }

        foreach (SceneObject carrier in known.Carriers)
        {
            if (carrier.IsAlive() && carrier.Tag == tag && carrier.IsActive && !IsLeavingWithParents(carrier.Transform))
            {
                found.Add(carrier);
            }
        }
    }

    /// <summary>The object at a path from the root ("Player/Body"), active or not, or null.</summary>
    public SceneObject? FindPath(string path)
    {
        int slash = path.IndexOf('/');
        string rootName = slash < 0 ? path : path[..slash];
        foreach (Transform root in RootList)
        {
            if (root.Object.Name == rootName && !root.Object.IsLeaving
                && (slash < 0 ? root.Object : root.Object.Find(path[(slash + 1)..])) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    private static bool IsSearched(Transform transform) => transform.IsActive && !transform.Object.IsLeaving;

    private static bool IsLeavingWithParents(Transform? transform)
    {
        while (transform is { Object.IsLeaving: false })
        {
            transform = transform.Parent;
        }

        return transform != null;
    }

    private static SceneObject? FindFirst(List<Transform> places, string wanted, Func<SceneObject, string, bool> matches)
    {
        foreach (Transform transform in places)
        {
            if (!IsSearched(transform))
            {
                continue;
            }

            if (matches(transform.Object, wanted))
            {
                return transform.Object;
            }

            if (FindFirst(transform.Children, wanted, matches) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Those who are being destroyed, too: they may yet be saved.</summary>
    private static void AddWithTag(List<Transform> places, string tag, List<SceneObject> found)
    {
        foreach (Transform transform in places)
        {
            if (transform.IsActive)
            {
                if (transform.Object.Tag == tag)
                {
                    found.Add(transform.Object);
                }

                AddWithTag(transform.Children, tag, found);
            }
        }
    }
}
