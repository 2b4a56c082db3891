namespace Tarnwick.Game;

/// <summary>The rider of a board: he stands sideways, leans with it and looks back when it backs up.</summary>
public sealed class boardRider : ComponentPart<hoverBoardController>
{
    private const float Ease = 5f;

    /// <summary>Metres a second.</summary>
    private const float Fast = 5f;

    /// <summary>Degrees by which the arms are held out then.</summary>
    private const float Spread = 40f;

    public playerMovementSettings playerSettings = new();

    private Animator? animator;
    private Transform? playerSpine;
    private Transform? rightArm;
    private Transform? leftArm;
    private float angleZ;
    private float spread;
    private float gravityCenterAngleX;
    private float gravityCenterAngleZ;
    private float currentExtraBodyRotation;
    private float currentExtraSpineRotation;
    private float headLookCenterCurrentRotation;

    private bool isSeen => Owner.vCamera?.isFirstPerson != true;

    /// <summary>Somebody got on or off.</summary>
    internal void change()
    {
        SceneObject? driver = Owner.driving ? Owner.hudManager?.boarding.driver : null;
        animator = driver.OrNull()?.GetInChildren<Animator>();
        playerSpine = animator.OrNull()?.Bone(playerSettings.playerSpine);
        rightArm = animator.OrNull()?.Bone(HumanBone.RightUpperArm);
        leftArm = animator.OrNull()?.Bone(HumanBone.LeftUpperArm);
        (currentExtraBodyRotation, currentExtraSpineRotation) = (playerSettings.extraBodyRotation, playerSettings.extraSpineRotation);
    }

    /// <summary>Keeps the feet on the board and the body over them, however the board stands.</summary>
    internal void balance()
    {
        if (Owner.driving)
        {
            // A board has no seat. Fast, one goes down into the knees.
            animator.OrNull()?.SetBool("Seated", false);
            animator.OrNull()?.SetBool("Crouch", Owner.currentSpeed > Fast);
        }

        if (!isSeen)
        {
            return;
        }

        Vector3 tilt = Transform.ToLocalDirection(Vector3.Cross(Owner.normal, Transform.Up));
        float ax = degrees(tilt.X);
        angleZ = degrees(tilt.Z);
        float ease = Scene.Animation.Delta * Ease;
        gravityCenterAngleX = Maths.Clamp(
            Maths.Lerp(gravityCenterAngleX, MathF.Abs(ax) > 1f ? -ax : 0f, ease),
            -playerSettings.limitBodyRotationX, playerSettings.limitBodyRotationX);
        gravityCenterAngleZ = Maths.Clamp(
            Maths.Lerp(gravityCenterAngleZ, MathF.Abs(angleZ) > 1f ? -angleZ : 0f, ease),
            -playerSettings.limitBodyRotationZ, playerSettings.limitBodyRotationZ);

        // Backwards he turns round.
        float side = Vector3.Dot(Owner.mainRigidbody!.Velocity, Transform.Forward) < -2f / 3f ? -1f : 1f;
        currentExtraBodyRotation = Maths.Lerp(currentExtraBodyRotation, playerSettings.extraBodyRotation * side, ease);
        currentExtraSpineRotation = Maths.Lerp(currentExtraSpineRotation, playerSettings.extraSpineRotation * side, ease);
        Owner.otherCarParts.playerGravityCenter.OrNull()
            ?.LocalRotation = Rotation.Euler(gravityCenterAngleX, currentExtraBodyRotation, gravityCenterAngleZ);
    }

    /// <summary>After the animation: arms and back balance.</summary>
    internal void lean()
    {
        if (!Owner.driving || !isSeen || !playerSpine.IsAlive())
        {
            return;
        }

        Vector3 spine = playerSpine.LocalEulerAngles;
        playerSpine.LocalRotation = Rotation.Euler(spine.X - (angleZ * 0.5f), spine.Y + currentExtraSpineRotation, spine.Z);
        float arms = Maths.Clamp(angleZ, -playerSettings.maxArmsRotation, playerSettings.maxArmsRotation);
        spread = Maths.Lerp(spread, Owner.currentSpeed > Fast ? Spread : 0f, Scene.Animation.Delta * Ease);
        raise(rightArm, -arms, spread);
        raise(leftArm, arms, spread);
        bool looksBack = Owner.motorInput < 0f && Owner.currentSpeed > playerSettings.minBackwardVelocityToHeadRotation;
        headLookCenterCurrentRotation = Maths.Lerp(
            headLookCenterCurrentRotation, looksBack ? playerSettings.maxHeadRotationBackward : 0f,
            Time.Delta * playerSettings.headRotationSpeed);
        playerSettings.headLookCenter.OrNull()?.LocalRotation = Rotation.Euler(0f, headLookCenterCurrentRotation, 0f);
    }

    /// <summary>Away from the body, and by an angle more.</summary>
    private void raise(Transform? arm, float angle, float outwards)
    {
        if (arm.IsAlive())
        {
            Vector3 hand = arm.Child(0).Position - arm.Position, body = arm.Position - playerSpine!.Position;
            Vector3 axis = Vector3.Cross(hand, body.OnPlane(Owner.normal));
            arm.Rotation = Rotation.AngleAxis(outwards, axis.Normalized()) * arm.Rotation * Rotation.Euler(angle, 0f, 0f);
        }
    }

    private static float degrees(float sine) => MathF.Asin(Maths.Clamp(sine, -1f, 1f)) * Maths.RadiansToDegrees;

    public sealed class playerMovementSettings
    {
        /// <summary>Degrees by which body and back are turned to the board.</summary>
        public float extraBodyRotation = -20f;
        public float extraSpineRotation = 30f;
        public float limitBodyRotationX = 30f;
        public float limitBodyRotationZ = 30f;
        public float maxArmsRotation = 25f;

        /// <summary>The bone that bends.</summary>
        public HumanBone playerSpine = HumanBone.Spine;

        /// <summary>Turns the rider's look back while he backs up.</summary>
        public Transform? headLookCenter;
        public float maxHeadRotationBackward;
        public float headRotationSpeed;
        public float minBackwardVelocityToHeadRotation;
    }
}
