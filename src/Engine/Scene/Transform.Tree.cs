using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The tree: parents, children and their order.</summary>
public sealed partial class Transform
{
    private readonly List<Transform> children = [];
    private Transform? parent;

    /// <summary>Null at the root of the scene. Setting it keeps the world pose.</summary>
    public Transform? Parent
    {
        get => parent;
        set => SetParent(value, keepPose: true);
    }

    /// <summary>In drawing order; don't change the tree while walking it.</summary>
    public IReadOnlyList<Transform> ChildList => children;

    public int ChildCount => children.Count;

    /// <summary>The place among the siblings. Beyond the end means last.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            List<Transform> siblings = Siblings;
            if (siblings.Remove(this))
            {
                siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            }
        }
    }

    internal List<Transform> Children => children;

    /// <summary>Whether the object is, which alone writes it. It stands here for those who walk through the tree.</summary>
    internal bool IsActive { get; set; }

    /// <summary>A root that belongs to the scene, not to the store of templates.</summary>
    internal bool IsInScene { get; set; }

    /// <summary>Written by the <see cref="Census"/> alone.</summary>
    internal int SearchMark { get; set; }

    /// <summary>A search with this mark must look here.</summary>
    internal bool IsOnWay(int mark) => mark == Census.EveryWay || SearchMark == mark;

    private List<Transform> Siblings => Parent?.children ?? Scene.RootList;

    public Transform Child(int index) => children[index];

    public void SetAsFirst() => SiblingIndex = 0;

    public void SetAsLast() => SiblingIndex = int.MaxValue;

    /// <summary>True for the other itself and for everything below it.</summary>
    public bool IsAtOrBelow(Transform other)
    {
        for (Transform? transform = this; transform != null; transform = transform.Parent)
        {
            if (transform == other)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Hangs the object below another one, or at the root of the scene. Keeps the world pose, or else the local one.
    /// A destroyed parent counts as none.
    /// </summary>
    public void SetParent(Transform? newParent, bool keepPose)
    {
        newParent = newParent.OrNull();
        if (Object.IsRetired || (newParent == parent && (newParent != null || IsInScene)))
        {
            return;
        }

        if (newParent != null && newParent.IsAtOrBelow(this))
        {
            Scene.Log.Error($"{Object.Path}: can't be put below itself");
            return;
        }

        Scene.Physics.ParentChanging(this);
        (Vector3 worldPosition, Quaternion worldRotation, Vector3 worldScale) = keepPose ? (Position, Rotation, Scale) : default;
        if (parent != null || IsInScene)
        {
            Siblings.Remove(this);
            Scene.TagsFound++;
        }

        Transform? oldParent = parent;
        parent = newParent;
        IsInScene = newParent == null;
        Siblings.Add(this);
        Invalidate();
        if (keepPose)
        {
            SetPose(worldPosition, worldRotation);
            Vector3 above = newParent?.Scale ?? Vector3.One;
            LocalScale = new Vector3(
                KeepScale(worldScale.X, above.X, localScale.X),
                KeepScale(worldScale.Y, above.Y, localScale.Y),
                KeepScale(worldScale.Z, above.Z, localScale.Z));
        }

        Scene.Physics.ParentChanged(this);
        Scene.Deaths.SpareIfTakenOut(this, oldParent);
        Object.RefreshActive();
    }

    /// <summary>Takes the destroyed object out of the tree.</summary>
    internal void Unlink()
    {
        Siblings.Remove(this);
        parent = null;
        IsInScene = false;
    }

    private static float KeepScale(float world, float above, float local) => MathF.Abs(above) < 1e-6f ? local : world / above;
}
