/*
 * Remembers the first element, canvas, control and arranger among this object's components, so
 * that reading the four properties needs no search of its own. Every getter runs FindWidgets
 * first, which goes through the components again only when Changes differs from the count it noted
 * last.
 */
namespace Tarnwick.Engine;

/// <summary>
/// What the interface asks of each object on a screen, several times a frame: remembered until a component comes or goes.
/// </summary>
public sealed partial class SceneObject
{
    private Element? element;
    private Canvas? canvas;
    private Control? control;
    private IArranger? arranger;
    private int changesWhenDressed = -1;

    internal Element? Element
    {
        get
        {
            FindWidgets();
            // A remembered element that is leaving is passed over: Get looks afresh on each such
            // read, and its answer isn't stored.
            return element is { IsLeaving: true } ? Get<Element>() : element;
        }
    }

    internal Canvas? Canvas
    {
        get
        {
            FindWidgets();
            return canvas is { IsLeaving: true } ? Get<Canvas>() : canvas;
        }
    }

    internal Control? Control
    {
        get
        {
            FindWidgets();
            return control is { IsLeaving: true } ? Get<Control>() : control;
        }
    }

    internal IArranger? Arranger
    {
        get
        {
            FindWidgets();
            return arranger is Component { IsLeaving: true } ? Get<IArranger>() : arranger;
        }
    }

    private void FindWidgets()
    {
        if (changesWhenDressed == Changes)
        {
            return;
        }

        changesWhenDressed = Changes;
        (element, canvas, control, arranger) = (null, null, null, null);
        foreach (Component component in components)
        {
            // The first component of a kind wins, and one component can fill several fields, such
            // as a Control that is also an IArranger.
            element ??= component as Element;
            canvas ??= component as Canvas;
            control ??= component as Control;
            arranger ??= component as IArranger;
        }
    }
}
