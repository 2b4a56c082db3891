/*
 * Switches flight and its turbo on and off for a character, and lets the limb targets float
 * meanwhile. Input, loading and disabling all go through enableOrDisableFlyingMode or
 * enableOrDisableTurbo, which keep the flags here in step with playerController and IKSystem.
 * OnCreate notes where the limb targets rest, OnStep moves them from wherever they are, and each
 * start of a flight puts them back.
 */
namespace Tarnwick.Game;

/// <summary>Lets a character fly. The character itself carries out the flight; this keeps its limbs moving and has the turbo.</summary>
public sealed class flySystem : Component, ISavedProgress
{
    public bool flyModeEnabled = true;
    public float flyForce;
    public float flyAirSpeed;
    public float flyAirControl;
    public float flyTurboSpeed;

    /// <summary>Limbs float up and down: radians a second, and the most metres a second.</summary>
    public float limbsMovementSpeed;
    public float limbsMovementSmooth;
    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    public IKFlyInfo IKInfo = new();
    public SceneEvent eventOnStateEnabled = new();
    public SceneEvent eventOnStateDisabled = new();

    public bool flyModeActive { get; private set; }

    public bool turboEnabled { get; private set; }

    /// <summary>Whoever flies can always end it.</summary>
    public void enableOrDisableFlyingMode(bool state)
    {
        // With flyModeEnabled off, only a running flight gets past this, and only to end: state
        // false with flyModeActive true goes on, the other three cases return.
        if (!flyModeEnabled && (state || !flyModeActive))
        {
            return;
        }

        if (turboEnabled && !state)
        {
            enableOrDisableTurbo(false);
        }

        // Set before the calls and events below, so a listener that reads it finds the new state.
        flyModeActive = state;
        if (state)
        {
            // The last flight ended somewhere on their way up and down.
            resetLimbsPositons();
        }

        // The character takes the air speed for its control and the other way round: levels are tuned to that.
        playerManager?.enableOrDisableFlyingMode(state, flyForce, flyAirSpeed, flyAirControl, flyTurboSpeed);
        IKManager?.flyingModeState(state, IKInfo);
        (state ? eventOnStateEnabled : eventOnStateDisabled).Raise();
    }

    public void inputChangeTurboState(bool state)
    {
        if (flyModeActive)
        {
            enableOrDisableTurbo(state);
        }
    }

    /// <summary>
    /// Doesn't ask whether he flies, unlike inputChangeTurboState; a caller has to know that
    /// himself.
    /// </summary>
    public void enableOrDisableTurbo(bool state)
    {
        turboEnabled = state;
        playerManager?.enableOrDisableFlyModeTurbo(state);
    }

    public void resetLimbsPositons()
    {
        foreach (IKGoalsFlyPositions goal in IKInfo.IKGoals)
        {
            if (goal.position.IsAlive())
            {
                goal.position.LocalPosition = goal.originalLocalPosition;
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        // Without a playerController, or with one that the AI uses, nothing is written.
        if (playerManager is { usedByAI: false })
        {
            kept.put("is on", flyModeActive);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // Switches only on a difference, since starting a flight anew would reset the limbs and
        // raise the event again.
        if (flyModeActive != kept.isTrue("is on"))
        {
            enableOrDisableFlyingMode(!flyModeActive);
        }
    }

    protected override void OnCreate()
    {
        savedProgress.restore(this);
        foreach (IKGoalsFlyPositions goal in IKInfo.IKGoals)
        {
            goal.originalLocalPosition = goal.position.OrNull()?.LocalPosition ?? Vector3.Zero;
        }
    }

    protected override void OnStep()
    {
        if (!flyModeActive)
        {
            return;
        }

        // Being dead or having his body claimed costs him the turbo, but the flight goes on.
        if (turboEnabled && playerManager?.isFree(claims.body | claims.dead) == false)
        {
            enableOrDisableTurbo(false);
        }

        float wave = Time.Wave(limbsMovementSpeed);
        foreach (IKGoalsFlyPositions goal in IKInfo.IKGoals)
        {
            if (goal.position.IsAlive())
            {
                // The wave is added to the present place, not to the resting one, so it acts as a
                // speed and drift can build up. The step is capped: with a wave of 0.5 and an
                // amount of 0.1 the target lies 0.05 away, but at a smooth of 1 and a step of 0.02
                // seconds the limb moves 0.02.
                Vector3 place = goal.position.Position;
                goal.position.Position = Maths.MoveTowards(
                    place, place + (Transform.Up * (wave * goal.limbMovementAmount)), Time.Delta * limbsMovementSmooth);
            }
        }
    }

    protected override void OnDisable()
    {
        // Otherwise the character and its IK would stay in flying mode with nobody to move the
        // limbs.
        if (flyModeActive)
        {
            enableOrDisableFlyingMode(false);
        }
    }

    public sealed class IKFlyInfo
    {
        public List<IKGoalsFlyPositions> IKGoals = [];
        public List<IKHintsFlyPositions> IKHints = [];
    }

    public sealed class IKGoalsFlyPositions
    {
        public string Name = "";
        public IkGoal limb;
        public Transform? position;

        /// <summary>How high this limb floats.</summary>
        public float limbMovementAmount;

        /// <summary>
        /// Filled in OnCreate; zero for a goal without a transform, which resetLimbsPositons skips.
        /// </summary>
        [NotLevelData]
        public Vector3 originalLocalPosition;
    }

    public sealed class IKHintsFlyPositions
    {
        public string Name = "";
        public IkHint limb;
        public Transform? position;
    }
}
