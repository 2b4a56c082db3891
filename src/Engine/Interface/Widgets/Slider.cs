using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A value between two ends, set with a knob.</summary>
public sealed class Slider : Control
{
    private const float Knob = 26f;
    private const float Groove = 8f;

    /// <summary>One press of a key goes this part of the way.</summary>
    private const float KeyStep = 0.05f;

    private float value;

    public float Min { get; set; }

    public float Max { get; set; } = 1f;

    /// <summary>Only whole numbers.</summary>
    public bool IsWhole { get; set; }

    /// <summary>A bar that only shows its value, such as a character's health.</summary>
    public bool IsDisplay { get; set; }

    /// <summary>Of the part up to the value; the theme chooses until it is set.</summary>
    public Colour? FillColour { get; set; }

    /// <summary>Reads within the two ends. Setting it raises no event.</summary>
    public float Value
    {
        get => Math.Clamp(IsWhole ? MathF.Round(value) : value, Min, MathF.Max(Min, Max));
        set => this.value = value;
    }

    /// <summary>A person moved the knob.</summary>
    public SceneEvent<float> Changed { get; set; } = new();

    /// <summary>A person let the knob go.</summary>
    public SceneEvent<float> Released { get; set; } = new();

    internal override Vector2 LeastSize => IsDisplay ? new Vector2(160f, 14f) : new Vector2(240f, 34f);

    internal override bool IsUsable => base.IsUsable && !IsDisplay;

    internal override bool TakesDrags => true;

    private float Part => Maths.InverseLerp(Min, Max, Value);

    protected internal override (string Field, string Text)? FindMistake() =>
        Min > Max ? ("min", $"is {Min}, above `max`, which is {Max}") : null;

    internal override void Drag(Vector2 point)
    {
        Rectangle area = Element.Area;
        Set(Maths.Lerp(Min, Max, (point.X - area.X - (Knob * 0.5f)) / (area.Width - Knob)));
    }

    internal override void EndDrag() => Released.Raise(Value);

    internal override bool Steer(Vector2 direction)
    {
        if (direction.X != 0f)
        {
            float step = (Max - Min) * KeyStep;
            Set(Value + (direction.X * (IsWhole ? MathF.Max(1f, MathF.Round(step)) : step)));
            Released.Raise(Value);
        }

        return direction.X != 0f;
    }

    private protected override void PaintSelf(PaintList list, Rectangle area)
    {
        if (IsDisplay)
        {
            PaintBar(list, area);
            return;
        }

        float middle = area.Centre.Y, knob = area.X + ((area.Width - Knob) * Part);
        Rectangle groove = new(area.X + (Knob * 0.25f), middle - (Groove * 0.5f), area.Width - (Knob * 0.5f), Groove);
        list.Box(groove, Theme.Surface, Groove * 0.5f);
        list.Box(groove with { Width = knob + (Knob * 0.5f) - groove.X }, FillColour ?? Theme.Accent, Groove * 0.5f);
        list.Box(new Rectangle(knob, middle - (Knob * 0.5f), Knob, Knob), Lit(Theme.Ink), Knob * 0.5f);
    }

    /// <summary>The fill keeps the round ends of the whole bar, and can be seen, however little is left.</summary>
    private void PaintBar(PaintList list, Rectangle area)
    {
        float corner = area.Height * 0.5f;
        Rectangle clip = list.Clip;
        list.Box(area, Theme.Groove, corner);
        list.ClipTo(area with { Width = Part > 0f ? MathF.Max(area.Width * Part, area.Height) : 0f });
        list.Box(area.Inset(new Vector2(2f)), FillColour ?? Theme.Accent, corner - 2f);
        list.Clip = clip;
    }

    private void Set(float wanted)
    {
        float before = Value;
        Value = Math.Clamp(wanted, Min, MathF.Max(Min, Max));
        if (Value != before)
        {
            Changed.Raise(Value);
        }
    }
}
