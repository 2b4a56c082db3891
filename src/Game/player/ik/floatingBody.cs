/*
 * Gives a floating figure its drifting limbs and its lean, and puts the figure's transform at its
 * rest place or tilts it for other parts of the IK system. rememberRest has to run first: it finds
 * that transform and stores its parent, its place and the hips, and without it rest and lean do
 * nothing. setIKBodyState picks a named state and sets the goals; lead then moves weights, targets
 * and lean a step at a time. Switching off only starts the way back, and IKBodyInfoActive falls
 * once the limbs' weights are zero and the body is upright.
 */
namespace Tarnwick.Game;

/// <summary>While a character floats, its hands and feet drift and its body leans with the movement.</summary>
public sealed class floatingBody : ComponentPart<IKSystem>
{
    /// <summary>
    /// Used only outside 3D movement: full forward input lowers a limb's target by 0.125, full
    /// backward input raises it as much.
    /// </summary>
    private const float SinkingShare = 0.125f;

    [BeginsAnew("limbs follow the body")] public List<IKSystem.IKBodyInfoState> IKBodyInfoStateList = [];

    private IKSystem.IKBodyInfoState? currentIKBodyInfoState;
    private bool disablingIKBodyInfoActive;
    private Transform? body;

    /// <summary>What carries the body, unless that lies as a ragdoll: then nobody else moves it.</summary>
    private Transform? carrier;
    private Vector3 bodyRest;

    /// <summary>The body turns about its hips, as seen from where it hangs.</summary>
    private Vector3 centre;
    private bool isLeaning;

    /// <summary>The body floats, or comes back from that.</summary>
    public bool IKBodyInfoActive { get; private set; }

    public void setIKBodyState(bool state, string IKBodyStateName)
    {
        // Of states with the same name the last one counts. An unknown name keeps the current
        // state, so a wrong name can still switch that one on or off.
        currentIKBodyInfoState = IKBodyInfoStateList.FindLast(known => known.Name == IKBodyStateName) ?? currentIKBodyInfoState;
        if (currentIKBodyInfoState == null)
        {
            return;
        }

        // Switching off leaves this flag alone, as lead has to go on running until the limbs are
        // back.
        IKBodyInfoActive |= state;
        disablingIKBodyInfoActive = !state;
        foreach (IKSystem.IKBodyInfo limb in currentIKBodyInfoState.IKBodyInfoList)
        {
            limb.IKBodyWeigthTarget = state ? 1f : 0f;
            if (state && limb.targetToFollow.IsAlive() && Owner.animator.IsAlive())
            {
                // The target begins where the animation has the limb and drifts from there, so the
                // limb isn't pulled to wherever the target was left.
                limb.targetToFollow.Position = Owner.animator.GoalPosition(limb.IKGoal);
            }
        }
    }

    internal void rememberRest()
    {
        body = Owner.IKBodyCOM.OrNull() ?? Owner.animator?.Bone(HumanBone.Hips)?.Object.GetInParents<ModelInstance>()?.Transform;
        if (body != null)
        {
            // rest and lean compare the parent with this one; a different parent means that the
            // body isn't theirs to move.
            carrier = body.Parent;
            bodyRest = body.LocalPosition;
            // Without hips the centre is zero, and the body turns about its own origin.
            centre = Owner.animator?.Bone(HumanBone.Hips) is { } hips ? body.ToLocalPoint(hips.Position) : Vector3.Zero;
        }

        foreach (IKSystem.IKBodyInfoState state in IKBodyInfoStateList)
        {
            state.IKBodyInfoList.ForEach(
                static limb => limb.originalPosition = limb.targetToFollow.OrNull()?.LocalPosition ?? Vector3.Zero);
        }
    }

    internal void straightenInFirstPerson()
    {
        if (isLeaning && !Owner.isThirdPersonView)
        {
            // A part of 1 goes all the way in one call, which also clears isLeaning.
            lean(Quaternion.Identity, 1f);
        }
    }

    internal void lead()
    {
        if (!IKBodyInfoActive || currentIKBodyInfoState is not { } state
            || Owner.playerControllerManager is not { } character || !character.IsAlive())
        {
            return;
        }

        // On the ground the weights and the lean go back, but the state stays active unless it was
        // switched off: who leaves the ground again floats on without another call.
        bool floats = !character.playerOnGround && !disablingIKBodyInfoActive;
        Vector2 input = character.axisValues;
        bool isAtRest = !isLeaning;
        foreach (IKSystem.IKBodyInfo limb in state.IKBodyInfoList)
        {
            // The compound operator doesn't short-circuit, so each limb is moved even when an
            // earlier one is still away from rest.
            isAtRest &= !lead(state, limb, floats, input, character.isPlayerMovingOn3dWorld());
        }

        float speed = character.movementSpeedIncreased && state.increaseRotationAmountWhenHigherSpeed
            ? state.increasedIKBodyCOMRotationSpeed
            : state.IKBodyCOMRotationSpeed;
        lean(floats ? leanOf(state, character, input) : Quaternion.Identity, Time.Delta * speed);
        // isAtRest was read before this step's lean, so the flag falls one call after the body has
        // come upright.
        IKBodyInfoActive = !(disablingIKBodyInfoActive && isAtRest);
    }

