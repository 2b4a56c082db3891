using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A finger or the mouse on an element.</summary>
public readonly record struct PointerEvent(int FingerId, Vector2 Position);
