namespace Tarnwick.Game;

/// <summary>A rider who stands puts a foot on the ground, and the bike leans on it.</summary>
public sealed class riderFoot : ComponentPart<motorBikeController>
{
    private const float Reach = 20f;

    /// <summary>Degrees to the left that still count as upright: then it is the right foot.</summary>
    private const float Level = 4f;

    public bool placeDriverFeetOnGroundOnLowSpeed;

    /// <summary>Degrees.</summary>
    public float lowSpeedChassisRotationAmount = 20f;

    /// <summary>Slower than this the foot comes down.</summary>
    public float minimumLowSpeed = 5f;
    public float chassisRotationSpeed = 1f;

    /// <summary>Beside the bike, above the place for the foot.</summary>
    public Transform? rightRaycastPositionToFeet;
    public Transform? leftRaycastPositionToFeet;

    /// <summary>From the ground to the foot: to the bike's right, up from the ground, and ahead.</summary>
    public Vector3 footOnGroundPositionOffset;

    /// <summary>Metres a second.</summary>
    public float adjustFeetToGroundSpeed = 4f;

    /// <summary>Where the rider's feet are held; what is moved.</summary>
    public Transform? rightFootTransform;
    public Transform? lefFootTransform;

    private Vector3 rest;
    private Quaternion restRotation = Quaternion.Identity;
    private Transform? moved;
    private Transform? ground;
    private Vector3 placeOnGround;

    [BeginsAnew("feet feel for the ground")] public bool useRightFootForGround { get; private set; } = true;

    public bool lowSpeedDetected { get; private set; }

    /// <summary>The place on the ground, in the world. A lift takes it along.</summary>
    [BeginsAnew("feet feel for the ground")]
    public Vector3 raycastPositionFoundForFeet => ground.OrNull()?.ToWorldPoint(placeOnGround) ?? Transform.Position;

    internal bool isDown { get; private set; }

    /// <summary>Above 0 to the left.</summary>
    internal float tilt => useRightFootForGround ? -lowSpeedChassisRotationAmount : lowSpeedChassisRotationAmount;

    internal void watch()
    {
        bool stands = Owner.anyOnGround && Owner.currentSpeed < minimumLowSpeed && Owner.axes.verticalAxis == 0f;
        bool isSlow = placeDriverFeetOnGroundOnLowSpeed && Owner.driving && stands;
        if (isSlow != lowSpeedDetected)
        {
            lowSpeedDetected = isSlow;
            isDown = isSlow && findGround();
        }

        isDown &= ground.IsAlive();
        step();
    }

    /// <summary>The foot on the lower side, if there is ground below it.</summary>
    private bool findGround()
    {
        useRightFootForGround = Maths.SignedAngle(Transform.Up, Owner.normal, Transform.Forward) <= Level;
        Transform? from = useRightFootForGround ? rightRaycastPositionToFeet : leftRaycastPositionToFeet;
        if (!from.IsAlive() || !Physics.LookPast(Transform, from.Position, -Owner.normal, out RayHit hit, Reach, Owner.settings.layer))
        {
            return false;
        }

        ground = hit.Collider.Transform;
        placeOnGround = ground.ToLocalPoint(
            hit.Point + (Transform.Right * footOnGroundPositionOffset.X) + (hit.Normal * footOnGroundPositionOffset.Y)
            + (Transform.Forward * footOnGroundPositionOffset.Z));
        Transform? foot = useRightFootForGround ? rightFootTransform : lefFootTransform;
        if (foot != moved && foot.IsAlive())
        {
            moved.OrNull()?.LocalPosition = rest;
            moved.OrNull()?.LocalRotation = restRotation;
            (moved, rest, restRotation) = (foot, foot.LocalPosition, foot.LocalRotation);
        }

        return true;
    }

    private void step()
    {
        if (!moved.IsAlive())
        {
            return;
        }

        float way = Scene.Animation.Delta * adjustFeetToGroundSpeed;
        if (isDown)
        {
            moved.Position = Maths.MoveTowards(moved.Position, raycastPositionFoundForFeet, way);
            moved.Rotation = Rotation.Slerp(moved.Rotation, Rotation.Look(Transform.Forward, Owner.normal), way);
        }
        else
        {
            moved.LocalPosition = Maths.MoveTowards(moved.LocalPosition, rest, way);
            moved.LocalRotation = Rotation.Slerp(moved.LocalRotation, restRotation, way);
        }
    }
}
