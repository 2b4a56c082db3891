namespace Tarnwick.Game;

/// <summary>An on-screen button that can be read like a key.</summary>
[Outline("not built yet")]
public sealed class touchButtonListener : Component
{
    public bool changeColorOnPress;
    public Colour releaseColor;
    public Colour pressColor;
    public float colorChangeSpeed;

    /// <summary>After a press the icon returns to the colour it had at the start.</summary>
    public bool useCurrentColorForRelease;

    public bool pressedDown { get; private set; }

    public bool pressedUp { get; private set; }

    public bool pressed { get; private set; }

    public void changeColor(bool state) { }
}
