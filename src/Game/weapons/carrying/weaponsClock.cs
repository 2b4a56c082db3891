namespace Tarnwick.Game;

/// <summary>Remembers when weapons were last used, for all that happens after a while without.</summary>
public sealed class weaponsClock : ComponentPart<playerWeaponsManager>
{
    public double lastTimeFired { get; private set; }

    /// <summary>Drawn, kept, aimed or fired.</summary>
    public double lastTimeWeaponUsed { get; private set; }

    public double lastTimeDrawWeapon { get; private set; } = double.NegativeInfinity;

    /// <summary>Drawn or put away so recently that a press of the fire button was meant for that.</summary>
    internal bool justDrawn => Time.Now < lastTimeDrawWeapon + 0.2f;

    public void setLastTimeFired() => lastTimeFired = Time.Now;

    public void setLastTimeUsed() => lastTimeWeaponUsed = Time.Now;

    public double getLastTimeFired() => lastTimeFired;

    /// <summary>The weapons in the hands wait anew until they drift.</summary>
    public void setLastTimeMoved()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.setLastTimeMoved();
        }
    }

    internal void use()
    {
        setLastTimeFired();
        setLastTimeUsed();
    }

    internal void useForDrawing()
    {
        use();
        lastTimeDrawWeapon = Time.Now;
    }

    internal void beginAnew()
    {
        setLastTimeFired();
        setLastTimeMoved();
    }
}
