namespace Tarnwick.Game;

/// <summary>Sends a beam on in its own colour.</summary>
[Outline("cubes that send beams on")]
public sealed class refractionCube : Component
{
    /// <summary>Where the new beam comes from.</summary>
    public SceneObject? refractionLaser;

    public bool isRefracting() => false;

    public void setRefractingLaserState(bool state) { }
}
