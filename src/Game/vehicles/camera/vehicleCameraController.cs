namespace Tarnwick.Game;

/// <summary>The view of whoever drives: behind the vehicle, above it or from its seat.</summary>
[Outline("the view while driving")]
public sealed class vehicleCameraController : Component
{
    public bool isFirstPerson { get; private set; }

    /// <summary>Draws the view away and shakes it while the vehicle boosts.</summary>
    public void usingBoost(bool state, string shakeName) { }

    public void startOrStopFollowVehiclePosition(bool state) { }
}
