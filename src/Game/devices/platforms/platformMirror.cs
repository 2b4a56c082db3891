namespace Tarnwick.Game;

/// <summary>One platform that does what another does, in a direction of its own. The second has no way of its own.</summary>
public sealed class platformMirror : ComponentPart<waypointPlatform>
{
    public bool mirrorPlatformMovement;
    public Vector3 mirrorMovementDirection = Vector3.One;

    /// <summary>Each names the other.</summary>
    public waypointPlatform? platformToMirror;

    private Vector3 start;
    private bool mirroringPlatformActive;

    internal bool isDriven => mirroringPlatformActive && platformToMirror.IsAlive();

    internal Vector3 place =>
        start + (mirrorMovementDirection * Vector3.Distance(platformToMirror!.mirror.start, platformToMirror.currentPlace));

    public void setMirroringPlatformActiveState(bool state)
    {
        mirroringPlatformActive = state;
        start = Owner.currentPlace;
    }

    internal void follow(bool state)
    {
        if (mirrorPlatformMovement && platformToMirror.IsAlive())
        {
            platformToMirror.setMirroringPlatformActiveState(state);
            start = Owner.currentPlace;
        }
    }
}
