namespace Tarnwick.Game;

/// <summary>
/// Hands the goals of this frame to the animator. A limb that is let go at once, as when its weapon vanishes, swings back from where it
/// was instead of jumping.
/// </summary>
public sealed class ledLimbs : ComponentPart<IKSystem>
{
    /// <summary>Parts of the way a second.</summary>
    private const float FastestChange = 7f;

    private readonly limb[] limbs = [new(), new(), new(), new()];

    internal void begin()
    {
        foreach (limb led in limbs)
        {
            led.isLed = false;
        }
    }

    internal void lead(IkGoal goal, Transform to, float weight) => lead(goal, to.Position, to.Rotation, weight);

    internal void lead(IkGoal goal, Vector3 position, Quaternion rotation, float weight)
    {
        limb led = limbs[(int)goal];
        led.isLed = true;
        led.wanted = weight;
        led.position = Transform.ToLocalPoint(position);
        led.rotation = Transform.Rotation.Inverse() * rotation;
    }

    internal void bend(IkHint joint, Transform? towards, float weight)
    {
        if (towards.IsAlive() && weight > 0f)
        {
            Owner.animator.OrNull()?.SetHint(joint, towards.Position, weight);
        }
    }

    internal void finish()
    {
        bool isSeen = onlookers.see(Transform);
        for (int i = 0; i < limbs.Length; i++)
        {
            limb led = limbs[i];
            led.weight = Maths.MoveTowards(led.weight, led.isLed ? led.wanted : 0f, Time.Delta * FastestChange);
            if (led.weight > 0f && isSeen)
            {
                Owner.animator.OrNull()?.SetGoal((IkGoal)i, Transform.ToWorldPoint(led.position), Transform.Rotation * led.rotation, led.weight);
            }
        }
    }

    private sealed class limb
    {
        public bool isLed;
        public float wanted;
        public float weight;

        /// <summary>As seen from the character.</summary>
        public Vector3 position;
        public Quaternion rotation = Quaternion.Identity;
    }
}
