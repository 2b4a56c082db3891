/*
 * Lends its climbing rules to a climber whom Identify lets through, and takes them back when he
 * leaves. The climber keeps the list of zones he is in, and they write to the same settings on
 * him, so the zone whose begin ran last decides. On a wall, ledgeZoneRules reads three of these
 * fields directly, with no entering or leaving.
 */
namespace Tarnwick.Game;

/// <summary>
/// A trigger that says how edges in it are caught, or that nobody catches any. On a wall itself it forbids or allows that wall.
/// </summary>
public sealed class ledgeZoneSystem : Zone<climbLedgeSystem>
{
    /// <summary>Left out, it holds for everybody who climbs.</summary>
    [NameOf<TagName>] public string tagToCheck = "";
    public bool ledgeZoneActive = true;
    public Vector3 checkDownRaycastOffset;
    public float climbLedgeForwardRayDistance;
    public float climbLedgeDownRayDistance;
    public bool ledgeZoneCanBeClimbed = true;
    public bool avoidPlayerGrabLedge;
    public bool canCheckForHangFromLedgeOnGround = true;
    public bool onlyHangFromLedgeIfPlayerIsNotMoving = true;
    public bool canGrabAnySurfaceOnAirActive = true;

    protected override climbLedgeSystem? Identify(Collider other) =>
        base.Identify(other) is { } climber && ledgeZoneActive && (tagToCheck.Length == 0 || climber.Object.Tag == tagToCheck)
            ? climber : null;

    protected override void OnEntered(climbLedgeSystem who)
    {
        who.rules.zones.Add(this);
        begin(who);
    }

    /// <summary>Where several meet, the others hold on.</summary>
    protected override void OnLeft(climbLedgeSystem who)
    {
        // Out of the list first, or the loop below would begin this zone again. If he entered A
        // and then B, leaving either one puts back the defaults and begins the other.
        who.rules.zones.Remove(this);
        end(who);
        who.rules.zones.ForEach(other => other.begin(who));
    }

    private void begin(climbLedgeSystem who)
    {
        // A forbidding zone sets only this flag, so its distances and permissions don't reach
        // whoever enters it. The same test in end keeps it from resetting what another zone has
        // set.
        if (avoidPlayerGrabLedge)
        {
            who.setAvoidPlayerGrabLedgeValue(true);
            return;
        }

        who.setLedgeZoneFoundState(true);
        who.setNewRaycastDistance(climbLedgeForwardRayDistance, climbLedgeDownRayDistance, checkDownRaycastOffset);
        who.setCanClimbCurrentLedgeZoneState(ledgeZoneCanBeClimbed);
        who.setCanCheckForHangFromLedgeOnGroundState(canCheckForHangFromLedgeOnGround);
        who.setOnlyHangFromLedgeIfPlayerIsNotMovingValue(onlyHangFromLedgeIfPlayerIsNotMoving);
        who.setCanGrabAnySurfaceOnAirActiveState(canGrabAnySurfaceOnAirActive);
    }

    private void end(climbLedgeSystem who)
    {
        if (avoidPlayerGrabLedge)
        {
            who.setAvoidPlayerGrabLedgeValue(false);
            return;
        }

        who.setLedgeZoneFoundState(false);
        who.setOriginalRaycastDistance();
        who.setCanClimbCurrentLedgeZoneState(true);
        who.setCanCheckForHangFromLedgeOnGroundState(true);
        who.setOnlyHangFromLedgeIfPlayerIsNotMovingOriginalValue();
        who.setCanGrabAnySurfaceOnAirActiveState(true);
    }
}
