namespace Tarnwick.Game;

/// <summary>What the level allows at this place: the rules of a zone around the character, and of the surface that it feels.</summary>
public sealed class ledgeZoneRules : ComponentPart<climbLedgeSystem>
{
    public bool checkForLedgeZonesActive = true;

    /// <summary>A surface may bring rules of its own, beside those of the zone.</summary>
    public bool checkLedgeZoneDetectedByRaycast;

    private SceneObject? currentSurfaceFound;
    private ledgeZoneSystem? surfaceRules;
    private bool canClimbInZone = true;
    private bool canHangInZone = true;

    public bool ledgeZoneFound { get; private set; }

    public bool canClimbCurrentLedgeZone => canClimbInZone && surfaceRules is not { ledgeZoneCanBeClimbed: false };

    public bool canCheckForHangFromLedgeOnGround => canHangInZone && surfaceRules is not { canCheckForHangFromLedgeOnGround: false };

    public bool canGrabAnySurfaceOnAirActive { get; private set; } = true;

    public bool stopGrabLedge => surfaceRules is { avoidPlayerGrabLedge: true };

    public void setLedgeZoneFoundState(bool state) => ledgeZoneFound = checkForLedgeZonesActive ? state : ledgeZoneFound;

    public void setCanClimbCurrentLedgeZoneState(bool state) => canClimbInZone = state;

    public void setCanGrabAnySurfaceOnAirActiveState(bool state) => canGrabAnySurfaceOnAirActive = state;

    public void setCanCheckForHangFromLedgeOnGroundState(bool state) => canHangInZone = state;

    /// <summary>The next surface without rules ends those of the last one.</summary>
    internal void see(SceneObject? surface)
    {
        if (checkLedgeZoneDetectedByRaycast && surface != currentSurfaceFound)
        {
            currentSurfaceFound = surface;
            surfaceRules = surface?.Get<ledgeZoneSystem>();
        }
    }
}
