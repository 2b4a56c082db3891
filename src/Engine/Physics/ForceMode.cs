namespace Tarnwick.Engine;

/// <summary>What a force means to a body. Callers multiply by the mass themselves where they want to.</summary>
public enum ForceMode
{
    /// <summary>Newtons over one step: divided by the mass.</summary>
    Force,

    /// <summary>Newton seconds at once: divided by the mass.</summary>
    Impulse,

    /// <summary>Metres a second at once, whatever the mass.</summary>
    VelocityChange,

    /// <summary>Metres a second squared over one step, whatever the mass.</summary>
    Acceleration,
}
