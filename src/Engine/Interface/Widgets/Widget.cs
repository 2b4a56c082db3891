namespace Tarnwick.Engine;

/// <summary>Something that an element shows or does.</summary>
public abstract class Widget : Component
{
    /// <summary>The rectangle it fills; added when the object has none.</summary>
    public Element Element => Object.GetOrAdd<Element>();

    private protected Theme Theme => Scene.Interface.Theme;

    protected internal override void OnEnable() => Element.Place();

    internal virtual void Paint(PaintList list, Rectangle area) { }
}
