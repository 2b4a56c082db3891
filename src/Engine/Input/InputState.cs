namespace Tarnwick.Engine;

/// <summary>Keys, mouse, gamepads and touches, sampled once a frame.</summary>
public sealed class InputState
{
    private readonly Scene scene;

    internal InputState(Scene scene) => this.scene = scene;

    /// <summary>Takes what the devices reported since the last frame; it stays the same for the whole frame.</summary>
    internal void Sample() { }
}
