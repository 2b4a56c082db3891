namespace Tarnwick.Game;

/// <summary>Sends a beam on in its own colour.</summary>
public sealed class refractionCube : Component
{
    /// <summary>Where the new beam comes from: a <see cref="laserDevice"/> that is off at first.</summary>
    public SceneObject? refractionLaser;
    public Colour refractionCubeColor = Colour.White;

    public bool refractingLaser { get; private set; }

    public bool isRefracting() => refractingLaser;

    public void setRefractingLaserState(bool state) => refractingLaser = state;

    protected override void OnStart() => Get<Renderer>()?.Material.Colour = refractionCubeColor;

    /// <summary>Switches the new beam on, and gives it.</summary>
    internal SceneObject? sendOn()
    {
        if (refractionLaser.OrNull() is not { } second)
        {
            return null;
        }

        second.SetActive();
        second.Get<Renderer>()?.Material.BeamColour = refractionCubeColor;
        return second;
    }
}
