namespace Tarnwick.Game;

/// <summary>Gives a button one colour at rest and one while pressed.</summary>
[Outline("not built yet")]
public sealed class touchButtonColorChangeSystem : Component
{
    public Image? mainImage;
    public Colour regularColor;
    public Colour pressedColor;

    public void setRegularColor() { }

    public void setPressedColor() { }
}
