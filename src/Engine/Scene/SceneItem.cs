namespace Tarnwick.Engine;

/// <summary>Something that lives in a scene and can be destroyed while others still hold it: an object or a component.</summary>
public abstract class SceneItem
{
    public abstract Scene Scene { get; }

    public abstract string Name { get; set; }

    /// <summary>True from the moment it is really gone. Ask with <see cref="SceneItems.IsAlive"/>, which covers null too.</summary>
    internal bool IsDestroyed { get; set; }

    /// <summary>Destroy was called: searches no longer find it, its calls still work until the frame ends.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>While an object tree is copied: what this item became in the copy.</summary>
    internal SceneItem? Twin { get; set; }

    /// <summary>A component adds itself; an object adds all components on it and below it.</summary>
    internal abstract void AddComponentsTo(List<Component> components);
}
