namespace Tarnwick.Game;

/// <summary>
/// The steps of a character: their sound by the surface below, their prints, and the noise that others hear. Animated feet tell of their
/// steps themselves; without animation, as in first person, they follow from the way walked.
/// </summary>
public sealed partial class footStepManager : Component
{
    [Part] internal readonly stepStates states = new();
    [Part] internal readonly stepSurfaces surfaces = new();
    [Part] internal readonly footPrints prints = new();
    [Part] internal readonly stepParticles particles = new();
    [Part] internal readonly rayedSteps rays = new();
    [Part] internal readonly unseenSteps unseen = new();

    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }
    public bool soundsEnabled = true;
    public footStepType typeOfFootStep;

    /// <summary>The feet hang on the toes of the animated body, where they lie from its object.</summary>
    [BeginsAnew("feet listen while they walk", Reach = AnewReach.All)] public SceneObject? leftFoot;
    [BeginsAnew("feet listen while they walk", Reach = AnewReach.All)] public SceneObject? rightFoot;

    /// <summary>Steps come from the animated feet.</summary>
    public bool usingAnimator = true;

    /// <summary>How loud the feet are when no state says so.</summary>
    public Vector2 feetVolumeRange = new(0.8f, 1.2f);

    public enum footStepType
    {
        triggers = 0,
        raycast = 1,
    }

    /// <summary>Metres a second.</summary>
    private const float LeastSpeed = 0.2f;

    private bool areFeetOn = true;

    /// <summary>Whoever walks against a wall gets nowhere, and nobody hears him.</summary>
    internal bool isGettingOn => playerManager is not { } walker
        || (walker.isPlayerMoving(0f) && (walker.usedByAI || walker.ride.ownVelocity.Length() > LeastSpeed));

    internal footStep? leftFootStep { get; private set; }

    internal footStep? rightFootStep { get; private set; }

    public void setLeftFootStep(SceneObject foot) => leftFoot = foot;

    public void setRightFootStep(SceneObject foot) => rightFoot = foot;

    /// <summary>Whether the animated feet make the steps, or the way walked.</summary>
    public void changeFootStespType(bool state)
    {
        usingAnimator = state && typeOfFootStep == footStepType.triggers;
        leftFoot.OrNull()?.SetActive(usingAnimator);
        rightFoot.OrNull()?.SetActive(usingAnimator);
    }

    /// <summary>Switches the colliders of the feet.</summary>
    public void enableOrDisableFootSteps(bool state)
    {
        areFeetOn = state;
        listen();
    }

    public void enableOrDisableFootStepsComponents(bool state)
    {
        leftFootStep.OrNull()?.enableOrDisableFootStep(state);
        rightFootStep.OrNull()?.enableOrDisableFootStep(state);
    }

    public void enableOrDisableFootStepsWithDelay(bool state, float delayAmount)
    {
        foreach (footStep? foot in (ReadOnlySpan<footStep?>)[leftFootStep, rightFootStep])
        {
            if (foot.IsAlive() && foot.Object.IsActive)
            {
                foot.setFooStepStateWithDelay(state, delayAmount);
            }
        }
    }

    /// <summary>A swimmer's hand goes into the water: as loud as a step there.</summary>
    internal void stroke(bool isRight)
    {
        if (playerManager?.getCurrentSurfaceBelowPlayer() is { } bed)
        {
            (isRight ? rightFootStep : leftFootStep).OrNull()?.comeDown(bed);
        }
    }

    protected override void OnStart()
    {
        leftFootStep = prepare(leftFoot, HumanBone.LeftToes);
        rightFootStep = prepare(rightFoot, HumanBone.RightToes);
        states.begin();
    }

    protected override void OnFrame()
    {
        listen();
        if (!soundsEnabled)
        {
            return;
        }

        if (!usingAnimator)
        {
            rays.walk();
        }
        else if (areFeetOn && !onlookers.see(Transform))
        {
            unseen.walk();
        }
    }

    /// <summary>
    /// Where the feet are counts only while somebody sees them walk. They don't begin to listen at each bump: a body that changes its parts
    /// has to find anew what it touches, and would run into the wall meanwhile.
    /// </summary>
    private void listen()
    {
        bool mayStep = areFeetOn && playerManager?.isPlayerMoving(0f) != false && onlookers.see(Transform);
        leftFootStep.OrNull()?.listen(mayStep);
        rightFootStep.OrNull()?.listen(mayStep);
    }

    private footStep? prepare(SceneObject? foot, HumanBone toes)
    {
        if (!foot.IsAlive())
        {
            return null;
        }

        if (animator?.Bone(toes) is { } bone)
        {
            foot.Transform.SetParent(bone, keepPose: false);
        }

        return foot.Get<footStep>();
    }
}
