namespace Tarnwick.Engine;

/// <summary>A ribbon that the moving object draws behind itself.</summary>
public sealed class TrailRenderer : Renderer
{
    /// <summary>Seconds until a piece of the trail is gone. Shortening eats the tail; 0 leaves none.</summary>
    public float Lifetime { get; set; } = 1f;

    public float StartWidth { get; set; } = 0.2f;

    public float EndWidth { get; set; }

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = new(1f, 1f, 1f, 0f);

    public override Bounds Bounds => default;

    /// <summary>Forgets the trail so far, as after a teleport.</summary>
    public void Clear() { }
}
