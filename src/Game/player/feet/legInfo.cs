/*
 * Measures one leg, feels for the ground below it, and moves the animator's foot goal up where the
 * sole would go under that ground. The bones must be found before measure() takes the heights that
 * later steps count from. In each pose on the ground search() comes first, reachDown() turns its
 * hit into a sinking for the hips, and plant() gets the sinking chosen for the whole body.
 */
namespace Tarnwick.Game;

/// <summary>One leg, and the ground below it.</summary>
public sealed class legInfo
{
    public string Name = "";
    public IkGoal IKGoal;
    public Transform? lowerLeg;
    public Transform? foot;
    public Transform? toes;

    private float soleHeight;
    private float kneeHeight;
    private bool hasGround;
    private float heightAboveFoot;
    private float surfaceDistance;
    private Vector3 surfacePoint;
    private Vector3 surfaceNormal;

    [NotLevelData] public float IKWeight { get; private set; }

    internal bool isComplete => lowerLeg.IsAlive() && foot.IsAlive() && toes.IsAlive();

    /// <summary>
    /// Bones already named stay, and the animator fills only the gaps; a goal other than RightFoot
    /// counts as left.
    /// </summary>
    internal void find(Animator? animator)
    {
        bool isRight = IKGoal == IkGoal.RightFoot;
        lowerLeg = lowerLeg.OrNull() ?? animator.OrNull()?.Bone(isRight ? HumanBone.RightLowerLeg : HumanBone.LeftLowerLeg);
        foot = foot.OrNull() ?? animator.OrNull()?.Bone(isRight ? HumanBone.RightFoot : HumanBone.LeftFoot);
        toes = toes.OrNull() ?? animator.OrNull()?.Bone(isRight ? HumanBone.RightToes : HumanBone.LeftToes);
    }

    internal void measure(Transform body)
    {
        soleHeight = body.ToLocalPoint(foot!.Position).Y;
        kneeHeight = body.ToLocalPoint(lowerLeg!.Position).Y;
    }

    /// <summary>Looks down from knee height above the foot, and above the toes: a level edge below them carries, too.</summary>
    internal void search(Transform body, PhysicsWorld physics, LayerMask layers, float clearance)
    {
        hasGround = false;
        // Lets the toes' hit win where the foot's ray finds nothing.
        surfaceDistance = float.MaxValue;
        if (find(foot!, out RayHit below, out float height))
        {
            take(below, height);
        }

        // Both rays start at knee height, so the shorter one has met the higher ground.
        if (find(toes!, out RayHit front, out float toesHeight) && front.Distance < surfaceDistance && Maths.Approximately(front.Normal, body.Up))
        {
            take(front, toesHeight);
        }

        bool find(Transform bone, out RayHit hit, out float above)
        {
            Vector3 place = body.ToLocalPoint(bone.Position);
            float knee = body.ToLocalPoint(lowerLeg!.Position).Y;
            above = knee - place.Y;
            // In the measured pose the ray ends about a knee's height below the body's origin:
            // knee 0.5, foot 0.1 and clearance 0.005 give 0.4 + 0.1 + 0.5 - 0.01 = 0.99.
            return physics.RayCast(
                body.ToWorldPoint(place with { Y = knee }), -body.Up, out hit, above + soleHeight + kneeHeight - (2f * clearance), layers);
        }

        void take(RayHit hit, float above) =>
            (hasGround, heightAboveFoot, surfaceDistance, surfacePoint, surfaceNormal) = (true, above, hit.Distance, hit.Point, hit.Normal);
    }

    /// <summary>How far the body must sink so that this foot reaches the ground.</summary>
    internal float reachDown(Transform body) =>
        hasGround ? surfaceDistance - heightAboveFoot - body.ToLocalPoint(foot!.Position).Y : 0f;

    internal void plant(Animator animator, bool isOnGround, float sinking, float clearance, float gain, float loss)
    {
        Transform body = animator.Transform;
        Vector3 place = animator.GoalPosition(IKGoal);
        Quaternion turn = animator.GoalRotation(IKGoal);
        Vector3 local = body.ToLocalPoint(place), ground = body.ToLocalPoint(surfacePoint);
        // The hips sink only after the legs have bent, so the foot is judged and aimed that much
        // higher. With goal and sole at 0.1, ground at 0 and a sinking of 0.2, it would end 0.2
        // too deep.
        bool sinksIn = isOnGround && hasGround && local.Y - ground.Y - soleHeight - clearance - sinking < 0f;
        if (sinksIn)
        {
            place = body.ToWorldPoint(local with { Y = ground.Y + soleHeight + sinking - clearance });
            // Multiplied from the left, the tilt acts in world space on top of the goal's own
            // turn.
            turn = Rotation.FromTo(body.Up, surfaceNormal) * turn;
        }

        // A gain of 0 plants the foot at once, as in the first pose; 0.1 takes ten poses. While
        // the weight falls, the goal is the animation's own.
        IKWeight = Maths.Clamp01(IKWeight + (sinksIn ? gain > 0f ? gain : 1f : -loss));
        animator.SetGoal(IKGoal, place, turn, IKWeight);
    }
}
