namespace Tarnwick.Engine;

/// <summary>The ground that menus and dialogues stand on, in the style of the theme.</summary>
public sealed class Panel : Graphic
{
    internal override void Paint(PaintList list, Rectangle area)
    {
        list.Box(area, Theme.Panel.Times(Colour), Theme.PanelCorner);
        list.Outline(area, Theme.PanelEdge.Times(Colour), Theme.PanelCorner, 1f);
    }
}
