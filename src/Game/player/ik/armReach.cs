namespace Tarnwick.Game;

/// <summary>Stretches an arm to where a power is aimed, as far as there is room.</summary>
public sealed class armReach : ComponentPart<IKSystem>
{
    private const float FarthestWall = 3f;
    private const float NearestHand = 0.1f;

    /// <summary>What the arms aim with. Only for powers they reach out by themselves.</summary>
    public aimMode currentAimMode;

    /// <summary>Where the hands and elbows go on each side. The hand's height in its parent is how far it reaches.</summary>
    public Transform? rightHandIKPos;
    public Transform? leftHandIKPos;
    public Transform? rightElbowIKPos;
    public Transform? leftElbowIKPos;

    /// <summary>They go to the side that aims.</summary>
    public Transform? currentHandIKPos;
    public Transform? currentElbowIKPos;

    private Routine? powerHandRecoil;
    private IkGoal currentHand = IkGoal.RightHand;
    private IkHint currenElbow = IkHint.RightElbow;
    private float originalDist;
    private float hitDist;
    private float currentDist;

    /// <summary>What powers ask of the arm, whatever it does meanwhile.</summary>
    private float wanted;

    public enum aimMode
    {
        hands,
        weapons,
    }

    public bool usingArms { get; private set; }

    /// <summary>Also for riding poses: hands can't do both.</summary>
    [BeginsAnew("limbs follow the body")] public float IKWeight { get; private set; }

    public float IKWeightTargetValue { get; private set; }

    public void changeArmState(float value)
    {
        wanted = value;
        IKWeightTargetValue = Owner.ride.isRiding ? 1f : value;
        usingArms = currentAimMode != aimMode.weapons;
    }

    public void disableArmsState()
    {
        usingArms = false;
        IKWeight = IKWeightTargetValue = wanted = 0f;
    }

    public void setCurrentAimModeType(string aimModeTypeName) => currentAimMode = aimModeTypeName switch
    {
        "Weapons" => aimMode.weapons,
        "Powers" => aimMode.hands,
        _ => currentAimMode,
    };

    public void changeArmSide(bool value)
    {
        currentHand = value ? IkGoal.RightHand : IkGoal.LeftHand;
        currenElbow = value ? IkHint.RightElbow : IkHint.LeftElbow;
        if (currentHandIKPos.IsAlive() && (value ? rightHandIKPos : leftHandIKPos).OrNull() is { } hand)
        {
            currentHandIKPos.Position = hand.Position;
            currentHandIKPos.Rotation = hand.Rotation;
            originalDist = hitDist = currentDist = currentHandIKPos.LocalPosition.Y;
        }

        if (currentElbowIKPos.IsAlive() && (value ? rightElbowIKPos : leftElbowIKPos).OrNull() is { } elbow)
        {
            currentElbowIKPos.Position = elbow.Position;
        }
    }

    /// <summary>A shot pushes the hand back, and it returns.</summary>
    public void startRecoil(float recoilSpeed, float recoilAmount)
    {
        StopRoutine(powerHandRecoil);
        powerHandRecoil = StartRoutine(kick(recoilSpeed, recoilAmount));
    }

    /// <summary>As far as the arms are asked to reach, it is there.</summary>
    internal bool isUp(float part) => currentAimMode == aimMode.weapons || IKWeight > part;

    /// <summary>A ride takes the arms, or gives them back to whoever aims.</summary>
    /// <returns>True if somebody does.</returns>
    internal bool ride(bool state)
    {
        IKWeightTargetValue = state ? 1f : wanted;
        return !state && wanted > 0f;
    }

    internal void advanceWeight() => IKWeight = Maths.MoveTowards(IKWeight, IKWeightTargetValue, Scene.Animation.Delta * Owner.IKSpeed);

    internal void advance()
    {
        if (!usingArms)
        {
            return;
        }

        advanceWeight();
        if (IKWeight > 0f && currentHandIKPos.IsAlive())
        {
            keepFromWalls(currentHandIKPos);
        }

        usingArms = IKWeight > 0f;
    }

    internal void lead()
    {
        if (usingArms && currentHandIKPos.IsAlive())
        {
            Owner.limbs.lead(currentHand, currentHandIKPos, IKWeight);
            Owner.limbs.bend(currenElbow, currentElbowIKPos, IKWeight);
        }
    }

    private void keepFromWalls(Transform hand)
    {
        // A hand that starts behind a wall must come back before it, so the way to the hand counts first.
        Vector3 shoulder = hand.Parent is { } body ? body.ToWorldPoint(hand.LocalPosition with { Y = 0f }) : hand.Position;
        if (!Physics.LookBetween(shoulder, hand.Position, out RayHit hit, Owner.layer)
            && !Physics.Look(hand.Position, Transform.Forward, out hit, FarthestWall, Owner.layer))
        {
            hitDist = originalDist;
        }
        else
        {
            hitDist = MathF.Min(hit.Distance, originalDist);
        }

        hitDist = Maths.Clamp(hitDist, NearestHand, MathF.Max(NearestHand, originalDist));
        currentDist = Maths.Lerp(currentDist, hitDist, Time.Delta * Owner.IKSpeed);
        hand.LocalPosition = hand.LocalPosition with { Y = currentDist };
    }

    private IEnumerator<Wait> kick(float speed, float amount)
    {
        float rest = currentDist;
        for (int way = 0; way < 2; way++)
        {
            float goal = way == 0 ? rest - amount : rest;
            float part = speed > 0f ? 0f : 1f;
            do
            {
                part += Time.Delta * speed;
                currentDist = Maths.Lerp(currentDist, goal, part);
                yield return Wait.NextFrame;
            }
            while (part < 1f);
        }
    }
}
