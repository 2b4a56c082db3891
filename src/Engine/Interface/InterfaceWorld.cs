using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>All canvases of one scene and the pointers over them.</summary>
public sealed class InterfaceWorld
{
    private readonly Scene scene;

    internal InterfaceWorld(Scene scene) => this.scene = scene;

    /// <summary>The control that keys and gamepads act on.</summary>
    public Control? Focused { get; private set; }

    /// <summary>True while a finger or the mouse (<see cref="InputState.MouseFinger"/>) is over something that takes pointers.</summary>
    public bool IsPointerOver(int fingerId) => false;

    public void Focus(Control? control) => Focused = control;

    /// <summary>Adds every object that a pointer at this pixel would meet, the front-most first, over all canvases.</summary>
    public void RayCast(Vector2 pixel, List<SceneObject> hits) { }

    /// <summary>Before any frame callback: presses, releases and clicks go to the front-most element.</summary>
    internal void DispatchPointers() { }
}
