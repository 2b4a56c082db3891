namespace Tarnwick.Game;

/// <summary>
/// Hands the goals of this frame to the animator. A limb that is let go at once, as when its weapon vanishes, swings back from where it
/// was instead of jumping; so does its knee or elbow.
/// </summary>
public sealed class ledLimbs : ComponentPart<IKSystem>
{
    /// <summary>Parts of the way a second.</summary>
    private const float FastestChange = 7f;

    private readonly led[] limbs = [new(), new(), new(), new()];
    private readonly led[] joints = [new(), new(), new(), new()];

    /// <summary>Somebody has said in this frame where a hand goes.</summary>
    internal bool areHandsLed => limbs[(int)IkGoal.LeftHand].wanted > 0f || limbs[(int)IkGoal.RightHand].wanted > 0f;

    internal void begin()
    {
        foreach (led limb in limbs)
        {
            limb.wanted = 0f;
        }

        foreach (led joint in joints)
        {
            joint.wanted = 0f;
        }
    }

    /// <summary>A hand to its weapon.</summary>
    internal void lead(IKWeaponSystem.IKWeaponsPosition? hand)
    {
        if (hand != null && hand.transformFollowByHand.IsAlive())
        {
            lead(hand.limb, hand.transformFollowByHand, hand.HandIKWeight);
            bend(hand.elbowInfo.elbow, hand.elbowInfo.position, hand.elbowInfo.elbowIKWeight);
        }
    }

    internal void lead(IkGoal goal, Transform to, float weight)
    {
        led limb = limbs[(int)goal];
        limb.wanted = weight;
        limb.position = Transform.ToLocalPoint(to.Position);
        limb.rotation = Transform.Rotation.Inverse() * to.Rotation;
    }

    /// <summary>Over whatever else leads the limb: so it comes and goes without a jump.</summary>
    internal void blend(IkGoal goal, Transform to, float weight) =>
        blend(goal, Transform.ToLocalPoint(to.Position), Transform.Rotation.Inverse() * to.Rotation, weight);

    /// <param name="goal">The hand or foot.</param>
    /// <param name="position">As seen from the character, and so is its rotation.</param>
    /// <param name="rotation">Without any, fingers and toes point ahead.</param>
    /// <param name="weight">From 0 to 1.</param>
    internal void blend(IkGoal goal, Vector3 position, Quaternion rotation, float weight)
    {
        led limb = limbs[(int)goal];
        float whole = weight + ((1f - weight) * limb.wanted), part = whole > 0f ? weight / whole : 0f;
        limb.position = Maths.Lerp(limb.position, position, part);
        limb.rotation = Rotation.Slerp(limb.rotation, rotation, part);
        limb.wanted = whole;
    }

    /// <summary>Where a limb is led, as seen from the character; null while the animation has it.</summary>
    internal Vector3? goalOf(IkGoal goal) => limbs[(int)goal] is { wanted: > 0f } limb ? limb.position : null;

    internal void bend(IkHint hint, Transform? towards, float weight)
    {
        if (towards.IsAlive())
        {
            led joint = joints[(int)hint];
            joint.wanted = weight;
            joint.position = Transform.ToLocalPoint(towards.Position);
        }
    }

    internal void finish()
    {
        Animator? body = onlookers.see(Transform) ? Owner.animator : null;
        for (int i = 0; i < limbs.Length; i++)
        {
            (led limb, led joint) = (limbs[i], joints[i]);
            if (limb.approach(Scene.Animation.Delta * FastestChange))
            {
                body?.SetGoal((IkGoal)i, Transform.ToWorldPoint(limb.position), Transform.Rotation * limb.rotation, limb.weight);
            }

            if (joint.approach(Scene.Animation.Delta * FastestChange))
            {
                body?.SetHint((IkHint)i, Transform.ToWorldPoint(joint.position), joint.weight);
            }
        }
    }

    /// <summary>A hand or foot, or the joint above it, and where it goes as seen from the character.</summary>
    private sealed class led
    {
        public float wanted;
        public Vector3 position;
        public Quaternion rotation = Quaternion.Identity;

        public float weight { get; private set; }

        /// <summary>False while the animation has it.</summary>
        public bool approach(float most)
        {
            weight = Maths.MoveTowards(weight, wanted, most);
            return weight > 0f;
        }
    }
}
