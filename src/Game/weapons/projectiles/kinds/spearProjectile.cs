namespace Tarnwick.Game;

/// <summary>A spear that takes whom it kills along, and pins the body to the next wall.</summary>
public sealed class spearProjectile : stabbingProjectile
{
    /// <summary>Seconds with a body on it. Under the open sky there is no wall.</summary>
    private const float LongestFlight = 2f;

    private ragdollActivator? carried;
    private Transform? currentRagdollRootMotion;
    private float previousSpeed;
    private float secondsToCarry = LongestFlight;

    /// <summary>Where it pinned the body, be it to a ship.</summary>
    private GroundPlace pin;

    /// <summary>The walls that a body can be pinned to.</summary>
    public LayerMask layer;

    /// <summary>So near to a wall the body hangs.</summary>
    public float rayDistance = 1f;

    /// <summary>From so far before a wall the spear has its full speed again.</summary>
    public float extraDistanceRaycast = 5f;

    /// <summary>The part of its speed that is left with a body on it.</summary>
    public float carryinRagdollSpeedMultiplier;

    public bool carryingRagdoll { get; private set; }

    public bool surfaceFound { get; private set; }

    protected override bool hasLoad => carryingRagdoll;

    protected override void hurt(SceneObject target, SceneObject whole, Vector3 velocity)
    {
        base.hurt(target, whole, velocity);
        if (currentProjectileInfo.killInOneShot
            && whole.Get<ragdollActivator>() is { currentState: ragdollActivator.ragdollState.ragdolled } ragdoll
            && ragdoll.getRootMotion() is { } root)
        {
            carried = ragdoll;
            takeAlong(root, velocity);
        }
    }

    protected override void OnStep()
    {
        if (!carryingRagdoll)
        {
            base.OnStep();
            return;
        }

        if (!currentRagdollRootMotion.IsAlive() || currentRagdollRootMotion.Parent != Transform)
        {
            // The body is gone, or somebody needs it again.
            launch.destroyProjectile();
            return;
        }

        if (surfaceFound)
        {
            return;
        }

        secondsToCarry -= Time.Delta;
        if (secondsToCarry < 0f)
        {
            letFall();
            return;
        }

        float distance = findWall(
            currentRagdollRootMotion.Position, Transform.Forward, MathF.Max(extraDistanceRaycast, rayDistance), layer, out RayHit wall)
            ? wall.Distance : float.PositiveInfinity;
        surfaceFound = distance < rayDistance;
        float factor = distance < extraDistanceRaycast ? 1f : carryinRagdollSpeedMultiplier;
        Transform.Position += Transform.Forward
            * MathF.Min(previousSpeed * factor * Time.Delta, MathF.Max(distance - (rayDistance * 0.5f), 0f));
        pin = new GroundPlace(surfaceFound ? wall.Body.OrNull()?.Object : null, Transform.Position, Transform.Rotation);
    }

    protected override void OnAfterFrame()
    {
        if (surfaceFound && pin.On != null)
        {
            Transform.SetPose(pin.Position, pin.Rotation);
        }
    }

    private void takeAlong(Transform root, Vector3 velocity)
    {
        pause();
        carryingRagdoll = true;
        previousSpeed = velocity.Length();
        currentRagdollRootMotion = root;
        Transform.SetParent(null, keepPose: true);
        root.Get<Rigidbody>()?.IsKinematic = true;
        root.SetParent(Transform, keepPose: true);
    }

    private void letFall()
    {
        Rigidbody? hips = currentRagdollRootMotion!.Get<Rigidbody>();
        carried.OrNull()?.model.takeBones();
        hips.OrNull()?.IsKinematic = false;
        hips.OrNull()?.Velocity = Transform.Forward * previousSpeed;
        launch.destroyProjectile();
    }
}
