/*
 * Eases the images of base and stick towards their pressed or regular colours; OnFrame calls it
 * before it follows the fingers, so a new grab shows one frame later.
 */
namespace Tarnwick.Game;

/// <summary>The stick lights up while it is held.</summary>
public sealed partial class touchJoystick
{
    public float changeColorSpeed;
    public Colour regularBaseColor;
    public Colour regularStickColor;
    public Colour pressedBaseColor;
    public Colour pressedStickColor;

    private Image? baseRenderer;
    private Image? stickRenderer;

    public void setJoystickColors()
    {
        // Looked up again only when the image kept so far is gone.
        baseRenderer = baseRenderer.OrNull() ?? stickBase.OrNull()?.Get<Image>();
        stickRenderer = stickRenderer.OrNull() ?? stick.OrNull()?.Get<Image>();
        blend(baseRenderer, touching ? pressedBaseColor : regularBaseColor);
        blend(stickRenderer, touching ? pressedStickColor : regularStickColor);
    }

    /// <summary>
    /// Covers a share of the remaining gap, so it slows towards the end: at speed 10 and 0.02
    /// seconds, a fifth per frame.
    /// </summary>
    private void blend(Image? part, Colour target) =>
        part?.Colour = Maths.Lerp(part.Colour, target, Time.Delta * changeColorSpeed);
}
