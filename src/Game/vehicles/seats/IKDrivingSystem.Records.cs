namespace Tarnwick.Game;

/// <summary>What a level says about seats.</summary>
public sealed partial class IKDrivingSystem
{
    /// <summary>A seat, and how a body sits in it.</summary>
    public sealed class IKDrivingInformation
    {
        public string Name = "New Seat";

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
        public float stabilitySpeed = 10f;
        public float shakeSpeed = 22f;
        public float shakeFadeSpeed = 4f;
        public Vector3 forceDirection = Vector3.One;
        public Vector3 forceDirectionMinClamp = new(-60f);
        public Vector3 forceDirectionMaxClamp = new(60f);

        [BeginsAnew("riders lean"), NotLevelData] public Vector3 currentSeatShake;
        [BeginsAnew("riders lean"), NotLevelData] public Vector3 currentAngularDirection;
        [BeginsAnew("riders lean"), NotLevelData] public Vector3 currentSeatUpRotation;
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
        /// <summary>Where the body rests on the cushion, looking along its z axis.</summary>
        public Transform? seatTransform;

        /// <summary>Beside the vehicle, about where the feet touch the ground.</summary>
        public Transform? rightGetOffPosition;
        public Transform? leftGetOffPosition;

        /// <summary>How far below those places the ground may be.</summary>
        public float getOffDistance = 2f;
        public getOffSide getOffPlace;
        public bool isDriverSeat;

        /// <summary>Players sit elsewhere as long as they can. Where several play, their companions take it first.</summary>
        public bool isLastChoice;

        [NotLevelData] public SceneObject? currentPassenger;

        /// <summary>The passenger looks out of his own eyes.</summary>
        [BeginsAnew("of the last rider"), NotLevelData] public bool currentlyOnFirstPerson;

        public bool seatIsFree => !currentPassenger.IsAlive();
    }

    public enum getOffSide
    {
        left = 0,
        right = 1,
    }
}
