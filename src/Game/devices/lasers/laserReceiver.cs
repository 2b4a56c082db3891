namespace Tarnwick.Game;

/// <summary>Switches something on while a beam of its colour reaches it.</summary>
public sealed class laserReceiver : Component
{
    private const float SpinSpeed = 100f;

    private Transform? children;

    /// <summary>
    /// Exactly the colour of the beam. The first object below this one shows it, and glows and turns while the beam is there.
    /// </summary>
    public Colour colorNeeded;

    /// <summary>Hears <see cref="activeFunctionName"/> with true when the beam comes, and with false when it goes.</summary>
    public SceneObject? objectToConnect;
    public string activeFunctionName = "";

    /// <summary>The same for events of a level.</summary>
    public SceneEvent onConnected = new();
    public SceneEvent onDisconnected = new();

    public bool connected { get; private set; }

    public void laserConnected(Colour col)
    {
        if (col == colorNeeded && !connected)
        {
            tell(true);
            onConnected.Raise();
        }
    }

    public void laserDisconnected()
    {
        if (connected)
        {
            tell(false);
            onDisconnected.Raise();
        }
    }

    protected override void OnStart()
    {
        children = Transform.ChildCount > 0 ? Transform.Child(0) : null;
        if (children.OrNull()?.Object.Get<Renderer>() is { } look)
        {
            look.Material.Colour = colorNeeded;
        }
    }

    protected override void OnFrame()
    {
        if (connected && children.IsAlive())
        {
            children.LocalRotation *= Rotation.Euler(0f, SpinSpeed * Time.Delta, 0f);
        }
    }

    private void tell(bool state)
    {
        connected = state;
        if (state)
        {
            Get<AudioSource>()?.Play();
        }

        children.OrNull()?.Object.Get<Renderer>()?.Material.Glow = state ? colorNeeded : Colour.Black;
        if (objectToConnect.IsAlive() && activeFunctionName.Length > 0)
        {
            objectToConnect.SendForLevel(activeFunctionName, state, Object);
        }
    }
}
