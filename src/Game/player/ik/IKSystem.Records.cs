namespace Tarnwick.Game;

public sealed partial class IKSystem
{
    /// <summary>How strongly the parts of the body look somewhere.</summary>
    public sealed class IKSettings
    {
        public float weight;
        public float bodyWeight;
        public float headWeight;
        public float eyesWeight;
        public float clampWeight;
    }

    /// <summary>A posture of the whole body while it floats.</summary>
    public sealed class IKBodyInfoState
    {
        public string Name = "";
        public List<IKBodyInfo> IKBodyInfoList = [];

        /// <summary>Degrees that the body leans with full input: sideways, and forward.</summary>
        public float IKBodyCOMRotationAmountX = 20f;
        public float IKBodyComRotationAmountY = 20f;
        public float IKBodyCOMRotationSpeed = 2f;

        /// <summary>The same while the character floats faster.</summary>
        public bool increaseRotationAmountWhenHigherSpeed;
        public float increasedIKBodyCOMRotationAmountX = 20f;
        public float increasedIKBodyComRotationAmountY = 20f;
        public float increasedIKBodyCOMRotationSpeed = 2f;

        /// <summary>How fast a hand leaves its drift when somebody else needs it.</summary>
        public float busyBodyPartWeightLerpSpeed = 3f;
    }

    /// <summary>One hand or foot that drifts.</summary>
    public sealed class IKBodyInfo
    {
        public string Name = "";
        public bool IKBodyPartEnabled = true;

        /// <summary>Stands where the limb rests, below the character. It moves, and the limb follows.</summary>
        public Transform? targetToFollow;
        public IkGoal IKGoal;

        /// <summary>The limb gives way to whoever needs the hands.</summary>
        public bool isHand;
        public float weightLerpSpeed;

        /// <summary>Up and down as the sine of the time, or as the cosine.</summary>
        public bool useSin = true;
        public float limbsMovementSpeed;
        public float limbMovementAmount;
        public float limbVerticalMovementSpeed;
        public float slowLimbVerticalMovementSpeed = 0.2f;

        /// <summary>How far it trails behind the movement: to the side, and back.</summary>
        public Vector2 minClampPosition;
        public Vector2 maxClampPosition;

        [NotLevelData] public float currentIKWeight;
        [NotLevelData] public float IKBodyWeigthTarget;
        [NotLevelData] public bool bodyPartBusy;
        internal Vector3 originalPosition;
    }
}
