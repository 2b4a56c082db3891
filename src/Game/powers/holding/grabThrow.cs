namespace Tarnwick.Game;

/// <summary>Throws what is held: the longer the player holds the key, the harder. A short tap puts it down.</summary>
public sealed class grabThrow : ComponentPart<grabObjects>
{
    /// <summary>Below this charge it is only put down.</summary>
    public float minTimeToIncreaseThrowForce = 300f;

    /// <summary>Charge a second.</summary>
    public float increaseThrowForceSpeed = 1500f;
    public float maxThrowForce = 3500f;
    public float extraThorwForce = 10f;

    /// <summary>What the charge counts as, for each kilogram.</summary>
    public ForceMode powerForceMode = ForceMode.Force;

    /// <summary>It flies to where the player aims, not just along the view.</summary>
    public bool useThrowObjectsLayer = true;
    public LayerMask throwObjectsLayerToCheck;

    /// <summary>For each kilogram, in realistic mode.</summary>
    public float throwPower;
    public ForceMode realisticForceMode = ForceMode.Impulse;

    public bool changeGravityObjectsEnabled = true;

    /// <summary>What a thing with a gravity of its own comes to lie on.</summary>
    public LayerMask gravityObjectsLayer;
    public string layerForCustomGravityObject = "";

    public bool launchedObjectsCanMakeNoise;
    public float minObjectSpeedToActivateNoise;
    public AudioClip? throwSound;

    private bool isPressed;

    /// <summary>The charge.</summary>
    [NotLevelData]
    public float holdTimer { get; private set; }

    /// <summary>From 0 to 1, for the bar.</summary>
    internal float charge => holdTimer > minTimeToIncreaseThrowForce && maxThrowForce > 0f ? MathF.Min(1f, holdTimer / maxThrowForce) : 0f;

    public void inputHoldToLaunchObject()
    {
        if (Owner.hold.grabbed)
        {
            addForceToLaunchObject();
        }
    }

    public void inputReleaseToLaunchObject()
    {
        if (Owner.hold.grabbed && isPressed)
        {
            launchObject();
        }
    }

    public void addForceToLaunchObject()
    {
        isPressed = true;
        if (Owner.currentGrabMode == grabObjects.grabMode.powers)
        {
            holdTimer = MathF.Min(maxThrowForce, holdTimer + (Time.Delta * increaseThrowForceSpeed));
        }
    }

    public void launchObject()
    {
        if (Owner.currentGrabMode == grabObjects.grabMode.realistic)
        {
            throwRealisticGrabbedObject();
        }
        else if (holdTimer > minTimeToIncreaseThrowForce)
        {
            launch(throwCharge.speedOf(holdTimer + extraThorwForce, powerForceMode));
        }
        else
        {
            Owner.hold.dropObject();
        }
    }

    public void throwRealisticGrabbedObject() => launch(throwCharge.speedOf(throwPower, realisticForceMode));

    /// <summary>The shot of a power at what is held: it falls to where the player looks, or is thrown by hand.</summary>
    public void checkGrabbedObjectAction()
    {
        if (Owner.currentGrabMode == grabObjects.grabMode.realistic)
        {
            throwRealisticGrabbedObject();
        }
        else if (changeGravityObjectsEnabled && heldThing.Of(Owner.hold.objectHeld) is { } held)
        {
            held.fallToward(Owner.eye.Forward, gravityObjectsLayer, layerForCustomGravityObject, Owner.playerControllerManager.OrNull()?.highFrictionMaterial);
        }
    }

    internal void unload() => (holdTimer, isPressed) = (0f, false);

    private void launch(float speed)
    {
        if (Owner.hold.objectHeld is not { } thing || heldThing.Of(thing) is not { } held)
        {
            return;
        }

        Transform eye = Owner.eye;
        Vector3 direction = useThrowObjectsLayer ? aim(held, eye, throwObjectsLayerToCheck) : eye.Forward;
        Owner.hold.dropObject();
        held.launch(direction * speed, Object);
        Owner.effects.flash(eye.Rotation);
        Owner.Get<AudioSource>()?.PlayOnce(throwSound);
        if (launchedObjectsCanMakeNoise && speed >= minObjectSpeedToActivateNoise)
        {
            thing.Get<noiseSystem>()?.setUseNoiseState(true);
        }
    }

    /// <summary>From a thing to what its holder looks at.</summary>
    internal static Vector3 aim(heldThing held, Transform eye, LayerMask layers) =>
        held.Scene.Physics.Look(eye.Position, eye.Forward, out RayHit hit, layers: layers) && Vector3.Dot(hit.Point - held.middle, eye.Forward) > 0f
            ? (hit.Point - held.middle).Normalized() : eye.Forward;
}
