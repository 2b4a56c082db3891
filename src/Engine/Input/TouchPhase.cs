namespace Tarnwick.Engine;

public enum TouchPhase
{
    /// <summary>The finger came down in this frame.</summary>
    Began,
    Moved,
    Stationary,

    /// <summary>The finger left the screen, or the system took it away; lasts one frame.</summary>
    Ended,

    /// <summary>Never reported: a touch that the system took away ends, since dragged things are let go only then.</summary>
    Canceled,
}
