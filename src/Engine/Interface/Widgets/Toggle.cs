using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>On or off. Its label is a <see cref="Text"/> on the same object or below.</summary>
public sealed class Toggle : Control
{
    private const float Gap = 12f;
    private static readonly Vector2 Switch = new(56f, 30f);

    /// <summary>Setting it raises no event.</summary>
    public bool IsOn { get; set; }

    /// <summary>A person switched it.</summary>
    public SceneEvent<bool> Changed { get; set; } = new();

    internal override Vector2 LeastSize => Switch;

    internal override Vector2 Padding => new((Switch.X + Gap) * 0.5f, 4f);

    internal override Alignment TextAlignment => Alignment.Left;

    internal override Rectangle TextArea(Rectangle area) =>
        area with { X = area.X + Switch.X + Gap, Width = area.Width - Switch.X - Gap };

    internal override void Activate()
    {
        IsOn = !IsOn;
        Changed.Raise(IsOn);
    }

    private protected override void PaintSelf(PaintList list, Rectangle area)
    {
        float width = MathF.Min(Switch.X, area.Width), height = MathF.Min(Switch.Y, area.Height);
        PaintSwitch(list, new Rectangle(area.X, area.Centre.Y - (height * 0.5f), width, height), IsOn);
    }
}
