/*
 * Carries a piece from take through drag to letGo, which puzzleSystem calls for its touches. take
 * first offers the piece to puzzleGuides; if that accepts, drag and letGo hand over to it and the
 * body, distance and material here stay untouched. Otherwise the piece follows the point under the
 * pointer at a kept distance. The inputs for turning and distance set state that the next drag
 * reads. What take changes on the body and collider, letGo puts back.
 */
namespace Tarnwick.Game;

/// <summary>Holds one piece at a time under the pointer, at its distance from the eyes.</summary>
[ActsOnce]
public sealed class puzzleHand : ComponentPart<puzzleSystem>
{
    private const float FramesASecond = 60f;

    /// <summary>Metres before the eyes: nearer nobody could see what he holds.</summary>
    private const float Nearest = 0.4f;

    private SceneObject? currentGrabbedObject;
    private Rigidbody? body;
    private Collider? grabbedObjectCollider;
    private SurfaceMaterial? originalGrabbedColliderMaterial;
    private BodyConstraints originalConstraints;
    private float currentDistanceGrabbedObject;
    private bool rotatingObject;
    private bool isGuided;
    /// <summary>
    /// 1 moves the piece farther, -1 nearer, 0 keeps its distance.
    /// </summary>
    private int holdDirection;
    /// <summary>
    /// Past this time holdDirection no longer counts. It is infinite for the buttons, whose release
    /// sets the direction to 0 instead.
    /// </summary>
    private double notchEnds;
    private Routine? resetObjectRotationCoroutine;

    /// <summary>Fingers close round a piece, and let go of it.</summary>
    public AudioClip? takeSound;
    public AudioClip? letGoSound;

    public LayerMask layer;

    /// <summary>Metres; above 0.</summary>
    public float maxRaycastDistance;

    /// <summary>The speed of a piece for each metre to the pointer.</summary>
    public float dragVelocity = 8f;
    public bool freezeRotationWhenGrabbed;
    public bool objectCanBeRotated;

    /// <summary>Degrees in a 60th of a second.</summary>
    public float rotateSpeed;
    public bool horizontalRotationEnabled = true;
    public bool verticalRotationEnabled = true;

    /// <summary>A held piece turns its back to the player.</summary>
    public bool rotateToCameraInFixedPosition;
    public float rotationSpeed;

    /// <summary>Metres a second, nearer and farther.</summary>
    public float changeHoldDistanceSpeed = 2f;
    public bool useColliderMaterialWhileGrabbed;
    public SurfaceMaterial? grabbedColliderMaterial;

    internal bool isTurning => rotatingObject;

    public void inputSetRotateObjectState(bool state)
    {
        if (Owner.usingPuzzle && objectCanBeRotated && currentGrabbedObject.IsAlive())
        {
            rotatingObject = state;
            // While the player turns the piece, physics may not. Afterwards its rotation stays
            // frozen only if freezeRotationWhenGrabbed asks for it.
            freeze(state || freezeRotationWhenGrabbed);
        }
    }

    public void inputIncreaseObjectHolDistanceByButton(bool state) => moveHold(state ? 1 : 0, double.PositiveInfinity);

    public void inputDecreaseObjectHolDistanceByButton(bool state) => moveHold(state ? -1 : 0, double.PositiveInfinity);

    /// <summary>
    /// True is farther, false nearer. As the flag gives the direction, no call marks the end, so
    /// the move runs out by itself.
    /// </summary>
    public void inputSetObjectHolDistanceByMouseWheel(bool state) => moveHold(state ? 1 : -1, Time.Now + pace.SecondsOfANotch);

    public void inputResetPuzzle()
    {
        if (!Owner.usingPuzzle || !Owner.pieces.canResetObjectsWhileUsing || Owner.puzzleSolved)
        {
            return;
        }

        // With a piece in the hand only its rotation goes back; with none, the whole table is
        // reset.
        if (currentGrabbedObject.IsAlive())
        {
            resetCurrentObjectRotation();
        }
        else
        {
            Owner.pieces.resetObjects();
        }
    }

    public void resetCurrentObjectRotation()
    {
        // Two routines at once would both turn the piece in each frame.
        StopRoutine(resetObjectRotationCoroutine);
        if (currentGrabbedObject.IsAlive())
        {
            resetObjectRotationCoroutine = StartRoutine(turnBack(currentGrabbedObject));
        }
    }

