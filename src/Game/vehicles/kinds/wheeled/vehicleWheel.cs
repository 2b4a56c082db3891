namespace Tarnwick.Game;

/// <summary>One wheel of a car or motorbike: what rolls, and what is seen of it.</summary>
public abstract class vehicleWheel
{
    public string Name = "";
    public Wheel? wheelCollider;
    public Transform? wheelMesh;

    /// <summary>Goes up and down with the wheel, and turns with a wheel that steers.</summary>
    public Transform? mudGuard;

    /// <summary>Goes up and down with the wheel.</summary>
    public Transform? suspension;

    /// <summary>Dust or smoke while it slides.</summary>
    public ParticleSystem? wheelParticleSystem;

    [NotLevelData] public int lastSkidmark = -1;

    /// <summary>It rolls on the bed below.</summary>
    [NotLevelData, BeginsAnew("what moves comes to rest")] public bool isInWater;
    [NotLevelData] public Vector3 mudGuardOffset;
    [NotLevelData] public Quaternion mudGuardOriginalRotation = Quaternion.Identity;
    [NotLevelData] public Vector3 suspensionOffset;

    /// <summary>Degrees that the hub is tilted to the side, for the look only.</summary>
    [NotLevelData, BeginsAnew("springs play")] public float tilt;

    internal abstract bool isSteered { get; }

    internal abstract bool isDriven { get; }

    internal bool isSliding => wheelCollider is { IsGrounded: true } wheel
        && (MathF.Abs(wheel.SideSlip) > 0.25f || MathF.Abs(wheel.ForwardSlip) > 0.5f);

    internal void prepare()
    {
        if (wheelMesh.IsAlive())
        {
            mudGuardOffset = mudGuard.IsAlive() ? mudGuard.LocalPosition - wheelMesh.LocalPosition : Vector3.Zero;
            mudGuardOriginalRotation = mudGuard.OrNull()?.LocalRotation ?? Quaternion.Identity;
            suspensionOffset = suspension.IsAlive() ? suspension.LocalPosition - wheelMesh.LocalPosition : Vector3.Zero;
        }
    }

    /// <summary>Puts the visible wheel where it rolls.</summary>
    internal void show(float extraSteer = 0f)
    {
        if (!wheelMesh.IsAlive() || !wheelCollider.IsAlive())
        {
            return;
        }

        Transform place = wheelCollider.Transform;
        wheelMesh.SetPose(
            place.Position - (place.Up * wheelCollider.ShownDrop),
            place.Rotation * Rotation.Euler(wheelCollider.ShownTurn, wheelCollider.SteerAngle + extraSteer, tilt));
        takeAlong(wheelMesh, wheelCollider);
    }

    /// <summary>As <see cref="show"/>, for a body that leans as a whole: the wheel leans with the part on which it hangs.</summary>
    internal void showWithin(Transform vehicle)
    {
        if (wheelMesh.IsAlive() && wheelCollider.IsAlive())
        {
            Transform place = wheelCollider.Transform;
            wheelMesh.LocalPosition = vehicle.ToLocalPoint(place.Position - (place.Up * wheelCollider.ShownDrop));
            wheelMesh.LocalRotation = Rotation.Euler(wheelCollider.ShownTurn, wheelCollider.SteerAngle, 0f);
            takeAlong(wheelMesh, wheelCollider);
        }
    }

    private void takeAlong(Transform mesh, Wheel wheel)
    {
        if (mudGuard.IsAlive())
        {
            mudGuard.LocalPosition = mesh.LocalPosition + mudGuardOffset;
            mudGuard.LocalRotation = mudGuardOriginalRotation * Rotation.Euler(0f, wheel.SteerAngle, 0f);
        }

        if (suspension.IsAlive())
        {
            suspension.LocalPosition = mesh.LocalPosition + suspensionOffset;
        }
    }
}
