namespace Tarnwick.Game;

/// <summary>
/// Drives a car without a player: towards a target that goes ahead of it, slower before bends and near the goal. Its speeds are miles an
/// hour. The car's hub has `usedByAI`.
/// </summary>
public sealed class vehicleAINavMesh : Component
{
    private const float MilesPerHour = 2.2369363f;
    private const float AvoidSeconds = 1f;

    /// <summary>Metres: from its middle to before its bumper, of its half width, and as high as people's chests.</summary>
    private const float Bumper = 2.4f;
    private const float HalfWidth = 1.1f;
    private const float ChestHeight = 1.1f;

    /// <summary>Metres a second squared that its brakes hold at least, also in a bend, and seconds until they do.</summary>
    private const float Braking = 6f;
    private const float SecondsToBrake = 0.2f;

    /// <summary>Metres that it leaves between itself and people.</summary>
    private const float RoomForPeople = 1.5f;

    /// <summary>It looks round bends in so many pieces at most, none of them shorter than these metres.</summary>
    private const float MostPieces = 5f;
    private const float ShortestPiece = 3f;

    /// <summary>Metres a second below which brakes alone hold it; the pedal would drive it back.</summary>
    private const float Standing = 1f;

    /// <summary>Seconds in which it gets no further than these metres: then something stands before it.</summary>
    private const float Patience = 2f;
    private const float Near = 1f;
    private const float LeastThrottle = 0.1f;

    /// <summary>Seconds that it backs off: not always the same, so that those who block each other part.</summary>
    private const float ShortestRetreat = 1f;
    private const float LongestRetreat = 2.5f;

    /// <summary>Then it passes on one side: for so many seconds, so many metres away.</summary>
    private const float SecondsToPass = 3f;
    private const float WayRound = 3f;

    /// <summary>The part of its throttle with which it backs off.</summary>
    private const float Retreat = 0.6f;

    /// <summary>The part of <see cref="maxSpeed"/> that is left with full caution.</summary>
    public float m_CautiousSpeedFactor = 0.05f;

    /// <summary>Degrees of a bend that ask for full caution.</summary>
    public float m_CautiousMaxAngle = 50f;

    /// <summary>Metres from the target at which caution begins.</summary>
    public float m_CautiousMaxDistance = 100f;

    /// <summary>Degrees of caution for each radian a second that the car turns.</summary>
    public float m_CautiousAngularVelocityFactor = 30f;

    /// <summary>Steering for each degree to the target.</summary>
    public float m_SteerSensitivity = 0.05f;

    /// <summary>Throttle and brake for each mile an hour too slow or too fast.</summary>
    public float m_AccelSensitivity = 0.04f;
    public float m_BrakeSensitivity = 1f;

    /// <summary>Metres to each side that it wanders, so that no two drive alike.</summary>
    public float m_LateralWanderDistance = 3f;
    public float m_LateralWanderSpeed = 0.1f;

    /// <summary>The part of the throttle that wanders.</summary>
    public float m_AccelWanderAmount = 0.1f;
    public float m_AccelWanderSpeed = 0.1f;
    public BrakeCondition m_BrakeCondition = BrakeCondition.TargetDistance;
    public bool m_Driving;
    public Transform? m_Target;
    public bool m_StopWhenTargetReached;

    /// <summary>It waits until nobody stands before it, instead of pushing him along.</summary>
    public bool waitsForPeople;

    /// <summary>Metres.</summary>
    public float m_ReachTargetThreshold = 2f;
    public float maxSpeed;
    [Partner] public Rigidbody? m_Rigidbody { get => field.OrNull(); set; }

    private readonly movementInfo movementVehicleInfo = new();
    private readonly List<Collider> ahead = [];
    private float randomPerlin;
    private double avoidOtherCarTime;
    private float avoidOtherCarSlowdown;
    private float avoidPathOffset;

    /// <summary>Metres ahead that have to be free before it drives on; 0 while it waits for nobody.</summary>
    private float roomToGoOn;

    /// <summary>Where it was when it last got on.</summary>
    private Vector3 spot;
    private double since;
    private double retreatUntil;
    private float side = 1f;

