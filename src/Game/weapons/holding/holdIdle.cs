/*
 * Tells whether the weapon may drift, from the time since the last move, which watch and other
 * holding code renew.
 */
namespace Tarnwick.Game;

/// <summary>After a while without a move, the weapon drifts as hands do.</summary>
public sealed class holdIdle : ComponentPart<IKWeaponSystem>
{
    public bool useWeaponIdle;
    public float timeToActiveWeaponIdle = 3f;
    public Vector3 idlePositionAmount;
    public Vector3 idleRotationAmount;
    public Vector3 idleSpeed;

    private double lastTimeMoved;

    public bool idleActive { get; private set; }

    public bool playerMoving { get; private set; }

    /// <summary>The wait begins anew.</summary>
    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    internal void watch(bool isStill, bool isShaken, bool usesDevice)
    {
        playerMoving = !isStill;
        if (!isStill || isShaken)
        {
            setLastTimeMoved();
        }

        // With a last move at 10 and a wait of 3 it starts just after 13. A moving weapon or a
        // device in use blocks it but doesn't renew the wait.
        idleActive = useWeaponIdle && isStill && Time.Now > lastTimeMoved + timeToActiveWeaponIdle && !Owner.carry.moving && !usesDevice;
    }
}
