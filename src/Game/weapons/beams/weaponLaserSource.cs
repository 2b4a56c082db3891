namespace Tarnwick.Game;

/// <summary>A beam of a puzzle that this one takes over, and sends on to a receiver or a cube.</summary>
public sealed class weaponLaserSource : ComponentPart<weaponLaser>
{
    private beamRelay? made;
    private (laserDevice.laserType Type, Colour Colour)? own;

    internal List<Vector3> bends => relay.bends;

    private beamRelay relay => made ??= new(Owner);

    /// <param name="type">How this beam goes on.</param>
    /// <param name="laser">Where it comes from.</param>
    /// <param name="pos">Where that one struck.</param>
    public void setLaserInfo(laserDevice.laserType type, SceneObject? laser, Vector3 pos)
    {
        own ??= (Owner.path.lasertype, Owner.mainRenderer.OrNull()?.Material.BeamColour ?? default);
        relay.take(laser, pos);
        Owner.path.lasertype = type;
    }

    /// <summary>The beam is the weapon's own again.</summary>
    public void removeLaserInfo()
    {
        relay.forget();
        if (own is { } before)
        {
            own = null;
            Owner.path.lasertype = before.Type;
            Owner.mainRenderer.OrNull()?.Material.BeamColour = before.Colour;
        }
    }

    /// <summary>That of the other beam.</summary>
    public void setColor() => relay.copyColour();

    public void connectLasers(SceneObject hitObject) => relay.connect(hitObject);
}
