using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One finger, the mouse, or the keys that stand in for it, and what it holds.</summary>
internal sealed class Pointer(int id)
{
    public int Id { get; } = id;

    public Vector2 Position { get; set; }

    /// <summary>Where it went down.</summary>
    public Vector2 Start { get; set; }

    public bool IsOverSomething { get; set; }

    /// <summary>The object that was told that the pointer came.</summary>
    public SceneObject? Over { get; set; }

    public Control? Hovered { get; set; }

    /// <summary>The object that got the press and will get the release, wherever that happens.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>The components that heard the press and will hear the release, whatever happens to them meanwhile.</summary>
    public List<Component> Told { get; } = [];

    /// <summary>The scroll view that a drag from here would move.</summary>
    public ScrollView? View { get; set; }

    public bool IsScrolling { get; set; }

    /// <summary>It went too far since it came down to mean what lies there.</summary>
    public bool HasSwiped { get; set; }
}
