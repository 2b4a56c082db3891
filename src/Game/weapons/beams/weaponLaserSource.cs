namespace Tarnwick.Game;

/// <summary>A beam of a puzzle that this one takes over, and sends on to a receiver or a cube.</summary>
public sealed class weaponLaserSource : ComponentPart<weaponLaser>
{
    private SceneObject? currentLaser;
    private Renderer? currentLaserRenderer;
    private Vector3 laserHitPosition;

    /// <param name="type">How this beam goes on.</param>
    /// <param name="laser">Where it comes from.</param>
    /// <param name="pos">Where that one struck.</param>
    public void setLaserInfo(laserDevice.laserType type, SceneObject? laser, Vector3 pos)
    {
        laserHitPosition = pos;
        currentLaser = laser;
        currentLaserRenderer = currentLaserRenderer.OrNull() ?? laser.OrNull()?.Get<Renderer>();
        setColor();
        Owner.lasertype = type;
    }

    public void removeLaserInfo() => currentLaserRenderer = null;

    /// <summary>That of the other beam.</summary>
    public void setColor()
    {
        if (currentLaserRenderer.OrNull()?.Material is { } material && material.Has("_TintColor") && Owner.mainRenderer.IsAlive())
        {
            Owner.mainRenderer.Material.BeamColour = material.BeamColour;
        }
    }

    public void connectLasers(SceneObject hitObject)
    {
        refractionCube? cube = hitObject.Get<refractionCube>();
        if (!(hitObject.Get<laserReceiver>() is { } receiver ? isAccepted(receiver) : cube is { } idle && !idle.isRefracting()))
        {
            return;
        }

        if (!currentLaser.IsAlive() || currentLaser.Get<laserDevice>()?.laserConnector.OrNull() is not { } second)
        {
            return;
        }

        Object.SetActive(false);
        second.SetActive();
        second.Transform.Position = laserHitPosition;
        second.Transform.LookAt(hitObject.Transform.Position);
        if (cube != null && !sendOn(cube, second))
        {
            return;
        }

        currentLaser.Send("assignLaser");
        second.Get<laserConnector>()?.setCurrentLaser(currentLaser);
        second.Get<laserConnector>()?.setColor();
        currentLaser = null;
    }

    private static bool sendOn(refractionCube cube, SceneObject second)
    {
        if (cube.isRefracting())
        {
            second.SetActive(false);
            cube.setRefractingLaserState(false);
            return false;
        }

        second.Get<laserConnector>()?.setCubeRefractionLaser(cube.Object);
        if (cube.refractionLaser.IsAlive())
        {
            cube.refractionLaser.Transform.Rotation = second.Transform.Rotation;
        }

        cube.setRefractingLaserState(true);
        return true;
    }

    private bool isAccepted(laserReceiver receiver)
    {
        Colour own = Owner.mainRenderer.OrNull()?.Material.BeamColour ?? default;
        if (receiver.colorNeeded != own)
        {
            return false;
        }

        receiver.laserConnected(own);
        return true;
    }
}
