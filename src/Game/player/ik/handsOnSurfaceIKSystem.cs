/*
 * Lays hands on the walls that rays find around the character, in two stages. OnStep asks whether
 * the hands are free, lets each handsToSurfaceInfo search for its wall and eases position,
 * rotation and weight towards the result; OnPose then gives the eased values to the animator.
 * Targets and eased values live in the handsToSurfaceInfo, while the timers for landing, getting
 * up and standing still are kept here for all hands together. Once playerIsBusy says so, the hands
 * drop without easing.
 */
namespace Tarnwick.Game;

/// <summary>Lays a free hand on a wall nearby. Whoever else needs the hands gets them at once.</summary>
[BeginsAnew("hands feel for the walls around them")]
public sealed partial class handsOnSurfaceIKSystem : Component
{
    private const float Unseen = 0.01f;

    [Partner] public Animator? animator { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    /// <summary>Whoever boxes keeps his fists up. For characters that always could, leave it out.</summary>
    public closeCombatSystem? closeCombatManager;

    public bool adjustHandsToSurfaces;
    public LayerMask layerToAdjustHandsToSurfaces;
    public List<handsToSurfaceInfo> handsToSurfaceInfoList = [];
    public float movementSpeedLerpSpeed = 2f;

    /// <summary>Seconds without walls after landing and after getting up.</summary>
    public float waitTimeAfterGroundToCheckSurface = 1.5f;
    public float waitTimeAfterCrouchToCheckSurface = 1.5f;
    public float weightLerpSpeed = 6f;

    /// <summary>Seconds after which a hand comes down from its wall while one stands. 0: it stays.</summary>
    public float secondsOfRest = 2.5f;

    /// <summary>Metres along each axis from the character's middle.</summary>
    public float maxHandsDistance = 3f;

    /// <summary>With more input than that, a hand on a wall goes at its walking speed.</summary>
    public float minMovingInputToUseWalkSpeed = 0.5f;
    public float minIKWeightToUseWalkSpeed = 0.4f;

    /// <summary>A hand that stays on its wall strikes nobody.</summary>
    private closeCombatSystem? fists;
    private float originalWeightLerpSpeed;
    private float currentMovementSpeed;
    private bool wasOnGround = true;
    private bool wasCrouching;
    private double freeFrom;
    private double movedAt;

    public void setWeightLerpSpeedValue(float newValue) => weightLerpSpeed = newValue;

    /// <summary>
    /// Needs OnStart to have run: until then the stored speed is 0, and with that the weights would
    /// stand still.
    /// </summary>
    public void setOriginalWeightLerpSpeed() => weightLerpSpeed = originalWeightLerpSpeed;

    /// <summary>
    /// No character counts as busy too, which is why OnStep may use playerControllerManager without
    /// a null check after asking this.
    /// </summary>
    public bool playerIsBusy() => playerControllerManager is not { } character || !isUpright(character) || hasHandsFull;

    private bool hasHandsFull => (IKManager?.usingHands ?? false) || (closeCombatManager.OrNull()?.currentPlayerMode ?? false)
        || fists.OrNull() is { isStriking: true } or { stance.isUp: true };

    protected override void OnStart()
    {
        fists = Get<closeCombatSystem>();
        originalWeightLerpSpeed = weightLerpSpeed;
        handsToSurfaceInfoList.ForEach(hand => hand.rest(Transform));
    }

    protected override void OnStep()
    {
        if (!adjustHandsToSurfaces)
        {
            return;
        }

        if (playerIsBusy())
        {
            foreach (handsToSurfaceInfo hand in handsToSurfaceInfoList)
            {
                hand.letGo(Transform);
            }

            return;
        }

        // Called once a step and before the loop, because it compares with the state it stored
        // last time. Busy steps skip it, so a jump that starts and ends within them brings no
        // wait.
        bool isFree = noticeChanges(playerControllerManager!);
        var ground = Ground.Of(Object);
        foreach (handsToSurfaceInfo hand in handsToSurfaceInfoList)
        {
            hand.goAlong(ground, Time.Delta);
            hand.search(Transform, Physics, layerToAdjustHandsToSurfaces, isFree);
            // Needs the surfaceFound that search has just set, but the weight is still the last
            // step's, as move comes later.
            bool walks = playerControllerManager!.isPlayerMoving(minMovingInputToUseWalkSpeed) && hand.surfaceFound
                && hand.currentHandWeight > minIKWeightToUseWalkSpeed;
            currentMovementSpeed = Maths.Lerp(
                currentMovementSpeed, walks ? hand.walkingMovementSpeed : hand.movementSpeed, Time.Delta * movementSpeedLerpSpeed);
            // These are parts of the way that is left, not distances: with weightLerpSpeed 6 and a
            // step of 0.02 s the weight covers 0.12 of its gap, so from 0 towards 1 it goes 0.12,
            // then about 0.23.
            hand.move(Time.Delta * currentMovementSpeed, Time.Delta * hand.rotationSpeed, Time.Delta * weightLerpSpeed);
            // Easing comes ever closer to 0 without landing on it, so below Unseen the hand is put
            // on its waiting place, from where the next reach starts.
            if (hand.currentHandWeight < Unseen && !hand.surfaceFound)
            {
                hand.rest(Transform);
            }
        }
    }

    protected override void OnPose(Animator posed)
    {
        if (!adjustHandsToSurfaces || playerIsBusy())
        {
            return;
        }

        // The box is centred one unit above the character's position and cuts each world axis by
        // itself: with a reach of 3, a hand 4 to the side is posed at 3.
        Vector3 centre = Transform.Position + Transform.Up, reach = new(maxHandsDistance);
        foreach (handsToSurfaceInfo hand in handsToSurfaceInfoList)
        {
            if (hand.currentHandWeight >= Unseen)
            {
                posed.SetGoal(hand.IKGoal, Vector3.Clamp(hand.currentHandPosition, centre - reach, centre + reach),
                    hand.currentHandRotation, hand.currentHandWeight);
                posed.SetHint(hand.IKHint, hand.currentElbowPosition, hand.currentHandWeight);
            }
        }
    }

    private static bool isUpright(playerController character) =>
        !character.firstPersonActive && !character.isPlayerOnFFOrZeroGravityModeOn();

    /// <summary>True if walls count right now.</summary>
    private bool noticeChanges(playerController character)
    {
        bool isOnGround = character.playerOnGround, isCrouching = character.crouching;
        if (isOnGround && !wasOnGround)
        {
            freeFrom = Math.Max(freeFrom, Time.Now + waitTimeAfterGroundToCheckSurface);
        }

        if (wasCrouching && !isCrouching)
        {
            freeFrom = Math.Max(freeFrom, Time.Now + waitTimeAfterCrouchToCheckSurface);
        }

        (wasOnGround, wasCrouching) = (isOnGround, isCrouching);
        // The wait after landing counts as moving, so that rest is measured from its end. Landing
        // at 10 s and standing still with the default values, walls count from 11.5 s and the hand
        // comes down after 14 s.
        if (character.isPlayerMoving(0f) || Time.Now < freeFrom)
        {
            movedAt = Time.Now;
        }

        bool isTired = secondsOfRest > 0f && Time.Now > movedAt + secondsOfRest;
        return isOnGround && !isCrouching && !isTired && character.isFree(claims.hands) && Time.Now >= freeFrom;
    }
}
