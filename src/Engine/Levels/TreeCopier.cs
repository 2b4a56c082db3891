namespace Tarnwick.Engine;

/// <summary>
/// Copies object trees: first all objects and components, each noted on its original as its twin, then their values,
/// with every reference into the tree led to the twin.
/// </summary>
internal sealed class TreeCopier(Scene scene)
{
    private readonly List<Component> originals = [];
    private readonly Dictionary<object, object> records = new(ReferenceEqualityComparer.Instance);
    private Transform? top;

    /// <summary>The copy hangs below <paramref name="parent"/> with the local place of the original.</summary>
    public SceneObject Copy(SceneObject original, Transform? parent)
    {
        try
        {
            SceneObject copy = CopyShape(original, parent);
            foreach (Component component in originals)
            {
                if (component is not Transform)
                {
                    var copied = (Component)component.Twin!;
                    ValueCopier.CopyFields(component, copied, this);
                    copied.OnCopied(component);
                }
            }

            return copy;
        }
        finally
        {
            foreach (Component component in originals)
            {
                component.Object.Twin = null;
                component.Twin = null;
            }

            originals.Clear();
            records.Clear();
            top = null;
        }
    }

    /// <summary>Where a reference of the copy leads.</summary>
    public static T? Follow<T>(T? reference)
        where T : SceneItem => reference?.Twin is { } twin ? (T)twin : reference;

    /// <summary>The copy of a record that was met before: what shared a record still shares one.</summary>
    public object? KnownRecord(object original) => records.GetValueOrDefault(original);

    public void Remember(object original, object copy) => records[original] = copy;

    private SceneObject CopyShape(SceneObject original, Transform? parent)
    {
        SceneObject copy = new(scene, original.Name)
        {
            Tag = original.Tag,
            Layer = original.Layer,
            KeepBetweenLevels = original.KeepBetweenLevels,
        };
        copy.SetActive(original.IsActiveSelf);
        copy.Transform.CopyPose(original.Transform);
        copy.Transform.SetParent(parent, keepPose: false);
        top ??= copy.Transform;
        original.Twin = copy;
        original.Transform.Twin = copy.Transform;
        originals.Add(original.Transform);
        foreach (Component component in original.Components)
        {
            if (component is not Transform && !component.IsLeaving)
            {
                component.Twin = copy.Add(component.GetType());
                originals.Add(component);
            }
        }

        foreach (Transform child in original.Transform.Children)
        {
            // The copy itself may hang below its original.
            if (!child.Object.IsLeaving && child != top)
            {
                CopyShape(child.Object, copy.Transform);
            }
        }

        return copy;
    }
}
