using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Copies of templates and of live objects.</summary>
public sealed partial class Scene
{
    private readonly Stack<TreeCopier> copiers = new();

    /// <summary>
    /// Makes a full copy of an object tree at a place in the world. References into the tree point into the copy, all others stay.
    /// Its creation callbacks have run when the call returns. A hidden original gives a hidden copy.
    /// </summary>
    public SceneObject Copy(SceneObject original, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        using (Births.HoldBack())
        {
            SceneObject copy = CopyWhole(original, parent);
            copy.Transform.SetPose(position, rotation);
            return copy;
        }
    }

    /// <summary>Makes a full copy below a parent, with the original's place, rotation and scale as seen from its parent.</summary>
    /// <inheritdoc cref="Copy(SceneObject, Vector3, Quaternion, Transform?)"/>
    public SceneObject Copy(SceneObject original, Transform? parent = null)
    {
        using (Births.HoldBack())
        {
            return CopyWhole(original, parent);
        }
    }

    /// <summary>Copies an object and returns the copy of this component of it.</summary>
    /// <inheritdoc cref="Copy(SceneObject, Vector3, Quaternion, Transform?)"/>
    public T Copy<T>(T original, Vector3 position, Quaternion rotation, Transform? parent = null)
        where T : Component
    {
        int index = original.Object.Components.Where(static component => !component.IsLeaving).TakeWhile(component => component != original)
            .Count();
        return (T)Copy(original.Object, position, rotation, parent).Components[index];
    }

    /// <summary>The template of the level, or else of the game, that bears this name; null if there is none.</summary>
    public SceneObject? FindTemplate(string name) =>
        levelTemplates?.Find(name)?.Transform is { ChildCount: > 0 } own
            ? own.Child(0).Object : Templates.Exists(name) ? Templates.Find(name) : null;

    /// <summary>Makes a template of what an object is now. <see cref="FindTemplate"/> finds it by this name until the level ends.</summary>
    public SceneObject MakeTemplate(string name, SceneObject original)
    {
        SceneObject holder = new(this, name);
        holder.Transform.SetParent(ShelfOfLevel().Transform, keepPose: false);
        return CopyTree(original, holder.Transform);
    }

    /// <summary>
    /// The name under which <see cref="FindTemplate"/> finds it, or that of which it is a copy. Null for what a level brought.
    /// </summary>
    public string? NameOfTemplate(SceneObject original)
    {
        // Each hangs below a holder that bears its name.
        bool isTemplate = original.Transform.Parent is { Parent: { } shelf } && (shelf == TemplateStore || shelf.Object == levelTemplates);
        return isTemplate ? original.Transform.Parent!.Object.Name : original.Template;
    }

    private SceneObject CopyWhole(SceneObject original, Transform? parent)
    {
        SceneObject copy = CopyTree(original, parent);
        copy.Template = NameOfTemplate(original);
        return copy;
    }

    /// <summary>Copies within a running build: callbacks wait for its end.</summary>
    internal SceneObject CopyTree(SceneObject original, Transform? parent)
    {
        TreeCopier copier = copiers.TryPop(out TreeCopier? spare) ? spare : new TreeCopier(this);
        SceneObject copy = copier.Copy(original, parent);
        copiers.Push(copier);
        return copy;
    }
}
