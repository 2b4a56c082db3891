namespace Tarnwick.Game;

/// <summary>Whoever was knocked down before a turret gets up again: until then it keeps its eye on him.</summary>
public sealed class turretPatience : ComponentPart<manageAITarget>
{
    /// <summary>Seconds after he is up in which it must have found him.</summary>
    private const float Longest = 2f;

    private SceneObject? fallen;
    private double lastDown;

    /// <summary>It doesn't look round meanwhile.</summary>
    public bool waitsForFallen => fallen.IsAlive();

    internal void begin(SceneObject? lost)
    {
        fallen = isDown(lost) ? lost : null;
        lastDown = Time.Now;
    }

    internal void watch()
    {
        if (!fallen.IsAlive())
        {
            return;
        }

        lastDown = isDown(fallen) ? Time.Now : lastDown;
        if (Time.Now > lastDown + Longest || aiTarget.isDead(fallen))
        {
            fallen = null;
            return;
        }

        Owner.sight.lootAtTarget(applyDamage.getPlaceToShoot(fallen) ?? fallen.Transform);
    }

    private static bool isDown(SceneObject? who) =>
        who.OrNull()?.Get<ragdollActivator>() is { playerState: ragdollActivator.healthState.fallen };
}
