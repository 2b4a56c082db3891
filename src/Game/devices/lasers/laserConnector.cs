namespace Tarnwick.Game;

/// <summary>The second half of a beam that was sent on: from where it struck the player to the receiver or cube.</summary>
public sealed class laserConnector : laser
{
    private readonly beamSight sight = new();
    private SceneObject? currentLaser;
    private SceneObject? cubeRefractionLaser;
    private SceneObject? laser2;
    private laserReceiver? receiver;

    public LayerMask layer;

    public void setCurrentLaser(SceneObject? laser)
    {
        currentLaser = laser;
        sight.excuse(laser.OrNull()?.Get<laserDevice>()?.currentPlayer);
    }

    public void setCubeRefractionLaser(SceneObject? cube) => cubeRefractionLaser = cube;

    /// <summary>That of the first half.</summary>
    public void setColor()
    {
        if (currentLaser.OrNull()?.Get<Renderer>() is { } first && Get<Renderer>() is { } own)
        {
            own.Material.BeamColour = first.Material.BeamColour;
        }
    }

    /// <summary>Something came between: both halves and all that came after them are over.</summary>
    public void disableRefractionState()
    {
        laser2.OrNull()?.SetActive(false);
        cubeRefractionLaser.OrNull()?.Get<refractionCube>()?.setRefractingLaserState(false);
        laserDevice? first = currentLaser.OrNull()?.Get<laserDevice>();
        laserReceiver? told = receiver.OrNull();
        (laser2, cubeRefractionLaser, currentLaser, receiver) = (null, null, null, null);
        first?.setAssignLaserState(false);
        Object.SetActive(false);
        told?.laserDisconnected();
    }

    protected override void OnEnable() => StartRoutine(laserAnimation());

    protected override void OnFrame()
    {
        bool isHit = sight.find(Transform, float.PositiveInfinity, layer, out RayHit hit);
        laserDistance = isHit ? hit.Distance : Endless;
        draw(Transform.Position, Transform.Position + (Transform.Forward * laserDistance));
        animateLaser();
        if (!isHit)
        {
            return;
        }

        refractionCube? cube = hit.Object.Get<refractionCube>();
        laserReceiver? met = hit.Object.Get<laserReceiver>();
        receiver = receiver.OrNull() ?? met;
        if (cube == null && met == null)
        {
            disableRefractionState();
        }
        else if (cube != null && cube.Object == cubeRefractionLaser && !laser2.IsAlive())
        {
            laser2 = cube.sendOn();
        }
    }
}
