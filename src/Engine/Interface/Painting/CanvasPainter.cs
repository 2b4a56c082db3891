/*
 * Fills a PaintList for one canvas by walking its transforms depth first, parents before children.
 * Paint resets the list, then PaintBelow and PaintElement call each other down the tree. The
 * list's Clip and Opacity carry what is inherited from above, so PaintElement saves both and puts
 * them back for the next sibling.
 */
namespace Tarnwick.Engine;

/// <summary>Walks a canvas from back to front and lists what it shows.</summary>
internal static class CanvasPainter
{
    private const float PaleOpacity = 0.4f;

    /// <summary>In the world nothing ends at the edge of its canvas: a driver may move a panel beyond it.</summary>
    private static readonly Rectangle Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    public static void Paint(Canvas canvas, PaintList list)
    {
        list.Clear();
        list.Clip = canvas.Mode == CanvasMode.World ? Everywhere : canvas.PixelArea;
        // The walk begins with the canvas's children, so the opacity of its own element has to be
        // taken in here.
        list.Opacity = Maths.Clamp01(canvas.Object.Element?.Opacity ?? 1f);
        PaintBelow(canvas.Transform, canvas, list);
    }

    private static void PaintBelow(Transform transform, Canvas canvas, PaintList list)
    {
        List<Transform> children = transform.Children;
        var rows = transform.Object.Arranger as LayoutList;
        for (int i = 0; i < children.Count; i++)
        {
            SceneObject child = children[i].Object;
            if (!child.IsActive || !LayoutList.Shows(rows, children[i]) || child.Canvas != null)
            {
                continue;
            }

            if (child.Element is { } element)
            {
                PaintElement(element, canvas, list);
            }
            else
            {
                PaintBelow(children[i], canvas, list);
            }
        }
    }

    private static void PaintElement(Element element, Canvas canvas, PaintList list)
    {
        Control? control = element.Object.Control;
        Rectangle clip = list.Clip;
        float opacity = list.Opacity;
        // Opacities multiply on the way down: 0.5 inherited, 0.5 of its own and a control that
        // isn't interactable give 0.5 * 0.5 * 0.4 = 0.1. At 0 the whole branch is skipped.
        list.Opacity *= Maths.Clamp01(element.Opacity) * (control is { IsInteractable: false } and not SteeredArea ? PaleOpacity : 1f);
        if (list.Opacity > 0f)
        {
            list.Enter(element, canvas);
            PaintWidgets(element, list, texts: false);
            PaintWidgets(element, list, texts: true);
            if (element.ClipsChildren)
            {
                // Comes after the element's own widgets, so its area cuts only what is below it.
                list.ClipTo(element.Area);
            }

            PaintBelow(element.Transform, canvas, list);
            list.Clip = clip;
            if (control is { IsRunning: true, DrawsItself: true })
            {
                // Elements below have been entered meanwhile, so the list must return to this one
                // before PaintAbove, which draws with the outer clip again.
                list.Enter(element, canvas);
                control.PaintAbove(list, element.Area);
            }
        }

        list.Opacity = opacity;
    }

    /// <summary>Words stand in front of everything else on the same object.</summary>
    private static void PaintWidgets(Element element, PaintList list, bool texts)
    {
        IReadOnlyList<Component> components = element.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Widget { IsRunning: true } widget && widget is Text == texts)
            {
                widget.Paint(list, element.Area);
            }
        }
    }
}
