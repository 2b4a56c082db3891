/*
 * Steers homing and seeking projectiles towards the target in their shot record. setEnemy writes
 * that target, at once or after a wait; begin resets the turning state for a flight, and each
 * steer turns the projectile a little and sets its velocity along its heading. Without a living
 * target it keeps its heading, and one captured by armour also picks the nearest target for the
 * next call.
 */
namespace Tarnwick.Game;

/// <summary>Flies after a target.</summary>
public sealed class projectileHoming : ComponentPart<projectileSystem>
{
    /// <summary>Seconds with the target at a right angle to its back, as when it circles around it, after which it turns faster.</summary>
    private const float LongestOrbit = 0.5f;

    private Vector3 currentTargetDirection;
    private float orbitingTargetTime;
    private float turnRate;

    public float rotationSpeed = 10f;

    /// <summary>Metres above the target's place.</summary>
    public float targetPositionOffset = 0.1f;

    /// <summary>What a homing shot flies after, once it has waited as long as its record says.</summary>
    public void setEnemy(SceneObject? enemy)
    {
        if (Owner.currentProjectileInfo.waitTimeToSearchTarget > 0f)
        {
            StartRoutine(findLater(enemy));
        }
        else
        {
            follow(enemy);
        }
    }

    internal void follow(SceneObject? target) => Owner.currentProjectileInfo.target = target;

    internal void begin()
    {
        currentTargetDirection = Vector3.Zero;
        orbitingTargetTime = 0f;
        // A working copy, so that doublings in one flight don't carry over; a change to
        // rotationSpeed counts from the next begin.
        turnRate = rotationSpeed;
    }

    internal void steer()
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!(shot.isHommingProjectile || shot.isSeeker) || Owner.body.isHeld)
        {
            return;
        }

        if (shot.target.IsAlive())
        {
            turnTo(shot.target.Transform);
        }
        else if (Owner.armour.projectileCaptured)
        {
            follow(Owner.armour.findNearestTarget());
        }

        Owner.body.fly(Transform.Forward * shot.projectileSpeed);
    }

    private void turnTo(Transform target)
    {
        // Uses the direction from the previous call. The first call has none, which gives 0 and
        // adds no orbit time.
        float angle = currentTargetDirection == Vector3.Zero ? 0f : Maths.Angle(Transform.Up, currentTargetDirection);
        if (angle is > 80f and < 100f)
        {
            // Adds up even with breaks in between. Past half a second the rate doubles, 10 to 20
            // to 40, and the count restarts.
            orbitingTargetTime += Time.Delta;
            if (orbitingTargetTime > LongestOrbit)
            {
                orbitingTargetTime = 0f;
                turnRate *= 2f;
            }
        }

        float distance = Vector3.Distance(target.Position, Transform.Position);
        // Nearness adds to the rate: 10 becomes 10.5 at 2 metres and 20 at 0.1. The floor of 0.01
        // metres limits the addition to 100.
        float speed = (1f / MathF.Max(distance, 0.01f)) + turnRate;
        currentTargetDirection = target.Position + (target.Up * targetPositionOffset) - Transform.Position;
        if (currentTargetDirection != Vector3.Zero)
        {
            Transform.Rotation = Quaternion.Slerp(
                Transform.Rotation, Rotation.Look(currentTargetDirection), Maths.Clamp01(Time.Delta * speed));
        }
    }

    private IEnumerator<Wait> findLater(SceneObject? enemy)
    {
        yield return Wait.Seconds(Owner.currentProjectileInfo.waitTimeToSearchTarget);
        follow(enemy);
    }
}
