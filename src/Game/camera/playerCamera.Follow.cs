namespace Tarnwick.Game;

/// <summary>Staying with the character, alive or dead.</summary>
public sealed partial class playerCamera
{
    /// <summary>Speeds of the rig are told for physics steps of this length.</summary>
    private const float UsualStep = 0.02f;

    /// <summary>Metres that the rig sinks to look at somebody who lies on the ground.</summary>
    private const float DepthAtHips = 1f / 1.5f;

    private bool smoothFollow;

    /// <summary>How far the rig still is from where it belongs, on its way to the hips or back.</summary>
    private Vector3 wayToTarget;

    /// <summary>Metres a second; what moves faster than people do has been put there.</summary>
    private Vector3 targetVelocity;
    private Vector3 lastPlaceOfTarget;

    /// <summary>The time step; in slow motion the real one, if the rig keeps its pace.</summary>
    public float getCurrentDeltaTime() =>
        regularMovementOnBulletTime ? Time.Delta * Tarnwick_Utils.getCurrentDeltaTime() : Time.Delta;

    public void death(bool state, bool followHips)
    {
        dead = state;
        headBobManager.OrNull()?.playerAliveOrDead(state);
        if (firstPersonActive || (state && !followHips) || !playerControllerGameObject.IsAlive())
        {
            return;
        }

        Transform character = playerControllerGameObject.Transform;
        smoothFollow = state;
        targetToFollow = state ? mainAnimator.OrNull()?.Bone(HumanBone.Hips) ?? character : character;
        wayToTarget = Transform.Position - placeAtTarget(targetToFollow);
    }

    public void setTargetToFollow(Transform newTargetToFollow)
    {
        targetToFollow = newTargetToFollow;
        wayToTarget = Vector3.Zero;
        Transform.Position = newTargetToFollow.Position;
    }

    public void setOriginalTargetToFollow()
    {
        if (playerControllerGameObject.IsAlive())
        {
            setTargetToFollow(playerControllerGameObject.Transform);
        }
    }

    /// <summary>Makes the character and its camera rig children of something that moves, or lets go of it.</summary>
    public void setPlayerAndCameraParent(Transform? newParent)
    {
        bool standsUpright = (playerControllerManager.OrNull()?.currentNormal ?? Vector3.UnitY) == Vector3.UnitY;
        if (playerControllerGameObject.IsAlive())
        {
            carry(playerControllerGameObject.Transform, newParent, standsUpright);
        }

        carry(Transform, newParent, standsUpright);
    }

    private static void carry(Transform passenger, Transform? newParent, bool standsUpright)
    {
        passenger.Parent = newParent;
        if (newParent == null && standsUpright)
        {
            passenger.EulerAngles = new Vector3(0f, passenger.EulerAngles.Y, 0f);
        }
    }

    /// <summary>The part of a way that is made in this time, when each physics step makes the given part of what is left.</summary>
    private static float share(float partInStep, float deltaTime) =>
        1f - MathF.Pow(1f - Maths.Clamp01(partInStep), deltaTime / UsualStep);

    /// <summary>The same for a way that is made at this rate a second.</summary>
    private static float glide(float rate, float deltaTime) => 1f - MathF.Exp(-rate * deltaTime);

    private void movePivot(float deltaTime)
    {
        if (isCameraTypeFree() && !dead && !usedByAI)
        {
            pivotCameraTransform!.LocalPosition = Maths.Lerp(
                pivotCameraTransform.LocalPosition, currentState.pivotPositionOffset, glide(movementLerpSpeed, deltaTime));
        }
    }

    private void followTarget(float deltaTime)
    {
        if (!targetToFollow.IsAlive())
        {
            return;
        }

        if (deltaTime > 0f)
        {
            Vector3 velocity = (targetToFollow.Position - lastPlaceOfTarget) / deltaTime;
            lastPlaceOfTarget = targetToFollow.Position;
            targetVelocity = velocity.Length() > 30f ? Vector3.Zero : Maths.Lerp(targetVelocity, velocity, glide(20f, deltaTime));
        }

        // What is left of the way shrinks, wherever the target goes meanwhile.
        wayToTarget = Maths.MoveTowards(wayToTarget, Vector3.Zero, MathF.Max(wayToTarget.Length(), 1f) * deltaTime);
        Transform.Position = placeAtTarget(targetToFollow) + wayToTarget;
    }

    private Vector3 placeAtTarget(Transform target) =>
        usedByAI || !isCameraTypeFree() ? target.Position
        : smoothFollow ? target.Position - (Vector3.UnitY * DepthAtHips)
        : target.Position + Transform.ToWorldDirection(currentState.pivotParentPossitionOffset);
}
