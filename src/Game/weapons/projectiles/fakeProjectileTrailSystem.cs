namespace Tarnwick.Game;

/// <summary>
/// Draws the way of a shot that hit at once: it leaves its projectile, travels to the target, and its trail shrinks until it is gone.
/// </summary>
public sealed class fakeProjectileTrailSystem : Component
{
    private Vector3 originalPosition;
    private Vector3 targetPosition;
    private float timerSpeed;
    private double lastTimeInstantiated;
    private bool trailActive;
    private bool movementActive = true;

    public TrailRenderer? mainTrail;

    /// <summary>Seconds of trail that are lost each second once it has arrived.</summary>
    public float reduceTrailTimeSpeed = 4f;

    /// <summary>Seconds until it is gone in any case, if it shall be destroyed after a time.</summary>
    public float maxSpawnTime = 5f;
    public bool destroyTrailAfterTime;

    /// <summary>Seconds from the muzzle to the target.</summary>
    public float speedMultiplier;

    public void instantiateFakeProjectileTrail(Vector3 newTargetPosition)
    {
        originalPosition = Transform.Position;
        targetPosition = newTargetPosition;
        lastTimeInstantiated = Time.Now;
        trailActive = true;
        Transform.SetParent(null, keepPose: true);
        Transform.LookAt(newTargetPosition);
    }

    public void setSpeedMultiplier(float newValue) => speedMultiplier = newValue;

    public void stopTrailMovement() => movementActive = false;

    public void setDestroyTrailAfterTimeState(bool state) => destroyTrailAfterTime = state;

    protected override void OnFrame()
    {
        if (!trailActive)
        {
            return;
        }

        if (movementActive)
        {
            travel();
        }
        else if (!mainTrail.IsAlive() || (mainTrail.Lifetime -= Time.Delta * reduceTrailTimeSpeed) <= 0f)
        {
            Object.Destroy();
        }

        if (destroyTrailAfterTime && Time.Now > lastTimeInstantiated + maxSpawnTime)
        {
            Object.Destroy();
        }
    }

    private void travel()
    {
        timerSpeed = speedMultiplier > 0f ? timerSpeed + (Time.Delta / speedMultiplier) : 1f;
        Transform.Position = Maths.Lerp(originalPosition, targetPosition, timerSpeed);
        movementActive = timerSpeed < 1f;
    }
}
