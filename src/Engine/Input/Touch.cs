using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A finger on the screen. Positions are pixels from the bottom left.</summary>
public readonly record struct Touch(int FingerId, Vector2 Position, TouchPhase Phase);