    internal SceneObject? take(Touch pointer)
    {
        // A second touch gets nothing while a piece is held, but a held piece that was destroyed
        // does not block the next. The hit may be on a part of a piece; canBeDragged finds the
        // piece itself.
        if (currentGrabbedObject.IsAlive() || !Owner.pointers.find(pointer.Position, layer, maxRaycastDistance, out RayHit hit)
            || Owner.canBeDragged(hit.Object) is not { } piece)
        {
            return null;
        }

        currentGrabbedObject = piece;
        Owner.playSound(takeSound);
        isGuided = Owner.guides.take(piece, pointer);
        if (isGuided)
        {
            return piece;
        }

        currentDistanceGrabbedObject = Owner.pointers.depthOf(piece.Transform.Position);
        body = piece.Get<Rigidbody>();
        if (body != null)
        {
            // Must come before freeze, which builds its constraints from this value.
            originalConstraints = body.Constraints;
            body.Velocity = Vector3.Zero;
            freeze(freezeRotationWhenGrabbed);
        }

        grabbedObjectCollider = piece.Get<Collider>();
        if (useColliderMaterialWhileGrabbed && grabbedObjectCollider != null && grabbedColliderMaterial != null)
        {
            originalGrabbedColliderMaterial = grabbedObjectCollider.Material;
            grabbedObjectCollider.Material = grabbedColliderMaterial;
        }

        return piece;
    }

    internal void drag(SceneObject piece, Touch pointer)
    {
        if (isGuided)
        {
            Owner.guides.drag(pointer);
            return;
        }

        // At 2 metres a second and a frame of 0.02 seconds, the distance changes by 0.04 metres.
        float distance = currentDistanceGrabbedObject + ((Time.Now > notchEnds ? 0 : holdDirection) * Time.Delta * changeHoldDistanceSpeed);
        // A piece taken nearer than Nearest is not pushed away: taken at 0.25, its lower bound is
        // 0.25, and once moved out to 0.3 it is 0.3. The upper bound is at least Nearest, so the
        // bounds cannot cross.
        currentDistanceGrabbedObject = Maths.Clamp(
            distance, MathF.Min(Nearest, currentDistanceGrabbedObject), MathF.Max(maxRaycastDistance, Nearest));
        Vector3 way = Owner.pointers.placeAt(pointer.Position, currentDistanceGrabbedObject) - piece.Transform.Position;
        if (body.IsAlive())
        {
            // The speed shrinks with the way left: half a metre off at a dragVelocity of 8 gives 4
            // metres a second, so the piece slows as it arrives.
            body.Velocity = way * dragVelocity;
        }

        if (rotatingObject)
        {
            // Makes the turn independent of the frame rate: with the stick at 1 and a rotateSpeed
            // of 2, a frame turns 2 degrees at 60 frames a second and 4 at 30.
            Vector2 axis = Owner.pointers.stick * (rotateSpeed * Time.Delta * FramesASecond);
            piece.Transform.LocalRotation *= Rotation.Euler(
                verticalRotationEnabled ? axis.Y : 0f, horizontalRotationEnabled ? -axis.X : 0f, 0f);
        }
        else if (rotateToCameraInFixedPosition && Owner.pointers.view.IsAlive())
        {
            Quaternion target = Rotation.Look(Owner.pointers.view.Transform.Forward, Physics.UpOf(Owner.pointers.user.OrNull() ?? Object));
            piece.Transform.Rotation = Rotation.Slerp(piece.Transform.Rotation, target, Time.Delta * rotationSpeed);
        }
    }

    internal void letGo()
    {
        Owner.playSound(letGoSound);
        if (isGuided)
        {
            isGuided = false;
            currentGrabbedObject = null;
            Owner.guides.letGo();
            return;
        }

        // Otherwise the routine would go on turning a piece that is no longer held.
        StopRoutine(resetObjectRotationCoroutine);
        if (body.IsAlive())
        {
            body.Constraints = originalConstraints;
        }

        if (originalGrabbedColliderMaterial != null && grabbedObjectCollider.IsAlive())
        {
            grabbedObjectCollider.Material = originalGrabbedColliderMaterial;
        }

        // If this stayed, a later piece taken without a change of material would be given this
        // one's.
        originalGrabbedColliderMaterial = null;
        currentGrabbedObject = null;
        rotatingObject = false;
        holdDirection = 0;
    }

    private void freeze(bool state)
    {
        if (body.IsAlive())
        {
            body.Constraints = state ? originalConstraints | BodyConstraints.FreezeRotation : originalConstraints;
        }
    }

    private void moveHold(int direction, double end)
    {
        if (Owner.usingPuzzle && currentGrabbedObject.IsAlive())
        {
            (holdDirection, notchEnds) = (direction, end);
        }
    }

    private IEnumerator<Wait> turnBack(SceneObject piece)
    {
        const float Near = 0.2f;
        // Identity if no start was remembered for the piece.
        Quaternion target = Owner.pieces.findRotation(piece);
        while (piece.IsAlive() && Rotation.Angle(piece.Transform.Rotation, target) > Near)
        {
            // Here rotateSpeed sets a share of the angle left, not degrees: 5 at 0.02 seconds
            // takes a tenth, so 10 degrees become 9, then 8.1. The steps keep shrinking, which is
            // why the loop ends at Near and not at 0.
            piece.Transform.Rotation = Rotation.Slerp(piece.Transform.Rotation, target, Time.Delta * rotateSpeed);
            yield return Wait.NextFrame;
        }
    }
}
