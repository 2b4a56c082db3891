namespace Tarnwick.Engine;

/// <summary>All sound of one scene. Without a sound card it goes on silent.</summary>
public sealed class AudioWorld
{
    private readonly Scene scene;

    internal AudioWorld(Scene scene) => this.scene = scene;

    /// <summary>Holds every sound; survives the loading of levels.</summary>
    public bool IsPaused { get; set; }
}