    /// <summary>False once the limb is back with the animation.</summary>
    private bool lead(IKSystem.IKBodyInfoState state, IKSystem.IKBodyInfo limb, bool floats, Vector2 input, bool isIn3D)
    {
        if (!limb.IKBodyPartEnabled || limb.targetToFollow.OrNull() is not { } target)
        {
            // A limb that is switched off or has no target counts as back; otherwise it would keep
            // the state active.
            return false;
        }

        limb.bodyPartBusy = limb.isHand && Owner.usingHands;
        // A hand that is needed elsewhere gives up its weight at its own speed, and its target
        // stands still until it is free.
        float goal = floats && !limb.bodyPartBusy ? limb.IKBodyWeigthTarget : 0f;
        limb.currentIKWeight = Maths.MoveTowards(
            limb.currentIKWeight, goal, Time.Delta * (limb.bodyPartBusy ? state.busyBodyPartWeightLerpSpeed : limb.weightLerpSpeed));
        if (!limb.bodyPartBusy)
        {
            target.LocalPosition = Maths.Lerp(
                target.LocalPosition, limb.originalPosition + drift(limb, input, isIn3D), Time.Delta * limb.limbsMovementSpeed);
        }

        if (limb.currentIKWeight > 0f)
        {
            Owner.limbs.blend(limb.IKGoal, target, limb.currentIKWeight);
        }

        return limb.currentIKWeight > 0f;
    }

    private Vector3 drift(IKSystem.IKBodyInfo limb, Vector2 input, bool isIn3D)
    {
        float pace = input == Vector2.Zero ? limb.limbVerticalMovementSpeed : limb.slowLimbVerticalMovementSpeed;
        float height = Time.Wave(pace, limb.useSin ? 0f : MathF.PI / 2f) * limb.limbMovementAmount;
        // In 3D the limbs trail behind the input on both axes. Otherwise input to either side
        // pulls them back: input (-0.5, 1) gives (0, height - 0.125, -0.5).
        Vector3 way = isIn3D ? new Vector3(-input.X, height, -input.Y)
            : new Vector3(0f, height - (SinkingShare * input.Y), -MathF.Abs(input.X));
        way.X = Maths.Clamp(way.X, limb.minClampPosition.X, limb.maxClampPosition.X);
        // The clamp vectors have two components, and their Y bounds the way along Z. The height
        // isn't clamped.
        way.Z = Maths.Clamp(way.Z, limb.minClampPosition.Y, limb.maxClampPosition.Y);
        return way;
    }

    private Quaternion leanOf(IKSystem.IKBodyInfoState state, playerController character, Vector2 input)
    {
        if (!character.isFree(claims.armed))
        {
            return Quaternion.Identity;
        }

        bool isFast = state.increaseRotationAmountWhenHigherSpeed && character.movementSpeedIncreased;
        float side = isFast ? state.increasedIKBodyCOMRotationAmountX : state.IKBodyCOMRotationAmountX;
        float forward = isFast ? state.increasedIKBodyComRotationAmountY : state.IKBodyComRotationAmountY;
        // Outside 3D only the pitch changes, by the X amount, and input to either side counts
        // against forward input: (0.5, 1) with an amount of 20 gives (1 - 0.5) * 20 = 10 degrees.
        return Rotation.Euler(character.isPlayerMovingOn3dWorld()
            ? new Vector3(input.Y * forward, 0f, input.X * side)
            : new Vector3((input.Y - MathF.Abs(input.X)) * side, 0f, 0f));
    }

    /// <summary>Puts the figure where its legs hold it, and hands it over. Null while it lies as a ragdoll.</summary>
    internal Transform? rest()
    {
        if (body == null || !body.IsAlive() || body.Parent != carrier)
        {
            return null;
        }

        (body.LocalPosition, body.LocalRotation) = (bodyRest, Quaternion.Identity);
        return body;
    }

    /// <summary>Leans the whole body about its hips.</summary>
    /// <param name="goal">As seen from the character.</param>
    /// <param name="part">Of the way there.</param>
    /// <param name="height">Metres by which the hips are higher than on the legs.</param>
    internal void lean(Quaternion goal, float part, float height = 0f)
    {
        if (body == null || !body.IsAlive() || body.Parent != carrier)
        {
            // Cleared here too, or lead would wait without end for a lean that nobody can take
            // back.
            isLeaning = false;
            return;
        }

        if (!isLeaning && goal == Quaternion.Identity)
        {
            return;
        }

        Quaternion leaned = Rotation.Slerp(body.LocalRotation, goal, part);
        // A share of the remaining way never quite arrives, so a body that is nearly upright is
        // set exactly upright and the lean ends.
        isLeaning = goal != Quaternion.Identity || !Maths.Approximately(leaned, goal);
        body.LocalRotation = isLeaning ? leaned : goal;
        // Moves the origin so that the hips stay put. With the centre at (0, 1, 0), half a turn
        // about X takes it to (0, -1, 0); the body moves by (0, 2, 0), and the hips are at height
        // 1 again.
        body.LocalPosition = bodyRest + centre - Vector3.Transform(centre, body.LocalRotation) + (Vector3.UnitY * height);
    }
}
