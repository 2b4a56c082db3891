namespace Tarnwick.Game;

/// <summary>Gives a button one colour at rest and one while pressed.</summary>
public sealed class touchButtonColorChangeSystem : Component
{
    public Image? mainImage;
    public Colour regularColor;
    public Colour pressedColor;

    public void setRegularColor() => mainImage.OrNull()?.Colour = regularColor;

    public void setPressedColor() => mainImage.OrNull()?.Colour = pressedColor;
}
