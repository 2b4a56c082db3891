namespace Tarnwick.Game;

/// <summary>Staying with the character, alive or dead.</summary>
public sealed class cameraFollow : ComponentPart<playerCamera>
{
    /// <summary>Metres that the rig sinks to look at somebody who lies on the ground.</summary>
    private const float DepthAtHips = 1f / 1.5f;

    /// <summary>The part of a stumble that the eye follows in a second.</summary>
    private const float Steadiness = 8f;

    /// <summary>Metres; what is more is a way.</summary>
    private const float FarthestStumble = 0.3f;

    /// <summary>Metres a second; what moves faster than people do has been put there.</summary>
    private const float FastestOnFoot = 30f;

    /// <summary>After so long everything that glides is there.</summary>
    private const float SecondsToSettle = 2f;

    private bool smoothFollow;
    private Vector3 lastPlace;
    private Vector3 calm;

    /// <summary>How far the rig still is from where it belongs, on its way to the hips or back.</summary>
    private Vector3 wayToTarget;

    private Vector3 lastPlaceOfTarget;

    /// <summary>Where character and rig belong while something else carries them.</summary>
    private (Transform? Character, Transform? Rig)? home;

    public Transform? targetToFollow { get; private set; }

    /// <summary>Metres a second.</summary>
    internal Vector3 targetVelocity { get; private set; }

    internal Transform? carrier => home == null ? null : Transform.Parent;

    /// <summary>The time step in seconds; in slow motion the real one, if the rig keeps its pace.</summary>
    public float getCurrentDeltaTime() =>
        Owner.regularMovementOnBulletTime ? Time.RealDelta : Time.Delta;

    /// <summary>
    /// Of this picture, for ways that the camera goes by itself. The still one with which a loaded game begins shows their end: whoever
    /// crouched is seen from as low.
    /// </summary>
    internal float glideTime => Scene.Animation.IsSettling ? SecondsToSettle : getCurrentDeltaTime();

    /// <summary>Goes over to the hips of somebody who lies on the ground, or back to the character.</summary>
    internal void watchHips(bool state)
    {
        if (Owner.playerControllerGameObject.IsAlive())
        {
            Transform character = Owner.playerControllerGameObject.Transform;
            smoothFollow = state;
            targetToFollow = state ? Owner.mainAnimator.OrNull()?.Bone(HumanBone.Hips) ?? character : character;
            wayToTarget = Transform.Position - placeAtTarget(targetToFollow);
            lastPlaceOfTarget = targetToFollow.Position;
        }
    }

    public void setTargetToFollow(Transform newTargetToFollow)
    {
        targetToFollow = newTargetToFollow;
        wayToTarget = Vector3.Zero;
        Transform.Position = newTargetToFollow.Position;
    }

    public void setOriginalTargetToFollow()
    {
        if (Owner.playerControllerGameObject.IsAlive())
        {
            setTargetToFollow(Owner.playerControllerGameObject.Transform);
        }
    }

    /// <summary>
    /// Makes the character and its camera rig children of something that moves; none brings them back to where they belong.
    /// </summary>
    public void setPlayerAndCameraParent(Transform? newParent)
    {
        Vector3 up = Owner.playerControllerManager?.currentNormal ?? Physics.Up;
        Transform? character = Owner.playerControllerGameObject.OrNull()?.Transform;
        home ??= (character?.Parent, Transform.Parent);
        if (character != null)
        {
            carry(character, newParent, home.Value.Character, up);
        }

        carry(Transform, newParent, home.Value.Rig, up);
        home = newParent == null ? null : home;
        Owner.stage.ride();
    }

    /// <summary>What carries them is destroyed or switched off. They stay in the world.</summary>
    internal void leaveLostCarrier()
    {
        if (home != null)
        {
            setPlayerAndCameraParent(null);
        }
    }

    private static void carry(Transform passenger, Transform? newParent, Transform? home, Vector3 up)
    {
        passenger.Parent = newParent ?? home.OrNull();
        if (newParent == null)
        {
            passenger.Rotation = upright.stand(passenger.Rotation, up);
        }
    }

    internal void movePivot(float deltaTime)
    {
        if (Owner.showsCharacter && !Owner.modes.dead && !Owner.usedByAI)
        {
            Owner.pivotCameraTransform!.LocalPosition = Maths.Lerp(
                Owner.pivotCameraTransform.LocalPosition, Owner.states.currentState.pivotPositionOffset,
                pace.glide(Owner.movementLerpSpeed, deltaTime));
        }
    }

    internal void followTarget(float deltaTime)
    {
        if (!targetToFollow.IsAlive())
        {
            return;
        }

        if (deltaTime > 0f)
        {
            Vector3 velocity = (targetToFollow.Position - lastPlaceOfTarget) / deltaTime;
            lastPlaceOfTarget = targetToFollow.Position;
            bool wasPut = velocity.Length() > FastestOnFoot;
            targetVelocity = wasPut ? Vector3.Zero : Maths.Lerp(targetVelocity, velocity, pace.glide(20f, deltaTime));

            // A slide from where he was before would show the land between, and not him.
            wayToTarget = wasPut ? Vector3.Zero : wayToTarget;
        }

        // What is left of the way shrinks, wherever the target goes meanwhile.
        wayToTarget = Maths.MoveTowards(wayToTarget, Vector3.Zero, MathF.Max(wayToTarget.Length(), 1f) * deltaTime);
        Transform.Position = steady(placeAtTarget(targetToFollow), deltaTime) + wayToTarget;
    }

    /// <summary>A body that grazes a bank stumbles a little in each step; the eye goes on as fast as it has come.</summary>
    private Vector3 steady(Vector3 place, float deltaTime)
    {
        Vector3 stumble = lastPlace + (targetVelocity * deltaTime) - place;
        bool isCalmed = Owner.playerControllerManager?.wayAhead.isGrazing == true && stumble.Length() < FarthestStumble;
        calm = isCalmed ? stumble * (1f - pace.glide(Steadiness, deltaTime))
            : Maths.MoveTowards(calm, Vector3.Zero, FarthestStumble * deltaTime);
        lastPlace = place + calm;
        return lastPlace;
    }

    private Vector3 placeAtTarget(Transform target) =>
        Owner.usedByAI || !Owner.modes.isCameraTypeFree() ? target.Position
        : smoothFollow ? target.Position - (Transform.Up * DepthAtHips)
        : findFeet(target) + Transform.ToWorldDirection(Owner.states.currentState.pivotParentPossitionOffset);

    private Vector3 findFeet(Transform target) =>
        Owner.playerControllerManager is { } character && character.Transform == target ? character.getUprightPosition() : target.Position;
}
