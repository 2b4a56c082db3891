namespace Tarnwick.Engine;

/// <summary>A rectangle of floors across which one can walk in any direction.</summary>
/// <param name="First">The floor at its least x and z.</param>
internal readonly record struct Patch(int First, int Column, int Row, int Width, int Depth, sbyte Area, short Gate);
