using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Engine;

/// <summary>Something that lives in a scene and can be destroyed while others still hold it: an object or a component.</summary>
public abstract class SceneItem
{
    /// <summary>True from the moment it is really gone. Ask with <see cref="SceneItems.IsAlive"/>, which covers null too.</summary>
    internal bool IsDestroyed { get; set; }

    /// <summary>Destroy was called: searches no longer find it, its calls still work until the frame ends.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>While an object tree is copied: what this item became in the copy.</summary>
    internal SceneItem? Twin { get; set; }

    public abstract string Name { get; set; }
}

public static class SceneItems
{
    /// <summary>The one way to ask whether a kept reference still leads to something.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneItem? item) => item is { IsDestroyed: false };

    /// <summary>The item itself, or null when it is missing or destroyed.</summary>
    public static T? OrNull<T>(this T? item)
        where T : SceneItem => item.IsAlive() ? item : null;
}
