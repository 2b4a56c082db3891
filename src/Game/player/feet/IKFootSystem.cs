namespace Tarnwick.Game;

/// <summary>
/// Plants the feet on uneven ground: the hips sink until the lower foot reaches down, and a foot that would sink in stands on the surface
/// and takes its slope.
/// </summary>
public sealed class IKFootSystem : Component
{
    public bool IKFootSystemEnabled = true;
    [Partner] public playerController? playerControllerManager;
    [Partner] public Animator? mainAnimator;

    /// <summary>What feet stand on. Keep characters out of it.</summary>
    public LayerMask layerMask;

    /// <summary>How quickly a foot is planted, and let go again.</summary>
    public float IKWeightEnabledSpeed = 10f;
    public float IKWeightDisabledSpeed = 2f;
    public float hipsMovementSpeed = 1.2f;
    public float extraFootOffset = 0.005f;

    /// <summary>How far the hips may go while the character moves.</summary>
    public float hipsPositionUpClampAmount;
    public float hipsPositionDownClampAmount;

    /// <summary>Taken from the animator's figure where nobody names them.</summary>
    public Transform? hips;
    public List<legInfo> legInfoList = [new() { IKGoal = IkGoal.LeftFoot }, new() { IKGoal = IkGoal.RightFoot }];

    private bool isPlaced;
    private float wantedSinking;

    /// <summary>Metres by which the hips are lower than the animation has them.</summary>
    public float currentHipsOffset { get; private set; }

    /// <summary>Whether the ground matters to the feet at all.</summary>
    public bool canUseIkFoot { get; private set; }

    public void setLegsInfo(
        Transform newHips, Transform rightLowerLeg, Transform leftLowerLeg, Transform rightFoot, Transform leftFoot, Transform rightToes, Transform leftToes)
    {
        hips = newHips;
        foreach (legInfo leg in legInfoList)
        {
            (leg.lowerLeg, leg.foot, leg.toes) =
                leg.IKGoal == IkGoal.RightFoot ? (rightLowerLeg, rightFoot, rightToes) : (leftLowerLeg, leftFoot, leftToes);
        }
    }

    protected override void OnStart()
    {
        hips = hips.OrNull() ?? mainAnimator.OrNull()?.Bone(HumanBone.Hips);
        foreach (legInfo leg in legInfoList)
        {
            leg.find(mainAnimator);
        }

        if (!hips.IsAlive() || legInfoList.Exists(static leg => !leg.isComplete))
        {
            Scene.Log.Error($"{Object.Path}: IKFootSystem finds no hips and legs; it is switched off");
            Enabled = false;
            return;
        }

        foreach (legInfo leg in legInfoList)
        {
            leg.measure(Transform);
        }
    }

    protected override void OnPose(Animator animator)
    {
        canUseIkFoot = IKFootSystemEnabled && playerControllerManager is { } character && standsByItself(character);
        if (!canUseIkFoot)
        {
            currentHipsOffset = 0f;
            isPlaced = false;
            return;
        }

        bool isOnGround = playerControllerManager!.isPlayerOnGround();
        wantedSinking = 0f;
        foreach (legInfo leg in legInfoList)
        {
            if (isOnGround)
            {
                leg.search(Transform, Physics, layerMask, extraFootOffset);
                wantedSinking = MathF.Max(wantedSinking, leg.reachDown(Transform));
            }
        }

        if (playerControllerManager.isPlayerMoving(0f))
        {
            wantedSinking = Maths.Clamp(wantedSinking, hipsPositionDownClampAmount, hipsPositionUpClampAmount);
        }

        currentHipsOffset = isPlaced ? Maths.Lerp(currentHipsOffset, wantedSinking, hipsMovementSpeed * Time.Delta) : wantedSinking;
        foreach (legInfo leg in legInfoList)
        {
            leg.plant(animator, isOnGround, currentHipsOffset, extraFootOffset, (isPlaced ? IKWeightEnabledSpeed : 0f) * Time.Delta, IKWeightDisabledSpeed * Time.Delta);
        }

        isPlaced = true;
    }

    /// <summary>After the legs have bent: the whole body sinks, and the feet that were aimed too high come down with it.</summary>
    protected override void OnAfterFrame()
    {
        if (canUseIkFoot && currentHipsOffset != 0f)
        {
            hips!.Position -= Transform.Up * currentHipsOffset;
        }
    }

    private static bool standsByItself(playerController character) =>
        !character.isPlayerDead() && !character.driving && !character.isPlayerOnFirstPerson()
        && (character.isPlayerOnGround() || !(character.isPlayerOnZeroGravityMode() || character.isPlayerOnFreeFloatingMode()));
}
