namespace Tarnwick.Game;

/// <summary>A beam that stands in the world. Who it strikes can send it on.</summary>
[Outline("beams of puzzles")]
public sealed class laserDevice : Component
{
    /// <summary>Switched on where the beam was sent on.</summary>
    public SceneObject? laserConnector;

    public enum laserType
    {
        simple,

        /// <summary>Bounces off what it meets.</summary>
        refraction,
    }

    public void assignLaser() { }
}
