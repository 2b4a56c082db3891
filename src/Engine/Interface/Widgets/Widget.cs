namespace Tarnwick.Engine;

/// <summary>Something that an element shows or does.</summary>
public abstract class Widget : Component
{
    /// <summary>The rectangle it fills; every object with a widget has one.</summary>
    public Element Element => Object.Element ?? Object.Add<Element>();

    private protected Theme Theme => Scene.Interface.Theme;

    protected internal override void OnEnable() => Element.Place();

    internal override void OnAttaching() => Object.GetOrAdd<Element>();

    internal virtual void Paint(PaintList list, Rectangle area) { }
}
