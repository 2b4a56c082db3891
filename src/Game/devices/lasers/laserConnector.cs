namespace Tarnwick.Game;

/// <summary>The second half of a beam that was sent on.</summary>
[Outline("beams that were sent on")]
public sealed class laserConnector : Component
{
    public void setCurrentLaser(SceneObject? laser) { }

    public void setCubeRefractionLaser(SceneObject? cube) { }

    public void setColor() { }
}
