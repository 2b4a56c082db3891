namespace Tarnwick.Game;

/// <summary>Turns the head to what is worth a look.</summary>
[Outline("turning the head to targets")]
public sealed class headTrack : Component
{
    public void setOriginalCameraBodyWeightValue() { }
}
