namespace Tarnwick.Game;

/// <summary>
/// The player's power over his gravity: it lifts him off the ground, lets him hover while he looks for a place, flies him there, and
/// brings him back under the gravity of everybody else.
/// </summary>
public sealed class gravityPower : ComponentPart<gravitySystem>
{
    private const float LiftSeconds = 0.75f;

    /// <summary>Metres a second.</summary>
    private const float LiftSpeed = 4f;

    /// <summary>The part of its speed that a hovering body loses each second, and more.</summary>
    private const float Brake = 9f;

    /// <summary>The player may use the power.</summary>
    public bool gravityPowerEnabled;

    /// <summary>First lifts off and hovers, and flies at the second press; else it flies at once.</summary>
    public bool liftToSearchEnabled;

    /// <summary>How many times gravity counts in a fall that the player hurries.</summary>
    public float highGravityMultiplier;
    public bool preserveVelocityWhenDisableGravityPower;

    /// <summary>How the body bobs while it hovers: radians a second, metres, and metres a second at most.</summary>
    public float hoverSpeed;
    public float hoverAmount;
    public float hoverSmooth;

    /// <summary>
    /// A ball in the middle of the character. With one, it stands for the capsule in flight, so that the body fits through gaps.
    /// </summary>
    public Collider? gravityCenterCollider;

    private float timer = LiftSeconds;
    private long lastAnswer = -1;
    private Vector3 hoverPlace;
    private bool wasEnabled;

    /// <summary>He flew by it to the wall or ceiling on which he stands.</summary>
    internal bool isWhereItBrought { get; set; }

    /// <summary>The power is on and has found no ground yet.</summary>
    public bool powerActivated
    {
        get;
        private set
        {
            field = value;
            Owner.leaveLedges(nameof(powerActivated), value);
        }
    }

    public bool lifting { get; private set; }

    /// <summary>Hovers until the player chooses where to fly.</summary>
    public bool choosingDirection { get; private set; }

    public bool hovering { get; private set; }

    public bool accelerating { get; private set; }

    public bool isPlayerSearchingGravitySurface() => powerActivated;

    public void setGravityPowerEnabledState(bool state)
    {
        gravityPowerEnabled = state;
        keepInReach();
    }

    /// <summary>
    /// Whoever hovers, flies, or stands where it brought him comes down when it is taken from him: he couldn't himself any more.
    /// </summary>
    internal void keepInReach()
    {
        bool isTaken = wasEnabled && !gravityPowerEnabled;
        wasEnabled = gravityPowerEnabled;
        isWhereItBrought &= !Owner.ownUp.isUsingRegularGravity() || Owner.turn.rotating;
        if (isTaken && (powerActivated || isWhereItBrought))
        {
            deactivateGravityPower();
            if (powerActivated)
            {
                // Just lifting off.
                stopGravityPower();
            }
        }
    }

    public void setHoverState(bool state) => hovering = state;

    public void inputSetGravityPowerState(bool enablePower)
    {
        if (canAnswerInput() && !isButtonOfWeapons && !(enablePower && isButtonOfPowers))
        {
            takePress(enablePower || powerActivated || !Owner.ownUp.isUsingRegularGravity());
            if (enablePower)
            {
                activateGravityPower();
            }
            else
            {
                deactivateGravityPower();
            }
        }
    }

    public void inputChangeGravitySpeed(bool increaseSpeed)
    {
        if (canAnswerInput())
        {
            changeMovementVelocity(increaseSpeed);
        }
    }

    /// <summary>On a gamepad the same button draws weapons.</summary>
    internal bool tookPress => lastAnswer == Time.FrameCount;

    internal void takePress(bool isMeant) => lastAnswer = isMeant ? Time.FrameCount : lastAnswer;

    internal bool canUsePower => gravityPowerEnabled && !isButtonOfWeapons && !isButtonOfPowers;

    /// <summary>A weapon in the hands is put away for the power; only on a gamepad the same button changes weapons.</summary>
    private bool isButtonOfWeapons =>
        (Owner.weaponsManager?.isUsingWeapons() ?? false) && (Owner.playerInput?.hasGamepadInHand ?? false);

    /// <summary>There it chooses between the powers in hand, too.</summary>
    private bool isButtonOfPowers =>
        Owner.powers is { powersModeActive: true } powers && powers.getNumberOfPowersAvailable() > 1
        && (Owner.playerInput?.hasGamepadInHand ?? false);

    [ActsOnce]
    public void activateGravityPower()
    {
        if (!liftToSearchEnabled)
        {
            Owner.flight.changeOnTrigger(Owner.eye.Forward, Owner.eye.Right);
        }
        else if (lifting)
        {
            return;
        }
        else if (choosingDirection)
        {
            choosingDirection = hovering = false;
            Owner.flight.begin(Owner.eye.Forward, Owner.eye.Right);
        }
        else
        {
            takeOff();
            if (Owner.character.playerOnGround)
            {
                lifting = true;
            }
            else
            {
                beginToHover();
            }
        }
    }

