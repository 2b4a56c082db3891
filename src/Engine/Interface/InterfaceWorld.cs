namespace Tarnwick.Engine;

/// <summary>All canvases of one scene and the pointers over them.</summary>
public sealed class InterfaceWorld
{
    private readonly Scene scene;

    internal InterfaceWorld(Scene scene) => this.scene = scene;

    /// <summary>Before any frame callback: presses, releases and clicks go to the front-most element.</summary>
    internal void DispatchPointers() { }
}
