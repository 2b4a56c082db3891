namespace Tarnwick.Game;

/// <summary>A vehicle with an engine: its key, its fuel and boost, its sounds, and the way back onto its feet.</summary>
public abstract partial class motorVehicle : vehicleKind
{
    [Partner] public vehicleCameraController? vCamera { get => field.OrNull(); set; }
    [Partner] public vehicleGravityControl? vehicleGravityControlManager { get => field.OrNull(); set; }

    /// <summary>Where passengers sway.</summary>
    [Partner] public IKDrivingSystem? IKDrivingManager { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }

    /// <summary>The cockpit's instruments.</summary>
    [Partner] public shipInterfaceInfo? interfaceInfo { get => field.OrNull(); set; }

    /// <summary>Metres a second at which a crash is heard.</summary>
    public int collisionForceLimit = 5;

    [Part] internal readonly driverAxes axes = new();
    [Part] internal readonly engineSwitch ignition = new();
    [Part] internal readonly engineBoost boost = new();
    [Part] internal readonly uprightTurn upright = new();
    [Part] internal readonly wayAhead way = new();
    [Part] internal readonly steepGround steep = new();
    [Part] internal readonly smoothSides sides = new();
    [Part] internal readonly vehicleVoices voices = new();
    [Part] internal readonly exhaustSmoke exhausts = new();
    [Part] internal readonly vehicleLamps lamps = new();

    /// <summary>Of its own mass: what is lighter doesn't shake it.</summary>
    private const float LightPart = 0.5f;

    private float originalJumpPower;

    /// <summary>A power turns the vehicle's gravity: the driver has no say meanwhile.</summary>
    public bool usingGravityControl { get; private set; }

    /// <summary>In the unit that the kind counts in, as its settings do.</summary>
    [BeginsAnew("what moves comes to rest")] public float currentSpeed { get; protected set; }

    /// <summary>Up for the vehicle, as its body has it.</summary>
    public Vector3 normal => mainRigidbody?.Up ?? Transform.Up;

    internal abstract vehicleParts parts { get; }

    internal virtual bool MayBoost => true;

    internal virtual float BoostStrength => 1f;

    private protected (string Field, string Text)? FindIdleBoost() => MayBoost && BoostStrength <= 0f
        ? ("settings", "has `canUseBoost` and no `maxBoostMultiplier`: it never boosts") : null;

    internal virtual bool NeedsFuelToStart => true;

    internal virtual bool TakesRawAxis => !axes.touchPlatform;

    /// <summary>A gamepad's triggers drive it on and back, as the stick does. In the air the stick dives.</summary>
    internal virtual bool HasPedals => false;

    /// <summary>What the display shows for <see cref="currentSpeed"/> 1: most count in metres a second.</summary>
    internal virtual float DisplayUnit => 3.6f;

    /// <summary>The driver wants to get on, but nothing that drives the vehicle has hold of the ground.</summary>
    internal virtual bool IsStranded => false;

    /// <summary>The driver's buttons count.</summary>
    internal virtual bool MayAct => driving && !usingGravityControl && !drivesItself;

    /// <summary>The driver can make the vehicle jump.</summary>
    internal virtual bool MayJump => false;

    /// <summary>Jump platforms throw it; not what flies.</summary>
    protected virtual bool TakesJumpPlatforms => true;

    /// <summary>What its cockpit tells of them.</summary>
    protected virtual bool HasEnginesOn => ignition.isTurnedOn;

    /// <summary>What a jump throws the vehicle up with.</summary>
    protected virtual float JumpPower { get; set; }

    /// <summary>A jump platform says how high in metres a second; most kinds count in hundredths.</summary>
    protected virtual float JumpScale => 100f;

    public void inputHorn()
    {
        if (MayAct)
        {
            voices.playOnce(ref parts.hornAudio, parts.hornClip);
            hudManager?.activateHorn();
        }
    }

    /// <summary>From now on it falls the other way.</summary>
    [ActsOnce]
    public void setNormal(Vector3 normalValue)
    {
        if (mainRigidbody is { } body && normalValue != Vector3.Zero && !Maths.Approximately(normalValue.Normalized(), body.LastingUp))
        {
            body.OwnGravity = normalValue.Normalized() * -Physics.Gravity.Length();
        }
    }

    public void changeGravityControlUse(bool state)
    {
        usingGravityControl = state;
        OnGravityControl(state);
    }

    /// <summary>A jump platform gives it a push.</summary>
    [ActsOnce]
    public virtual void useVehicleJumpPlatform(Vector3 direction) =>
        mainRigidbody!.AddForce(direction * mainRigidbody.Mass, ForceMode.Impulse);

    /// <summary>A jump platform sends it along a curve.</summary>
    [ActsOnce]
    public virtual void useJumpPlatformParable(Vector3 direction) => mainRigidbody!.Velocity = direction;

    public void setNewJumpPower(float newJumpPower) => JumpPower = newJumpPower * JumpScale;