    public enum BrakeCondition
    {
        NeverBrake,

        /// <summary>For bends: the target looks along the road.</summary>
        TargetDirectionDifference,
        TargetDistance,
    }

    public float currentSpeed { get; private set; }

    public void SetTarget(Transform target)
    {
        m_Target = target;
        m_Driving = true;
    }

    protected override (string Field, string Text)? FindOversight() => maxSpeed <= 0f ? ("maxSpeed", "is 0: it never sets off") : null;

    protected override void OnCreate() => randomPerlin = Scene.Random.Range(0f, 1f) * 100f;

    protected override void OnStep()
    {
        if (!m_Rigidbody.IsAlive())
        {
            return;
        }

        currentSpeed = m_Rigidbody.Velocity.Length() * MilesPerHour;
        if (m_Driving && m_Target.IsAlive())
        {
            drive(m_Target, m_Rigidbody);
        }
        else
        {
            stand();
        }

        Object.Send("Move", movementVehicleInfo);
    }

    /// <summary>Or the car would race on as it was told last.</summary>
    protected override void OnDisable()
    {
        stand();
        Object.Send("Move", movementVehicleInfo);
    }

    private void stand() => (movementVehicleInfo.steering, movementVehicleInfo.accel,
        movementVehicleInfo.footbrake, movementVehicleInfo.handbrake) = (0f, 0f, -1f, 1f);

    protected override void OnCollisionStay(Collision collision)
    {
        if (collision.Body is { } other && other.Get<vehicleAINavMesh>() != null)
        {
            Vector3 way = Transform.ToLocalPoint(other.Transform.Position);
            avoidOtherCarTime = Time.Now + AvoidSeconds;

            // Whoever is behind gives way; both pull aside.
            avoidOtherCarSlowdown = way.Z > 0f ? 0.5f : 1f;
            avoidPathOffset = way.X >= 0f ? -m_LateralWanderDistance : m_LateralWanderDistance;
        }
    }

    private void drive(Transform target, Rigidbody body)
    {
        float speed = maxSpeed * Maths.Lerp(1f, m_CautiousSpeedFactor, findCaution(target, body));
        Vector3 aim = target.Position;
        if (Time.Now < avoidOtherCarTime)
        {
            speed *= avoidOtherCarSlowdown;
            aim += target.Right * avoidPathOffset;
        }
        else
        {
            aim += target.Right * (((wander(m_LateralWanderSpeed) * 2f) - 1f) * m_LateralWanderDistance);
        }

        lookForPeople(aim, body);
        float sensitivity = speed < currentSpeed ? m_BrakeSensitivity : m_AccelSensitivity;
        Vector3 way = Transform.ToLocalPoint(aim);
        movementVehicleInfo.accel = Maths.Clamp((speed - currentSpeed) * sensitivity, -1f, 1f)
            * (1f - m_AccelWanderAmount + (wander(m_AccelWanderSpeed) * m_AccelWanderAmount));
        movementVehicleInfo.steering = Maths.Clamp(MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees * m_SteerSensitivity, -1f, 1f);
        if (roomToGoOn > 0f)
        {
            movementVehicleInfo.accel = Vector3.Dot(body.Velocity, Transform.Forward) > Standing ? -1f : 0f;
        }

        backOff(way.X);
        (movementVehicleInfo.footbrake, movementVehicleInfo.handbrake) = (movementVehicleInfo.accel, 0f);
        if (m_StopWhenTargetReached && way.Length() < m_ReachTargetThreshold)
        {
            m_Driving = false;
        }
    }

    /// <summary>Whoever stands at a post, or nose to nose with another, drives back a little and passes on the other side.</summary>
    private void backOff(float sideOfAim)
    {
        if (Time.Now < retreatUntil)
        {
            (movementVehicleInfo.accel, movementVehicleInfo.steering) = (isSomebodyBehind() ? 0f : -Retreat, -MathF.Sign(sideOfAim));
        }
        else if (movementVehicleInfo.accel < LeastThrottle || Vector3.Distance(spot, Transform.Position) > Near)
        {
            (spot, since) = (Transform.Position, Time.Now);
        }
        else if (Time.Now > since + Patience)
        {
            side = -side;
            since = retreatUntil = Time.Now + Scene.Random.Range(ShortestRetreat, LongestRetreat);
            (avoidOtherCarTime, avoidOtherCarSlowdown, avoidPathOffset) = (retreatUntil + SecondsToPass, 0.5f, side * WayRound);
        }
    }

