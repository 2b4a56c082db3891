namespace Tarnwick.Game;

/// <summary>The seats of a vehicle, and how a body sits in them.</summary>
[Outline("getting on and off vehicles")]
public sealed class IKDrivingSystem : Component
{
    /// <summary>Leans the passengers: the driver's steering as x, throttle as z.</summary>
    public void setNewAngularDirection(Vector3 newValue) { }

    public sealed class IKDrivingInformation
    {
        /// <summary>Hands on the wheel, feet on the pedals.</summary>
        public List<IKDrivingPositions> IKDrivingPos = [];
        public List<IKDrivingKneePositions> IKDrivingKneePos = [];
        public seatInfo vehicleSeatInfo = new();

        /// <summary>The body looks along the wheel.</summary>
        public bool useSteerDirection;
        public Transform? steerDirecion;

        /// <summary>The head turns as this does, or to a place.</summary>
        public bool useHeadLookDirection;
        public Transform? headLookDirection;
        public bool useHeadLookPosition;
        public Transform? headLookPosition;

        /// <summary>The body sways in curves and shakes at collisions.</summary>
        public bool shakePlayerBodyOnCollision;
        public Transform? playerBodyParent;
        public float stabilitySpeed;
        public float shakeSpeed;
        public float shakeFadeSpeed;
        public Vector3 forceDirection = Vector3.One;
        public Vector3 forceDirectionMinClamp = new(-60f);
        public Vector3 forceDirectionMaxClamp = new(60f);

        [NotLevelData] public Vector3 currentSeatShake;
        [NotLevelData] public Vector3 currentAngularDirection;
        [NotLevelData] public Vector3 currentSeatUpRotation;
    }

    public sealed class IKDrivingPositions
    {
        public string Name = "";
        public IkGoal limb;
        public Transform? position;
    }

    public sealed class IKDrivingKneePositions
    {
        public string Name = "";
        public IkHint knee;
        public Transform? position;
    }

    public sealed class seatInfo
    {
        public Transform? seatTransform;
    }
}
