using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A finger or the mouse on an element. Positions are pixels from the bottom left.</summary>
public readonly record struct PointerEvent(int FingerId, Vector2 Position)
{
    /// <summary>The finger id when a key or gamepad button pressed the element.</summary>
    public const int Keys = -1;
}
