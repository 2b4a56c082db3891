using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Tells and sets which part of something long is seen; 0..1, where 1 is the top of a list.</summary>
public sealed class ScrollBar : Control
{
    private const float KeyStep = 0.1f;

    private float grip = float.NaN;
    private float valueBeforePress;

    /// <summary>Setting it raises no event; a scroll view that it belongs to follows all the same.</summary>
    public float Value { get; set => field = Maths.Clamp01(value); }

    /// <summary>Length of the handle as a part of the bar.</summary>
    public float HandleSize { get; set => field = Maths.Clamp01(value); } = 0.2f;

    public bool IsHorizontal { get; set; }

    /// <summary>Places that the handle snaps to; 2 makes a switch, 0 is free.</summary>
    public int Steps { get; set; }

    /// <summary>A person moved the handle.</summary>
    public SceneEvent<float> Changed { get; set; } = new();

    internal override Vector2 LeastSize => IsHorizontal ? new Vector2(100f, 14f) : new Vector2(14f, 100f);

    internal override bool TakesDrags => true;

    internal override void BeginPress() => valueBeforePress = Value;

    /// <summary>The handle keeps its place under the pointer; a press beside it brings its middle there.</summary>
    internal override void Drag(Vector2 point)
    {
        Rectangle area = Element.Area;
        float at = IsHorizontal ? (point.X - area.X) / area.Width : (point.Y - area.Y) / area.Height;
        float start = Value * (1f - HandleSize);
        if (float.IsNaN(grip))
        {
            grip = at >= start && at <= start + HandleSize ? at - start : HandleSize * 0.5f;
        }

        Set((at - grip) / MathF.Max(1f - HandleSize, 0.0001f));
    }

    internal override void EndDrag() => grip = float.NaN;

    /// <summary>Whoever presses a switch anywhere means the other side.</summary>
    internal override void Activate()
    {
        if (Steps == 2 && Value == valueBeforePress)
        {
            Set(1f - Value);
        }
    }

    internal override bool Steer(Vector2 direction)
    {
        float along = IsHorizontal ? direction.X : direction.Y;
        float before = Value;
        Set(Value + (along * (Steps > 1 ? 1f / (Steps - 1) : KeyStep)));

        // A switch has two sides, and nobody who pushes once too often means what stands beside it.
        return Value != before || (Steps == 2 && along != 0f);
    }

    private protected override void PaintSelf(PaintList list, Rectangle area)
    {
        if (Steps == 2 && IsHorizontal)
        {
            PaintSwitch(list, area, Value > 0.5f);
            return;
        }

        float corner = MathF.Min(area.Width, area.Height) * 0.5f;
        list.Box(area, Theme.Surface, corner);
        float start = Value * (1f - HandleSize);
        Rectangle handle = IsHorizontal
            ? area with { X = area.X + (area.Width * start), Width = area.Width * HandleSize }
            : area with { Y = area.Y + (area.Height * start), Height = area.Height * HandleSize };
        list.Box(handle.Inset(new Vector2(2f)), Lit(Theme.FaintInk), corner - 2f);
    }

    private void Set(float wanted)
    {
        float before = Value;
        Value = Steps > 1 ? MathF.Round(Maths.Clamp01(wanted) * (Steps - 1)) / (Steps - 1) : wanted;
        if (Value != before)
        {
            Changed.Raise(Value);
        }
    }
}
