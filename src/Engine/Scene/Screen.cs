using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The picture's size in pixels.</summary>
public sealed class Screen
{
    public int Width { get; set; } = 1280;

    public int Height { get; set; } = 720;

    public Vector2 Size => new(Width, Height);

    /// <summary>The size of the whole display.</summary>
    public Vector2 DisplaySize { get; set; } = new(1920f, 1080f);

    /// <summary>The game shall fill the whole display. A window follows this; F11 changes it, too.</summary>
    public bool FillsDisplay { get; set; }
}