    public void setOriginalJumpPower() => JumpPower = originalJumpPower;

    public override void disableVehicle()
    {
        ignition.setTurnOffState(previouslyTurnedOn: false);
        exhausts.stop();
        interfaceInfo?.enableOrDisableInterface(false);
        base.disableVehicle();
    }

    internal virtual void OnEngineStarted()
    {
        voices.begin(ref parts.engineAudio, parts.engineClip);
        voices.begin(ref parts.windAudio, parts.windClip);
        voices.begin(ref parts.boostAudio, parts.boostClip);
        if (hudManager?.ride.isGoingOn != true)
        {
            voices.playOnce(ref parts.engineStartAudio, parts.engineStartClip, 0.7f);
        }
    }

    internal virtual void OnEngineStopped(bool isHeard)
    {
        parts.engineAudio.OrNull()?.Stop();
        parts.windAudio.OrNull()?.Stop();
        parts.boostAudio.OrNull()?.Stop();
        boost.rest();
        if (isHeard && parts.engineEndClip != null)
        {
            // The source keeps the volume of an engine that idles.
            voices.find(ref parts.engineStartAudio).PlayOnce(parts.engineEndClip);
        }
    }

    /// <summary>Degrees by which an axis points up.</summary>
    internal float rise(Vector3 axis) => MathF.Asin(Maths.Clamp(Vector3.Dot(axis, normal), -1f, 1f)) * Maths.RadiansToDegrees;

    /// <summary>A button was pressed or let go; the one for the other way may still be held.</summary>
    protected float hold(float present, float wanted, bool state) =>
        state ? MayAct && ignition.isTurnedOn ? wanted : present : present == wanted ? 0f : present;

    protected virtual void OnGravityControl(bool isActive) { }

    /// <summary>Somebody else than the player may drive.</summary>
    protected virtual void OnAxesRead() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (hudManager.IsAlive() && TakesJumpPlatforms)
        {
            Answer(hudManager.jumpPlatformEvent, useVehicleJumpPlatform);
            Answer(hudManager.jumpPlatformParableEvent, useJumpPlatformParable);
            Answer(hudManager.setNewJumpPowerEvent, setNewJumpPower);
            Answer(hudManager.setOriginalJumpPowerEvent, setOriginalJumpPower);
        }

        if (vehicleGravityControlManager.IsAlive())
        {
            Answer(vehicleGravityControlManager.setGravityControlEnabledEvent, changeGravityControlUse);
        }
    }

    protected override void OnStart()
    {
        if (!mainRigidbody.IsAlive())
        {
            GiveUp("Rigidbody");
            return;
        }

        axes.prepare();
        sides.prepare();
        boost.prepare();
        exhausts.stop();
        lamps.begin();
        originalJumpPower = JumpPower;
    }

    protected override void OnDriverChanged()
    {
        if (!driving)
        {
            ignition.turnOnOrOff(false, ignition.isTurnedOn);
        }
        else if (hudManager?.autoTurnOnWhenGetOn != false)
        {
            ignition.turnOnOrOff(true, ignition.isTurnedOn);
        }

        vehicleGravityControlManager?.changeGravityControlState(driving);
        interfaceInfo?.enableOrDisableInterface(driving);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.Points.Count > 0 && collision.Object.Tag != "Player" && collision.RelativeVelocity.Length() > collisionForceLimit
            && !vehicleCrash.isUnseen(collision) && !isOnlyTouched(collision))
        {
            voices.crash(collision, collision.Impact);
        }
    }

    /// <summary>Somebody runs against it while it stands.</summary>
    private bool isOnlyTouched(Collision collision) =>
        collision.OwnVelocity.LengthSquared() < 1f && collision.Body.OrNull() is { } other && other.Mass < mainRigidbody!.Mass * LightPart;

    /// <summary>Reads the driver, keeps the boost going and shows the speed.</summary>
    protected void Follow(float maxSpeed)
    {
        axes.read();
        OnAxesRead();
        sides.watch();
        if (driving)
        {
            hudManager?.getSpeed(currentSpeed * DisplayUnit, maxSpeed * DisplayUnit);
            interfaceInfo?.shipEnginesState(HasEnginesOn);
        }

        if (driving && !usingGravityControl)
        {
            boost.keep();
            IKDrivingManager?.setNewAngularDirection(Sway);
        }

        boost.show();
    }

    /// <summary>Which way passengers lean: into a bend the more, the faster it is taken.</summary>
    protected virtual Vector3 Sway =>
        new(axes.horizontalAxis * Maths.Clamp01(mainRigidbody!.Velocity.Length() / 10f), 0f, axes.verticalAxis);

    /// <summary>The air gets louder with the speed, in metres a second.</summary>
    protected void Rush(float speed)
    {
        if (parts.windAudio.IsAlive())
        {
            float part = Maths.Clamp01(speed / 40f);
            parts.windAudio.Volume = part * part * 0.6f;
            parts.windAudio.Pitch = 0.7f + (0.6f * part);
        }
    }
}
