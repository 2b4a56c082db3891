using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Something to click. Its label is a <see cref="Text"/> on the same object or below.</summary>
public sealed class Button : Control
{
    /// <summary>The one that most people want, in the strong colour. While keys lead to another one, that alone stands out.</summary>
    public bool IsPrimary { get; set; }

    /// <summary>Closes its page: keys and gamepads begin at what the page is for instead.</summary>
    public bool LeadsOut { get; set; }

    /// <summary>Makes no click, since what it presses is heard: a key of a terminal.</summary>
    public bool IsSilent { get; set; }

    /// <summary>0..1, of the ground that its label stands on.</summary>
    public float FaceOpacity { get; set; } = 1f;

    public SceneEvent Clicked { get; set; } = new();

    internal override Vector2 Padding => Theme.ControlPadding;

    internal override Rectangle TextArea(Rectangle area) => area.Inset(new Vector2(MathF.Min(Padding.X, area.Width * 0.1f), 0f));

    /// <summary>Clicks it as a person would, if it can be used.</summary>
    public void Click()
    {
        if (IsUsable)
        {
            Clicked.Raise();
        }
    }

    internal override void Activate() => Click();

    private protected override void PaintSelf(PaintList list, Rectangle area)
    {
        Colour face = Lit(IsPrimary && !Scene.Interface.IsOutshone(this) ? Theme.Accent : Theme.Surface);
        list.Box(area, face.WithAlpha(face.A * FaceOpacity), Theme.Corner);
    }
}
