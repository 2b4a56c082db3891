namespace Tarnwick.Game;

/// <summary>A beam of a puzzle that this one takes over, and sends on to a receiver or a cube.</summary>
public sealed class weaponLaserSource : ComponentPart<weaponLaser>
{
    private beamRelay? made;

    internal List<Vector3> bends => relay.bends;

    private beamRelay relay => made ??= new(Owner);

    /// <param name="type">How this beam goes on.</param>
    /// <param name="laser">Where it comes from.</param>
    /// <param name="pos">Where that one struck.</param>
    public void setLaserInfo(laserDevice.laserType type, SceneObject? laser, Vector3 pos)
    {
        relay.take(laser, pos);
        Owner.path.lasertype = type;
    }

    public void removeLaserInfo() => relay.forget();

    /// <summary>That of the other beam.</summary>
    public void setColor() => relay.copyColour();

    public void connectLasers(SceneObject hitObject) => relay.connect(hitObject);
}
