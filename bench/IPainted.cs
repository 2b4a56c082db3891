namespace Tarnwick.Bench;

/// <summary>A measurement that opens a window: it gets a display that nobody sees, and the processor paints.</summary>
internal interface IPainted;
