namespace Tarnwick.Game;

/// <summary>Holding on to any wall in the air.</summary>
public sealed class wallGrab : ComponentPart<climbLedgeSystem>
{
    public bool canGrabAnySurfaceOnAir;
    public bool useGrabSurfaceAmountLimit;
    public int grabSurfaceAmountLimit;

    private int currentGrabSurfaceAmount;

    /// <summary>Also on the ground: a thumb needs to know its place before the leap.</summary>
    internal bool isOffered =>
        canGrabAnySurfaceOnAir && Owner.rules.canGrabAnySurfaceOnAirActive && !Owner.avoidPlayerGrabLedge
        && Owner.character.isFree(claims.climbing);

    /// <summary>Holds on to the wall ahead, or lets go of it.</summary>
    public void inputGrabSurface()
    {
        if (Owner.grip.grabbingSurface)
        {
            if (Owner.hearsPlayer)
            {
                Owner.grip.resumePlayer();
            }

            return;
        }

        bool isInAir = !Owner.grip.climbingLedge && !Owner.character.playerOnGround;
        if (!isOffered || !isInAir || Owner.usingDevicesManager?.hasDeviceToUse() == true)
        {
            return;
        }

        // Reaching into the air counts too.
        currentGrabSurfaceAmount++;
        if ((!useGrabSurfaceAmountLimit || currentGrabSurfaceAmount <= grabSurfaceAmountLimit)
            && Owner.probe.findWall() && !Owner.rules.stopGrabLedge)
        {
            Owner.grip.holdWall();
        }
    }

    internal void countAnew() => currentGrabSurfaceAmount = 0;
}
