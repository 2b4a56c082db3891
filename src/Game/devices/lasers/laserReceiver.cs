namespace Tarnwick.Game;

/// <summary>Switches something on while a beam of its colour reaches it.</summary>
[Outline("receivers of beams")]
public sealed class laserReceiver : Component
{
    public Colour colorNeeded;

    public void laserConnected(Colour col) { }
}
