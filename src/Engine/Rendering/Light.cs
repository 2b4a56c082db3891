namespace Tarnwick.Engine;

/// <summary>Lights the scene while its object is active.</summary>
public sealed class Light : Component
{
    public LightKind Type { get; set; } = LightKind.Point;

    /// <summary>A warm white to begin with, since the sky adds blue.</summary>
    public Colour Colour { get; set; } = new(1f, 0.95f, 0.85f);

    public float Intensity { get; set; } = 1f;

    /// <summary>How far a point or spot light reaches, in metres.</summary>
    public float Range { get; set; } = 10f;

    /// <summary>How wide a spot light opens, from edge to edge in degrees; the edge is soft.</summary>
    public float Angle { get; set; } = 45f;

    public bool CastsShadow { get; set; } = true;

    protected internal override void OnEnable() => Scene.Rendering.Add(this);

    protected internal override void OnDisable() => Scene.Rendering.Remove(this);
}
