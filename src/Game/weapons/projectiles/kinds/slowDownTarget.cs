namespace Tarnwick.Game;

/// <summary>Slows what it hits for a while. Only things with a <see cref="slowObject"/> can be slowed.</summary>
public sealed class slowDownTarget : projectileKind
{
    public float slowDownDuration = 6f;

    /// <summary>What slowed things turn.</summary>
    public Colour slowObjectsColor = new(0f, 0f, 1f);

    /// <summary>The part of its pace that is left.</summary>
    public float slowValue = 0.2f;

    public void checkObjectDetected(Collider surface)
    {
        if (!meet(surface))
        {
            return;
        }

        if (wholeOf(surface.Object).Get<slowObject>() is { } slowable)
        {
            slowable.getObjectToCallFunction().GetOrAdd<slowObjectsColor>().startSlowObject(slowObjectsColor, slowValue, slowDownDuration);
        }

        lifetime.disableBullet(currentProjectileInfo.impactDisableTimer);
    }
}
