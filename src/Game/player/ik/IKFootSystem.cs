namespace Tarnwick.Game;

/// <summary>
/// Stands the feet on slopes, steps and stones: a foot that would sink into the ground is set onto it, and the hips go down as far as the
/// lower foot needs.
/// </summary>
public sealed partial class IKFootSystem : Component
{
    [Part] internal readonly givingKnees knees = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public closeCombatSystem? fists { get => field.OrNull(); set; }
    [Partner] public Animator? mainAnimator { get => field.OrNull(); set; }

    public bool IKFootSystemEnabled = true;
    public LayerMask layerMask;

    /// <summary>How fast a foot goes to the ground, and back to its animation.</summary>
    public float IKWeightEnabledSpeed = 10f;
    public float IKWeightDisabledSpeed = 2f;
    public float hipsMovementSpeed = 1.2f;

    /// <summary>Metres between sole and ground.</summary>
    public float extraFootOffset = 0.005f;

    /// <summary>
    /// Metres. Ground deeper than this below the soles isn't stepped down to: whoever stands on a rim keeps the foot at its height.
    /// </summary>
    public float deepestStep = 1f;

    /// <summary>The least and the most that the hips go down while the character moves.</summary>
    public float hipsPositionDownClampAmount;
    public float hipsPositionUpClampAmount;

    /// <summary>Left out, all bones are taken from the animator's figure.</summary>
    public Transform? hips;
    [BeginsAnew("feet feel for the ground")] public List<legInfo> legInfoList = [];

    /// <summary>In this frame, by the animation. A body that fell is moved by physics, and must not be lowered.</summary>
    private bool isPosed;
    private bool isPlaced;
    private float currentHipsOffset;

    public void setLegsInfo(
        Transform? newHips, Transform? rightLowerLeg, Transform? leftLowerLeg,
        Transform? rightFoot, Transform? leftFoot, Transform? rightToes,
        Transform? leftToes)
    {
        hips = newHips;
        foreach (legInfo leg in legInfoList)
        {
            (leg.lowerLeg, leg.foot, leg.toes) = leg.IKGoal == IkGoal.RightFoot
                ? (rightLowerLeg, rightFoot, rightToes) : (leftLowerLeg, leftFoot, leftToes);
        }
    }

    protected override void OnStart()
    {
        if (!hips.IsAlive() && mainAnimator.IsAlive())
        {
            if (legInfoList.Count == 0)
            {
                legInfoList = [new legInfo { Name = "Left", IKGoal = IkGoal.LeftFoot },
                    new legInfo { Name = "Right", IKGoal = IkGoal.RightFoot }];
            }

            Animator body = mainAnimator;
            setLegsInfo(
                body.Bone(HumanBone.Hips), body.Bone(HumanBone.RightLowerLeg),
                body.Bone(HumanBone.LeftLowerLeg), body.Bone(HumanBone.RightFoot),
                body.Bone(HumanBone.LeftFoot), body.Bone(HumanBone.RightToes), body.Bone(HumanBone.LeftToes));
        }

        legInfoList.RemoveAll(static leg => !leg.lowerLeg.IsAlive() || !leg.foot.IsAlive());
        legInfoList.ForEach(leg => leg.remember(Transform));
    }

    protected override void OnPose(Animator posed)
    {
        isPosed = IKFootSystemEnabled && hips.IsAlive() && playerControllerManager.IsAlive() && standsOnLegs(playerControllerManager)
            && onlookers.see(Transform);
        if (!isPosed)
        {
            isPlaced = false;
            return;
        }

        knees.bend(hips!, posed.Bone(HumanBone.Spine));
        bool isOnGround = playerControllerManager!.playerOnGround;
        float lowest = 0f;
        foreach (legInfo leg in legInfoList)
        {
            if (isOnGround && leg.findGround(Transform, Physics, layerMask, extraFootOffset, deepestStep))
            {
                lowest = MathF.Max(lowest, leg.depth);
            }
        }

        if (playerControllerManager.isPlayerMoving(0f))
        {
            lowest = Maths.Clamp(lowest, hipsPositionDownClampAmount, hipsPositionUpClampAmount);
        }

        currentHipsOffset = isPlaced ? Maths.Lerp(currentHipsOffset, lowest, hipsMovementSpeed * Time.Delta) : lowest;
        foreach (legInfo leg in legInfoList)
        {
            lead(posed, leg, isOnGround);
        }

        isPlaced = true;
    }

    /// <summary>The limbs are solved by now: the whole body goes down, with the feet set that much too high.</summary>
    protected override void OnAfterFrame()
    {
        if (isPosed && currentHipsOffset != 0f && hips.IsAlive())
        {
            hips.Position -= Transform.Up * currentHipsOffset;
        }

        isPosed = false;
    }

    private static bool standsOnLegs(playerController character) =>
        character.isFree(claims.body | claims.dead) && !character.firstPersonActive
        && (!character.isPlayerOnFFOrZeroGravityModeOn() || character.playerOnGround);

    private void lead(Animator posed, legInfo leg, bool isOnGround)
    {
        Vector3 position = posed.GoalPosition(leg.IKGoal);
        Quaternion rotation = posed.GoalRotation(leg.IKGoal);
        bool sinks = isOnGround && leg.hasGround && leg.sinksAt(Transform, position, extraFootOffset + currentHipsOffset);
        if (sinks)
        {
            position += Transform.Up * (leg.heightOver(Transform, position) + currentHipsOffset - extraFootOffset);
            Vector3 right = Vector3.Transform(Vector3.UnitX, rotation);
            rotation = Rotation.Look(Vector3.Cross(right, leg.surfaceNormal), Transform.Up);
        }

        position -= Transform.Up * knees.lag;
        bool isBent = knees.drop > 0f && (isOnGround || knees.lag > 0f);
        float speed = sinks ? IKWeightEnabledSpeed : IKWeightDisabledSpeed;
        leg.IKWeight = isBent ? 1f : isPlaced ? Maths.MoveTowards(leg.IKWeight, sinks ? 1f : 0f, speed * Time.Delta) : sinks ? 1f : 0f;
        if (leg.IKWeight > 0f && fists?.limbs.isHeldBack(leg.IKGoal) != true)
        {
            posed.SetGoal(leg.IKGoal, position, rotation, leg.IKWeight);
        }
    }
}
