namespace Tarnwick.Engine;

/// <summary>Something to look at.</summary>
public abstract class Graphic : Widget
{
    [MainValue]
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Pointers and the interface's ray cast meet it.</summary>
    public bool IsHitTarget { get; set; } = true;
}
