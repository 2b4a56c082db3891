/*
 * Measures one leg at rest and finds the ground below it with rays cast down from knee height.
 * `remember` must run first, since ray length and ankle height rest on it; `findGround` then
 * stores the hit that `sinksAt` and `heightOver` measure against. Heights are in the body's local
 * space.
 */
namespace Tarnwick.Game;

public sealed partial class IKFootSystem
{
    /// <summary>One leg, and the ground below it.</summary>
    public sealed class legInfo
    {
        public string Name = "";
        public IkGoal IKGoal;
        public Transform? lowerLeg;
        public Transform? foot;
        public Transform? toes;

        [NotLevelData] public float IKWeight;

        /// <summary>Of ankle and knee over the ground while the character stands.</summary>
        private float offset;
        private float maxLegLength;
        private Vector3 surfacePoint;

        internal bool hasGround { get; private set; }

        internal Vector3 surfaceNormal { get; private set; }

        /// <summary>How much deeper the ground is than where the animation has the foot.</summary>
        internal float depth { get; private set; }

        internal void remember(Transform body)
        {
            offset = body.ToLocalPoint(foot!.Position).Y;
            maxLegLength = body.ToLocalPoint(lowerLeg!.Position).Y;
        }

        internal bool findGround(Transform body, PhysicsWorld physics, LayerMask layers, float gap, float deepest)
        {
            float knee = body.ToLocalPoint(lowerLeg!.Position).Y;
            hasGround = cast(body, physics, layers, gap, knee, foot!, out RayHit below);
            // Toes count only where the ground is level with the body and hit sooner than under
            // the foot. Both rays start at knee height, so the shorter one met higher ground.
            if (toes.IsAlive() && cast(body, physics, layers, gap, knee, toes, out RayHit ahead)
                && (ahead.Normal - body.Up).LengthSquared() < 1e-6f
                && (!hasGround || ahead.Distance < below.Distance))
            {
                (hasGround, below) = (true, ahead);
            }

            if (hasGround)
            {
                (surfacePoint, surfaceNormal) = (below.Point, below.Normal);
                // Positive below the body's origin: ground at -0.2 gives 0.2, a stone at 0.1 gives
                // -0.1. Beyond `deepest` the point stays stored, so `hasGround` must be asked
                // first.
                depth = -body.ToLocalPoint(surfacePoint).Y;
                hasGround = depth <= deepest;
            }

            return hasGround;
        }

        /// <summary>
        /// The caller's gap includes the hips' drop, which lowers the foot too. Rest height 0.1,
        /// ground 0.2 and ankle 0.25 leave 0.05 to rise.
        /// </summary>
        internal bool sinksAt(Transform body, Vector3 ankle, float gap) => heightOver(body, ankle) + gap > 0f;

        /// <summary>How far the ankle must rise to stand on the ground.</summary>
        internal float heightOver(Transform body, Vector3 ankle) => body.ToLocalPoint(surfacePoint).Y + offset - body.ToLocalPoint(ankle).Y;

        private bool cast(Transform body, PhysicsWorld physics, LayerMask layers, float gap, float knee, Transform from, out RayHit hit)
        {
            Vector3 place = body.ToLocalPoint(from.Position);
            // From the knee to the foot, then on by the resting heights of ankle and knee, less
            // two gaps.
            float length = knee - place.Y + offset + maxLegLength - (2f * gap);
            return physics.Look(body.ToWorldPoint(place with { Y = knee }), -body.Up, out hit, length, layers);
        }
    }
}