    /// <summary>Back under the regular gravity, from the air or from any wall.</summary>
    [ActsOnce]
    public void deactivateGravityPower()
    {
        if (!choosingDirection && !Owner.flight.searchingSurface && Owner.ownUp.isUsingRegularGravity())
        {
            return;
        }

        Vector3 velocity = Owner.body.Velocity;
        endFlight();
        Owner.tint.changeColor(false);
        Owner.ownUp.setCurrentSetGravityManager(null);
        if (!Owner.ownUp.isUsingRegularGravity())
        {
            if (preserveVelocityWhenDisableGravityPower)
            {
                Owner.turn.keepVelocity(velocity, 1f);
            }

            // Whoever leapt off a planet would turn back to it in the air, again and again.
            Owner.walk.forgetSurface();
            Owner.turn.checkRotateToSurface(Owner.ownUp.regularGravity, Owner.turn.rotateToRegularGravitySpeed);
        }
    }

    /// <summary>At once, wherever a flight was on its way. What was below the feet before it is so again.</summary>
    public void stopGravityPower()
    {
        endFlight();
        Owner.model.straightenAtOnce();
        Owner.character.stopAtOnce();
    }

    /// <summary>Hurries a flight, or a fall under another gravity.</summary>
    public void changeMovementVelocity(bool value)
    {
        if (choosingDirection || (!powerActivated && (Owner.character.playerOnGround || Owner.ownUp.isUsingRegularGravity())))
        {
            return;
        }

        restoreWeight();
        accelerating = value;
        if (value)
        {
            Owner.character.setGravityMultiplierValue(setOriginal: false, highGravityMultiplier);
        }

        playerCamera? camera = Owner.playerCameraManager;
        camera?.changeCameraFov(value);
        camera?.accelerateShake(value && camera.settings.enableShakeCamera);
    }

    /// <summary>Puts away what the hands hold and leaves the ground to the power.</summary>
    internal void takeOff()
    {
        restoreWeight();
        powerActivated = true;
        Owner.tint.changeColor(true);
        Owner.turn.cancel();
        Owner.ownUp.claim();
        Owner.carrier.removeParent();
        Owner.character.setLastTimeFalling();
        Owner.character.setGravityPowerActiveState(true);
        takeShape(isFlying: true);
        if (Owner.powers is { } powers && powers.aimingInThirdPerson)
        {
            powers.deactivateAimMode();
        }

        // What lies in both hands comes along.
        if (Owner.grabObjectsManager?.isCarryingPhysicalObject() != true)
        {
            Owner.character.hands.letGo();
        }

        Owner.playerCameraManager?.calibrateAccelerometer();
    }

    /// <summary>The character is as solid and as heavy as ever, wherever it was on its way.</summary>
    internal void endFlight()
    {
        restoreWeight();
        Owner.flight.end();
        Owner.model.stopTumbling();
        lifting = choosingDirection = hovering = false;
        timer = LiftSeconds;
        if (!powerActivated)
        {
            return;
        }

        powerActivated = false;
        Owner.tint.changeColor(!Owner.ownUp.isUsingRegularGravity());
        takeShape(isFlying: false);
        Owner.character.setLastTimeFalling();
        Owner.character.setGravityPowerActiveState(false);
        playerCamera? camera = Owner.playerCameraManager;
        camera?.stopShakeCamera();
        camera?.changeCameraFov(false);
    }

    internal void restoreWeight()
    {
        if (accelerating)
        {
            accelerating = false;
            Owner.character.setGravityMultiplierValue(setOriginal: true, 0f);
            Owner.playerCameraManager?.accelerateShake(false);
            Owner.playerCameraManager?.changeCameraFov(false);
        }
    }

    /// <summary>In each step: up to where there is room to look around.</summary>
    internal void lift()
    {
        if (!lifting)
        {
            return;
        }

        timer -= Time.Delta;
        Vector3 up = Transform.Up;
        if (timer < 0f || Physics.LookWide(Transform.Position + (up * 1.5f), 0.4f, up, out _, 0.5f, Owner.layer))
        {
            lifting = false;
            timer = LiftSeconds;
            beginToHover();
        }
        else
        {
            Owner.body.Velocity = up * LiftSpeed;
        }
    }

    internal void hover()
    {
        if (!hovering)
        {
            return;
        }

        Vector3 up = Transform.Up;
        Vector3 bob = up * (Time.Wave(hoverSpeed) * hoverAmount);
        hoverPlace = Maths.Lerp(hoverPlace, Transform.Position, Time.Delta);
        Vector3 way = (hoverPlace + bob - Transform.Position).ClampLength(hoverSmooth);
        Owner.body.Velocity = Maths.Lerp(Owner.body.Velocity, way, Time.Delta * Brake);
    }

    private void beginToHover()
    {
        choosingDirection = hovering = true;
        hoverPlace = Transform.Position;
        Owner.model.rotateMeshPlayer();
    }

    private bool canAnswerInput() =>
        gravityPowerEnabled && !Owner.character.isDown && !Owner.character.usingDevice && Owner.character.canAnswerInput();

    private void takeShape(bool isFlying)
    {
        if (gravityCenterCollider.IsAlive())
        {
            gravityCenterCollider.Enabled = isFlying;
            Owner.shape.IsTrigger = isFlying;
        }
    }
}
