namespace Tarnwick.Game;

/// <summary>On the template of a label that the scan visor hangs on weak spots: its parts.</summary>
public sealed class weakSpotInfo : Component
{
    public healthElementInfo elementInfo = new();
}
