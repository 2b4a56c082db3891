using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A widget that people operate: with mouse, fingers, keys or gamepad. It draws itself in the style of the theme.</summary>
public abstract class Control : Widget
{
    /// <summary>Share of the way that a state's look covers in a second.</summary>
    private const float FadeSpeed = 10f;

    private float glow;
    private float focus;

    /// <summary>Off shows it pale and lets nobody use it.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Off leaves the look to images on this object and below.</summary>
    public bool DrawsItself { get; set; } = true;

    /// <summary>A pointer is over it.</summary>
    public bool IsHovered { get; internal set; }

    /// <summary>A pointer or key holds it.</summary>
    public bool IsPressed { get; internal set; }

    /// <summary>Keys and gamepads act on it.</summary>
    [BeginsAnew("a menu that opens chooses anew")] public bool IsFocused => Scene.Interface.IsFocused(this, whileSeen: false);

    internal virtual bool IsUsable => IsInteractable && IsRunning;

    /// <summary>Free space between its edges and the text on it.</summary>
    internal virtual Vector2 Padding => Vector2.Zero;

    internal virtual Vector2 LeastSize => Vector2.Zero;

    internal virtual Alignment TextAlignment => Alignment.Centre;

    /// <summary>Follows the pointer while it is pressed, so that a scroll view around it must not.</summary>
    internal virtual bool TakesDrags => false;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Scene.Interface.Add(this);
    }

    protected internal override void OnDisable()
    {
        IsHovered = IsPressed = false;
        Scene.Interface.Forget(this);
    }

    /// <summary>Where a text on the same object has room.</summary>
    internal virtual Rectangle TextArea(Rectangle area) => area;

    /// <summary>A pointer or key went down on it.</summary>
    internal virtual void BeginPress() { }

    /// <summary>A pointer that went down here is at this point, in the element's own space.</summary>
    internal virtual void Drag(Vector2 point) { }

    /// <summary>Pressed and let go over it, or chosen with a key.</summary>
    internal virtual void Activate() { }

    /// <summary>The pointer that went down here was let go somewhere.</summary>
    internal virtual void EndDrag() { }

    /// <summary>A key or stick points this way while the control has the focus; false lets the focus move on.</summary>
    internal virtual bool Steer(Vector2 direction) => false;

    internal sealed override void Paint(PaintList list, Rectangle area)
    {
        float step = FadeSpeed * Scene.Interface.FrameSeconds;
        bool isChosen = Scene.Interface.IsFocused(this, whileSeen: true);
        glow = Maths.MoveTowards(glow, IsPressed ? -1f : IsHovered || isChosen ? 1f : 0f, step * 2f);
        focus = Maths.MoveTowards(focus, isChosen ? 1f : 0f, step);
        if (DrawsItself)
        {
            PaintSelf(list, area);
        }

        if (focus > 0f)
        {
            float gap = 3f + (3f * (1f - focus));
            Rectangle around = new(area.X - gap, area.Y - gap, area.Width + (gap * 2f), area.Height + (gap * 2f));

            // A list cuts off its rows, but not the frame of the chosen one.
            Rectangle clip = list.Clip;
            list.Clip = clip.Inset(new Vector2(-gap * list.Scale));
            list.Outline(around, Theme.Ink.WithAlpha(focus), Theme.Corner + gap, 2.5f);
            list.Clip = clip;
        }
    }

    /// <summary>What stands in front of the children.</summary>
    internal virtual void PaintAbove(PaintList list, Rectangle area) { }

    private protected virtual void PaintSelf(PaintList list, Rectangle area) { }

    /// <summary>On and off look the same everywhere.</summary>
    private protected void PaintSwitch(PaintList list, Rectangle area, bool isOn)
    {
        float corner = area.Height * 0.5f;
        list.Box(area, Theme.Surface, corner);
        Rectangle handle = area with { X = isOn ? area.Centre.X : area.X, Width = area.Width * 0.5f };
        list.Box(handle.Inset(new Vector2(2f)), Lit(isOn ? Theme.Accent : Theme.FaintInk), corner - 2f);
    }

    /// <summary>Lighter under a pointer, darker while pressed.</summary>
    private protected Colour Lit(Colour colour) => glow >= 0f
        ? Maths.Lerp(colour, Colour.White.WithAlpha(colour.A), glow * 0.14f)
        : Maths.Lerp(colour, Colour.Black.WithAlpha(colour.A), glow * -0.2f);
}
