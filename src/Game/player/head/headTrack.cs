/*
 * Turns the character's look step by step toward a nearby target or the camera's point. OnFrame
 * turns the pivot for the opposite point; OnPose checks whether the character may look, takes a
 * point from the targets or else from the glance, and eases direction and weights toward it. When
 * looking isn't allowed, the direction stays and the weights fade, so the head lets go smoothly.
 * The parts read headPosition and the weights from here, and the pause lives in the targets.
 */
namespace Tarnwick.Game;

/// <summary>Turns head and chest to what is worth a look, or to where the camera looks.</summary>
public sealed partial class headTrack : Component
{
    [Part] internal readonly headTargets targets = new();
    [Part] internal readonly headRange range = new();
    [Part] internal readonly cameraGlance glance = new();

    /// <summary>
    /// The getters of these partners turn a destroyed object into null, so the code below can do
    /// with null checks.
    /// </summary>
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }

    public float headWeight = 1f;
    public float bodyWeight = 0.4f;

    /// <summary>How fast the look follows, and how fast head and body join in.</summary>
    public float rotationSpeed = 3f;
    public float weightChangeSpeed = 2f;

    /// <summary>Other components move it around, and put it back.</summary>
    public bool useHeadTrackTarget;
    public Transform? headTrackTargeTransform;

    private Transform? head;
    private float headHeight;
    private Transform? headTrackTargetParent;
    private Vector3 originalHeadTrackTargetTransformPosition;
    private Vector3 currentDirectionToLook;
    private float currentHeadWeight;
    private float currentbodyWeight;

    /// <summary>
    /// Reckoned from the root and a fixed height, not from the bone, so that the look doesn't shift
    /// the point from which it is measured.
    /// </summary>
    internal Vector3 headPosition => Transform.Position + (Transform.Up * headHeight);

    public Transform? getHeadTrackTargetTransform() => headTrackTargeTransform.OrNull();

    public Transform? getHeadTrackTargetParent() => headTrackTargetParent.OrNull();

    public Vector3 getOriginalHeadTrackTargetPosition() => originalHeadTrackTargetTransformPosition;

    public void setHeadTransform(Transform? newHead) => head = newHead;

    public void searchHead() => head = animator?.Bone(HumanBone.Head);

    protected override void OnStart()
    {
        if (!head.IsAlive())
        {
            searchHead();
        }

        // Without a head the height is 0, and looks start at the root.
        headHeight = head.IsAlive() ? Vector3.Distance(Transform.Position, head.Position) : 0f;
        glance.begin();
        if (useHeadTrackTarget && headTrackTargeTransform.IsAlive())
        {
            originalHeadTrackTargetTransformPosition = headTrackTargeTransform.LocalPosition;
            headTrackTargetParent = headTrackTargeTransform.Parent;
        }
    }

    protected override void OnFrame() => glance.turnOpposite();

    protected override void OnPose(Animator posed)
    {
        // Unseen, everything stands still: neither direction nor weights move on, and they
        // continue from the same values later.
        if (!onlookers.see(Transform))
        {
            return;
        }

        bool looks = canLook() && !targets.isPaused;
        (Vector3 Place, float Head, float Body)? found = looks ? targets.find() ?? glance.find() : null;
        if (looks)
        {
            // Comes after find, so the new pick counts from the next pose on.
            targets.getClosestTarget();
            // Without a point, the camera look brings the head back to the front; otherwise the
            // direction shrinks toward zero.
            Vector3 wanted = found is { } seen ? seen.Place - headPosition
                : glance.lookInCameraDirection ? Transform.Forward : Vector3.Zero;
            currentDirectionToLook = Maths.Lerp(currentDirectionToLook, wanted, Time.Delta * rotationSpeed);
        }

        // A missing point means a goal of 0. At speed 2 and 0.02 seconds, a weight of 1 falls to
        // 0.96 and then to about 0.92.
        currentHeadWeight = Maths.Lerp(currentHeadWeight, found?.Head ?? 0f, Time.Delta * weightChangeSpeed);
        currentbodyWeight = Maths.Lerp(currentbodyWeight, found?.Body ?? 0f, Time.Delta * weightChangeSpeed);
        if (currentHeadWeight > 0.001f && currentDirectionToLook != Vector3.Zero)
        {
            // The body's share is multiplied by the head's, so both vanish together: 0.4 at a head
            // weight of 0.5 gives 0.2.
            posed.SetLookAtWeight(1f, currentbodyWeight * currentHeadWeight, currentHeadWeight);
            posed.SetLookAtPosition(headPosition + currentDirectionToLook);
        }
        else
        {
            // Reached once the head has let go, so a pause doesn't stop the choice of targets in
            // the middle of a look.
            targets.pauseWithoutAny(glance.lookInCameraDirection);
        }
    }

    /// <summary>
    /// A character without a controller may look at any time. With one, claimed legs, claimed hands
    /// that carry nothing, or first person forbid it before aiming is considered.
    /// </summary>
    private bool canLook()
    {
        if (playerControllerManager is not { } character || !character.IsAlive())
        {
            return true;
        }

        // Whoever carries something looks around as ever.
        bool isBusy = !character.isFree(claims.legs) || (!character.isFree(claims.hands) && Get<grabObjects>()?.isGrabbedObject() != true);
        if (isBusy || character.firstPersonActive)
        {
            return false;
        }

        // Even a small remaining weight counts as taken, so the head isn't free until the other
        // system has let go completely.
        bool isHeadFree = (IKManager?.currentHeadWeight ?? 0f) == 0f;
        bool keepsWeapon = character.checkToKeepWeaponAfterAimingWeaponFromShooting;
        // Aiming without keeping the weapon, the head may look only if free fire doesn't tie it to
        // the camera. When the weapon is kept, only a free head counts, aiming or not.
        return (isHeadFree && (!character.isPlayerAiming() || keepsWeapon))
            || (!character.hasToLookInCameraDirectionOnFreeFire() && !keepsWeapon);
    }
}
