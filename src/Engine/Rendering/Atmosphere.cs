namespace Tarnwick.Engine;

/// <summary>Sky, haze and the light that comes from all sides.</summary>
public sealed class Atmosphere : Component
{
    /// <summary>Straight above.</summary>
    public Colour SkyColour { get; set; } = new(0.15f, 0.49f, 0.87f);

    /// <summary>At the horizon; distance fades into it.</summary>
    public Colour HazeColour { get; set; } = new(0.9f, 0.94f, 0.95f);

    /// <summary>Straight below, and the light that the ground throws back.</summary>
    public Colour GroundColour { get; set; } = new(0.5f, 0.46f, 0.42f);

    /// <summary>Strength of the light from sky and ground.</summary>
    public float AmbientLight { get; set; } = 1f;

    /// <summary>Metres after which about two thirds of a thing's own colour are gone; 0 is clear air.</summary>
    public float HazeDistance { get; set; } = 250f;

    /// <summary>How much of the sky is white, 0..1.</summary>
    public float Clouds { get; set; } = 0.45f;

    /// <summary>How bright the whole picture is.</summary>
    public float Exposure { get; set; } = 1f;

    protected internal override void OnEnable() => Scene.Rendering.Add(this);

    protected internal override void OnDisable() => Scene.Rendering.Remove(this);
}
