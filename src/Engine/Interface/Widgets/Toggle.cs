using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>On or off. Its label is a <see cref="Text"/> on the same object or below.</summary>
public sealed class Toggle : Control
{
    private const float BoxSize = 30f;
    private const float Gap = 12f;

    /// <summary>Setting it raises no event.</summary>
    public bool IsOn { get; set; }

    /// <summary>A person switched it.</summary>
    public SceneEvent<bool> Changed { get; set; } = new();

    internal override Vector2 LeastSize => new(BoxSize);

    internal override Vector2 Padding => new((BoxSize + Gap) * 0.5f, 4f);

    internal override Alignment TextAlignment => Alignment.Left;

    internal override Rectangle TextArea(Rectangle area) =>
        area with { X = area.X + BoxSize + Gap, Width = area.Width - BoxSize - Gap };

    internal override void Activate()
    {
        IsOn = !IsOn;
        Changed.Raise(IsOn);
    }

    private protected override void PaintSelf(PaintList list, Rectangle area)
    {
        Rectangle box = new(area.X, area.Centre.Y - (BoxSize * 0.5f), BoxSize, BoxSize);
        list.Box(box, Lit(IsOn ? Theme.Accent : Theme.Surface), Theme.Corner * 0.7f);
        if (IsOn)
        {
            list.Box(box.Inset(new Vector2(9f)), Theme.Ink, Theme.Corner * 0.3f);
        }
        else
        {
            list.Box(box.Inset(new Vector2(2.5f)), Theme.Groove, Theme.Corner * 0.5f);
        }
    }
}