    private bool isSomebodyBehind()
    {
        Vector3 from = Transform.Position - (Transform.Forward * Bumper) + (Transform.Up * ChestHeight);
        Vector3 to = from - (Transform.Forward * RoomForPeople);
        float left = RoomForPeople;
        return waitsForPeople && isSomebodyBetween(from, ref to, ref left);
    }

    /// <summary>As far as its brakes need, along the way that it is about to drive: to its aim, and on as its circuit goes.</summary>
    private void lookForPeople(Vector3 aim, Rigidbody body)
    {
        if (!waitsForPeople)
        {
            roomToGoOn = 0f;
            return;
        }

        // Who brakes needs less and less; it still waits until all is free, or it would set off and stop again and again.
        float speed = body.Velocity.Length();
        float left = MathF.Max(roomToGoOn, RoomForPeople + (speed * SecondsToBrake) + (speed * speed / (2f * Braking)));
        float far = left, beyond = 0f, piece = MathF.Max(ShortestPiece, left / MostPieces);
        WaypointProgressTracker? tracker = Get<WaypointProgressTracker>();
        Vector3 from = Transform.Position + (Transform.Forward * Bumper) + (Transform.Up * ChestHeight);
        Vector3 to = Transform.Position + (aim - Transform.Position).OnPlane(Transform.Up) + (Transform.Up * ChestHeight);
        bool isSomebodyThere = isSomebodyBetween(from, ref to, ref left);

        // In few pieces, however fast something threw it.
        while (!isSomebodyThere && left > 0f && beyond < far)
        {
            from = to;
            to += tracker?.findWay(beyond, beyond + piece) ?? (Transform.Forward * left);
            beyond += piece;
            isSomebodyThere = isSomebodyBetween(from, ref to, ref left);
        }

        roomToGoOn = isSomebodyThere ? far : 0f;
    }

    /// <param name="to">Comes nearer if there is less left to look at.</param>
    private bool isSomebodyBetween(Vector3 from, ref Vector3 to, ref float left)
    {
        Vector3 way = (to - from).ClampLength(left);
        to = from + way;
        left -= MathF.Max(way.Length(), 0.5f);
        Physics.OverlapCapsule(from, to, HalfWidth, ahead);
        foreach (Collider found in ahead)
        {
            if (!found.IsTrigger && found.Body?.Get<playerController>() is { driving: false })
            {
                return true;
            }
        }

        return false;
    }

    private float findCaution(Transform target, Rigidbody body)
    {
        float spin = body.AngularVelocity.Length() * m_CautiousAngularVelocityFactor;
        switch (m_BrakeCondition)
        {
            case BrakeCondition.TargetDirectionDifference:
                Vector3 heading = body.Velocity.Length() > maxSpeed * 0.1f ? body.Velocity : Transform.Forward;
                return Maths.InverseLerp(0f, m_CautiousMaxAngle, MathF.Max(spin, Maths.Angle(target.Forward, heading)));
            case BrakeCondition.TargetDistance:
                float near = Maths.InverseLerp(m_CautiousMaxDistance, 0f, Vector3.Distance(target.Position, Transform.Position));
                return MathF.Max(Maths.InverseLerp(0f, m_CautiousMaxAngle, spin), near);
            default:
                return 0f;
        }
    }

    private float wander(float speed) => 0.5f + (0.5f * Noise.At((float)(Time.Now * speed), randomPerlin));

    /// <summary>What a driver that is no player asks of its car.</summary>
    public sealed class movementInfo
    {
        /// <summary>-1 to 1, to the right.</summary>
        public float steering;

        /// <summary>-1 to 1; below 0 brakes and backs up.</summary>
        public float accel;
        public float footbrake;
        public float handbrake;
    }
}
