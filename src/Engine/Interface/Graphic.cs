namespace Tarnwick.Engine;

/// <summary>Something an element shows.</summary>
public abstract class Graphic : Component
{
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Pointers and the interface's ray cast meet it.</summary>
    public bool IsHitTarget { get; set; } = true;

    /// <summary>The rectangle it fills; added when the object has none.</summary>
    public Element Element => Object.GetOrAdd<Element>();
}
