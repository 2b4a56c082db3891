namespace Tarnwick.Game;

/// <summary>One platform that does what another does, in a direction of its own. The second has no way of its own.</summary>
public sealed class platformMirror : ComponentPart<waypointPlatform>
{
    public bool mirrorPlatformMovement;
    public Vector3 mirrorMovementDirection = Vector3.One;

    /// <summary>Each names the other.</summary>
    public waypointPlatform? platformToMirror;

    /// <summary>Of the first run. A later one that began anew would lead the other platform farther away each time.</summary>
    private GroundPlace? start;
    private bool mirroringPlatformActive;

    internal bool isDriven => mirroringPlatformActive && platformToMirror.IsAlive();

    internal Vector3 place =>
        remember() + (mirrorMovementDirection * Vector3.Distance(platformToMirror!.mirror.remember(), platformToMirror.currentPlace));

    public void setMirroringPlatformActiveState(bool state)
    {
        mirroringPlatformActive = state;
        remember();
    }

    /// <summary>Metres a second: one that had to wait for somebody catches up and doesn't leap.</summary>
    internal float pace => platformToMirror!.movementSpeed * mirrorMovementDirection.Length() * 1.5f;

    internal void write(savedValues kept)
    {
        if (start is { } place)
        {
            kept.put("mirrored from", place.Position);
            kept.put("mirrored", mirroringPlatformActive);
        }
    }

    internal void read(savedValues kept)
    {
        if (kept.has("mirrored"))
        {
            start = Owner.mark(kept.vector("mirrored from"), Quaternion.Identity);
            mirroringPlatformActive = kept.isTrue("mirrored");
        }
    }

    internal void follow(bool state)
    {
        if (mirrorPlatformMovement && platformToMirror.IsAlive())
        {
            platformToMirror.setMirroringPlatformActiveState(state);
            remember();
        }
    }

    private Vector3 remember() => (start ??= Owner.mark(Owner.currentPlace, Quaternion.Identity)).Position;
}
