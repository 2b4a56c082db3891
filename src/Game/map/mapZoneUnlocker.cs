namespace Tarnwick.Game;

/// <summary>Shows a part of the map that was hidden.</summary>
[Outline("showing hidden parts of the map")]
public sealed class mapZoneUnlocker : Component
{
    public void unlockMapZone() { }
}
