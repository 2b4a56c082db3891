/*
 * Steers the animator's look-at from two sources: the targets nearby and, if they give nothing,
 * the camera. OnFrame turns the pivot for the opposite point; OnPose then applies the weights,
 * lets follow ask the sources and moves the direction on. Direction and weights are eased from
 * frame to frame, so the head doesn't jump when the source changes. With no target, no camera look
 * and a direction that has faded, the component pauses itself until a newly added target calls
 * wake.
 */
namespace Tarnwick.Game;

/// <summary>
/// Turns a character's head, and a little of its body, to the nearest thing that is worth a look; else to where its camera looks.
/// </summary>
public sealed partial class headTrack : Component
{
    /// <summary>
    /// Compared with a squared length, so it stands for a direction shorter than about 0.003.
    /// </summary>
    private const float Nothing = 1e-5f;

    [Part] internal readonly lookTargets targets = new();
    [Part] internal readonly cameraGaze view = new();

    [Partner] public playerController? playerControllerManager;
    [Partner] public playerCamera? playerCameraManager;
    [Partner] public otherPowers? powersManager;
    [Partner] public Animator? animator;

    /// <summary>Rates at which the direction and the weights follow.</summary>
    public float rotationSpeed = 3f;
    public float weightChangeSpeed = 2f;

    /// <summary>Other components move it to lead the head.</summary>
    public Transform? headTrackTargeTransform;

    private float headHeight;
    private float headPull;
    private float bodyPull;
    private Vector3 direction;

    public Transform? head { get; private set; }

    /// <summary>Nothing to see: it costs nothing until something comes near.</summary>
    public bool headTrackPaused { get; private set; }

    public Transform? headTrackTargetParent { get; private set; }

    public Vector3 originalHeadTrackTargetTransformPosition { get; private set; }

    public Transform? getHeadTrackTargetTransform() => headTrackTargeTransform.OrNull();

    public Transform? getHeadTrackTargetParent() => headTrackTargetParent.OrNull();

    public Vector3 getOriginalHeadTrackTargetPosition() => originalHeadTrackTargetTransformPosition;

    public void setHeadTransform(Transform newHead) => head = newHead;

    public void searchHead() => head = animator.OrNull()?.Bone(HumanBone.Head);

    internal void wake() => headTrackPaused = false;

    protected override void OnStart()
    {
        // A head that was set before the start is kept.
        if (head == null)
        {
            searchHead();
        }

        // Measured once; the eyes are later placed this far above the root, wherever the animation
        // moves the head bone. Without a head, 1.6 is used.
        headHeight = head.IsAlive() ? Vector3.Distance(Transform.Position, head.Position) : 1.6f;
        headTrackTargetParent = headTrackTargeTransform.OrNull()?.Parent;
        originalHeadTrackTargetTransformPosition = headTrackTargeTransform.OrNull()?.LocalPosition ?? Vector3.Zero;
        view.rememberStart();
    }

    protected override void OnFrame() => view.turnOppositePivot();

    protected override void OnPose(Animator posed)
    {
        if (headTrackPaused || playerControllerManager is not { } character || character.isPlayerOnFirstPerson() || !isFree(character))
        {
            // The weights go on fading while nothing is applied, so a later look starts from a low
            // pull instead of the old one.
            pull(0f, 0f);
            return;
        }

        // These are the weights of the last pose, as follow changes them only afterwards.
        posed.SetLookAtWeight(headPull, bodyPull);
        Vector3 eyes = Transform.Position + (Transform.Up * headHeight);
        posed.SetLookAtPosition(eyes + follow(eyes, character));
        // Waits for the direction to shrink, since choose isn't called during a pause: near must
        // already be empty, and dead targets are dropped there.
        headTrackPaused = targets.isEmpty && !view.lookInCameraDirection && direction.LengthSquared() < Nothing;
    }

    private Vector3 follow(Vector3 eyes, playerController character)
    {
        // Looks at the target chosen in the last pose; choose comes after it, so a new choice
        // shows one pose later. The camera is asked only when the targets give null.
        gazePoint? found = targets.look(eyes) ?? view.look(eyes, character);
        targets.choose();
        pull(found?.headWeight ?? 0f, found?.bodyWeight ?? 0f);
        // With the camera look on but no point found, the head returns to straight ahead. With it
        // off, the direction shrinks to zero, which allows the pause.
        Vector3 wanted = found is { } point ? point.position - eyes : view.lookInCameraDirection ? Transform.Forward : Vector3.Zero;
        return direction = Maths.Lerp(direction, wanted, Time.Delta * rotationSpeed);
    }

    private void pull(float headWeight, float bodyWeight)
    {
        headPull = Maths.Lerp(headPull, headWeight, Time.Delta * weightChangeSpeed);
        bodyPull = Maths.Lerp(bodyPull, bodyWeight, Time.Delta * weightChangeSpeed);
    }

    /// <summary>Whoever drives, uses something or aims has other things to look at.</summary>
    private static bool isFree(playerController character) =>
        character.canMove && !character.driving && !character.isUsingDevice() && !character.isPlayerAiming() && !character.isPlayerDead();
}
