namespace Tarnwick.Engine;

public enum CanvasMode
{
    /// <summary>Over the whole picture.</summary>
    Overlay,

    /// <summary>Over the picture of one camera.</summary>
    Camera,

    /// <summary>A board in the world, where its object stands.</summary>
    World,
}
