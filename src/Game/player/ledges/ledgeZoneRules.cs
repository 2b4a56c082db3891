namespace Tarnwick.Game;

/// <summary>What the level allows at this place: the rules of a zone around the character, and of the surface that it feels.</summary>
public sealed class ledgeZoneRules : ComponentPart<climbLedgeSystem>
{
    public bool checkForLedgeZonesActive = true;
    public bool checkLedgeZoneDetectedByRaycast;

    private SceneObject? currentSurfaceFound;

    public bool ledgeZoneFound { get; private set; }

    public bool canClimbCurrentLedgeZone { get; private set; } = true;

    public bool canCheckForHangFromLedgeOnGround { get; private set; } = true;

    public bool canGrabAnySurfaceOnAirActive { get; private set; } = true;

    public bool stopGrabLedge { get; private set; }

    public void setLedgeZoneFoundState(bool state) => ledgeZoneFound = checkForLedgeZonesActive ? state : ledgeZoneFound;

    public void setCanClimbCurrentLedgeZoneState(bool state) => canClimbCurrentLedgeZone = state;

    public void setCanGrabAnySurfaceOnAirActiveState(bool state) => canGrabAnySurfaceOnAirActive = state;

    public void setCanCheckForHangFromLedgeOnGroundState(bool state) => canCheckForHangFromLedgeOnGround = state;

    /// <summary>A surface may bring its own rules; the next one without any ends them.</summary>
    internal void see(SceneObject? surface)
    {
        if (!checkLedgeZoneDetectedByRaycast || surface == currentSurfaceFound)
        {
            return;
        }

        currentSurfaceFound = surface;
        ledgeZoneSystem? zone = surface?.Get<ledgeZoneSystem>();
        stopGrabLedge = zone?.avoidPlayerGrabLedge ?? false;
        if (surface != null)
        {
            canClimbCurrentLedgeZone = zone?.ledgeZoneCanBeClimbed ?? true;
            canCheckForHangFromLedgeOnGround = zone?.canCheckForHangFromLedgeOnGround ?? true;
        }
    }
}
