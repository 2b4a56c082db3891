using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Engine;

/// <summary>For references that may outlive what they lead to.</summary>
public static class SceneItems
{
    /// <summary>The one way to ask whether a kept reference still leads to something.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneItem? item) => item is { IsDestroyed: false };

    /// <summary>The item itself, or null when it is missing or destroyed.</summary>
    public static T? OrNull<T>(this T? item)
        where T : SceneItem => item.IsAlive() ? item : null;
}
