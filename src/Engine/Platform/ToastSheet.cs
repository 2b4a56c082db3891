using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Takes its toast away after so many real seconds, or when its view ended with a level and the next one has views.</summary>
internal sealed class ToastSheet : Component
{
    /// <summary>Pixels between it and the button above it.</summary>
    private const float Gap = 8f;

    private readonly List<Camera> views = [];
    private double left;
    private Action? showAnew;

    public void Begin(double seconds, Action anew) => (left, showAnew) = (seconds, anew);

    public void End()
    {
        Enabled = false;
        Object.Destroy();
    }

    protected internal override void OnFrame()
    {
        left -= Scene.Interface.FrameSeconds;
        bool isLost = !Get<Canvas>()!.Camera.IsAlive() && HasViews();
        if (left <= 0.0 || isLost)
        {
            End();
            if (left > 0.0)
            {
                // Without a view it would lie over the whole screen, where only one of two players finds it.
                showAnew?.Invoke();
            }

            return;
        }

        ShowWayOut();
    }

    /// <summary>It comes unasked, perhaps onto the very button that leads out of a menu: then it steps below that.</summary>
    private void ShowWayOut()
    {
        Element box = Transform.ChildList[0].Object.Get<Element>()!;
        foreach (Control control in Scene.Interface.Controls)
        {
            if (control is Button { LeadsOut: true, IsUsable: true, Element.Canvas.Mode: not CanvasMode.World }
                && FindArea(control.Element) is var button && FindArea(box) is var own
                && button.Intersect(own) is { Width: > 0f, Height: > 0f })
            {
                box.Shift -= new Vector2(0f, own.Y + own.Height + Gap - button.Y) / box.Canvas!.Scale;
            }
        }
    }

    /// <summary>On the screen, in pixels.</summary>
    private static Rectangle FindArea(Element element)
    {
        Rectangle area = element.Area;
        Vector3 start = element.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f));
        Vector3 end = element.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f));
        return new Rectangle(start.X, start.Y, end.X - start.X, end.Y - start.Y);
    }

    private bool HasViews()
    {
        views.Clear();
        Scene.Rendering.FindViews(views);
        bool any = views.Count > 0;
        views.Clear();
        return any;
    }
}
