namespace Tarnwick.Game;

/// <summary>Turns an object before the eyes, and presses what is on it.</summary>
[Outline("turning and pressing what is before the eyes")]
public sealed class examineObjectSystem : Component
{
    /// <summary>Begins or ends it.</summary>
    public void examineDevice() { }
}
