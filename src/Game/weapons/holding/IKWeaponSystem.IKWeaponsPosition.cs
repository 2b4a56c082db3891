namespace Tarnwick.Game;

public sealed partial class IKWeaponSystem
{
    /// <summary>One hand on the weapon. The character's <see cref="IKSystem"/> moves it.</summary>
    public sealed class IKWeaponsPosition
    {
        public string Name = "";

        /// <summary>The left or right hand.</summary>
        public IkGoal limb = IkGoal.RightHand;

        /// <summary>The grip: where the wrist shall be while the hand holds the weapon.</summary>
        public Transform? position;

        /// <summary>Goes before the hand on its way to and from the weapon.</summary>
        public Transform? waypointFollower;

        /// <summary>The way of the hand to the weapon; the last one should be the grip.</summary>
        public List<Transform> wayPoints = [];

        /// <summary>Metres a second.</summary>
        public float handMovementSpeed = 2f;

        /// <summary>This hand takes the weapon from its place and puts it back.</summary>
        public bool usedToDrawWeapon;
        public bool handUsedInWeapon = true;
        public IKWeaponsPositionElbow elbowInfo = new();

        /// <summary>The character's own hand.</summary>
        [NotLevelData] public Transform? handTransform;

        /// <summary>0 is where the animation has the hand, 1 where the weapon wants it.</summary>
        [NotLevelData] public float HandIKWeight;
        [BeginsAnew("hands follow as they draw"), NotLevelData] public float targetValue;

        /// <summary>The hand has reached the weapon.</summary>
        [BeginsAnew("hands follow as they draw"), NotLevelData] public bool handInPositionToAim;

        /// <summary>The grip, or what goes before the hand.</summary>
        [BeginsAnew("hands follow as they draw"), NotLevelData] public Transform? transformFollowByHand;

        /// <summary>The hand may let go, but not take hold.</summary>
        [NotLevelData] public bool ignoreIKWeight;
        internal Routine? handMovementCoroutine;

        internal void setWeight(float value) => HandIKWeight = targetValue = value;

        /// <summary>On its grip at once, and held there as strongly as wanted.</summary>
        internal void place(float weight)
        {
            Component.StopRoutine(handMovementCoroutine);
            setWeight(weight);
            elbowInfo.setWeight(weight);
            handInPositionToAim = true;
            transformFollowByHand = position;
        }

        /// <summary>Whatever it was doing, it has nothing to do with this weapon any more.</summary>
        internal void drop()
        {
            Component.StopRoutine(handMovementCoroutine);
            setWeight(0f);
            elbowInfo.setWeight(0f);
            handInPositionToAim = false;
        }

        /// <summary>Stops on its way to the weapon. False if it has the weapon already, and has to put it away first.</summary>
        internal bool turnBack()
        {
            if (!handInPositionToAim)
            {
                Component.StopRoutine(handMovementCoroutine);
                targetValue = 0f;
                elbowInfo.targetValue = 0f;
            }

            return !handInPositionToAim;
        }

        /// <summary>Takes hold or lets go a little more. True once the hand is free.</summary>
        internal bool advance(float most, bool onlyLetsGo)
        {
            if (!onlyLetsGo || targetValue == 0f)
            {
                HandIKWeight = Maths.MoveTowards(HandIKWeight, targetValue, most);
            }

            if (!onlyLetsGo || elbowInfo.targetValue == 0f)
            {
                elbowInfo.elbowIKWeight = Maths.MoveTowards(elbowInfo.elbowIKWeight, elbowInfo.targetValue, most);
            }

            return HandIKWeight == 0f;
        }

        /// <summary>Follows the weapon from now on, wherever it goes.</summary>
        internal void hold()
        {
            snapFollower();
            transformFollowByHand = position;
            setWeight(1f);
        }

        /// <summary>Stays where the weapon is now.</summary>
        internal void stay()
        {
            snapFollower();
            transformFollowByHand = waypointFollower;
        }

        private void snapFollower()
        {
            if (waypointFollower.IsAlive() && position.IsAlive())
            {
                waypointFollower.Position = position.Position;
                waypointFollower.Rotation = position.Rotation;
            }
        }
    }

    /// <summary>Where the elbow points meanwhile.</summary>
    public sealed class IKWeaponsPositionElbow
    {
        public string Name = "";
        public IkHint elbow = IkHint.RightElbow;
        public Transform? position;

        /// <summary>Where <see cref="position"/> comes back to when the weapon is drawn.</summary>
        public Transform? elbowOriginalPosition;

        [NotLevelData] public float elbowIKWeight;
        [BeginsAnew("hands follow as they draw"), NotLevelData] public float targetValue;

        internal void setWeight(float value) => elbowIKWeight = targetValue = value;
    }
}
