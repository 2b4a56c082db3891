namespace Tarnwick.Engine;

/// <summary>
/// An area that moves its own content, such as a map. While it has the focus, keys and sticks belong to it and lead nowhere else;
/// drags on it never scroll what is around it.
/// </summary>
public sealed class SteeredArea : Control
{
    public SteeredArea() => DrawsItself = false;

    internal override bool TakesDrags => true;

    internal override bool Steer(System.Numerics.Vector2 direction) => true;
}
