namespace Tarnwick.Engine;

public enum CursorLock
{
    None,

    /// <summary>The cursor can't leave the window.</summary>
    Confined,

    /// <summary>The cursor stays where it is; only its movement is reported. For looking around.</summary>
    Locked,
}
