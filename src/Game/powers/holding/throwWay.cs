namespace Tarnwick.Game;

/// <summary>
/// How something that is held flies off: the longer its holder keeps the key down, the harder. A hand and a tool differ in this alone.
/// </summary>
public sealed class throwWay : ComponentPart<Component>
{
    /// <summary>Below this charge it is only put down.</summary>
    public float minTimeToIncreaseThrowForce = 300f;

    /// <summary>Charge a second.</summary>
    public float increaseThrowForceSpeed = 1500f;
    public float maxThrowForce = 3500f;
    public float extraThorwForce = 10f;

    /// <summary>What the charge counts as, for each kilogram.</summary>
    public ForceMode powerForceMode = ForceMode.Force;

    /// <summary>The thing flies to where the player aims, not just along the view.</summary>
    public bool useThrowObjectsLayer = true;
    public LayerMask throwObjectsLayerToCheck;

    /// <summary>For each kilogram, in realistic mode.</summary>
    public float throwPower;
    public ForceMode realisticForceMode = ForceMode.Impulse;

    /// <summary>What is only put down gets a light push: as much of it as the view says, as for a throw.</summary>
    public bool useForceWhenObjectDropped;
    public bool useForceWhenObjectDroppedOnFirstPerson;
    public float forceWhenObjectDroppedOnFirstPerson;
    public bool useForceWhenObjectDroppedOnThirdPerson;
    public float forceWhenObjectDroppedOnThirdPerson;

    public bool changeGravityObjectsEnabled = true;

    /// <summary>What a thing with a gravity of its own comes to lie on.</summary>
    public LayerMask gravityObjectsLayer;
    public string layerForCustomGravityObject = "";

    public bool launchedObjectsCanMakeNoise;
    public float minObjectSpeedToActivateNoise;

    /// <summary>The charge.</summary>
    [NotLevelData]
    public float holdTimer { get; private set; }

    /// <summary>The key went down while the thing was there.</summary>
    internal bool isPressed { get; private set; }

    internal bool isCharged => holdTimer > minTimeToIncreaseThrowForce;

    /// <summary>Too long for a tap: it will be a throw.</summary>
    internal bool isThrow => holdTimer > minTimeToIncreaseThrowForce * 0.4f;

    /// <summary>From 0 to 1, for the bar.</summary>
    internal float charge => isCharged && maxThrowForce > 0f ? MathF.Min(1f, holdTimer / maxThrowForce) : 0f;

    internal float chargedSpeed => throwCharge.speedOf(holdTimer + extraThorwForce, powerForceMode);

    internal float realisticSpeed => throwCharge.speedOf(throwPower, realisticForceMode);

    /// <param name="grows">The charge does, by what a frame adds.</param>
    internal void press(bool grows)
    {
        isPressed = true;
        if (grows)
        {
            holdTimer = MathF.Min(maxThrowForce, holdTimer + (Time.Delta * increaseThrowForceSpeed));
        }
    }

    internal void unload() => (holdTimer, isPressed) = (0f, false);

    /// <summary>Ends the hold, and the thing flies to what its holder looks at.</summary>
    internal void launch(heldThing thing, Transform eye, float speed, SceneObject holder)
    {
        Vector3 direction = aim(thing, eye);
        thing.lose();
        thing.launch(direction * speed, holder);
        if (launchedObjectsCanMakeNoise && speed >= minObjectSpeedToActivateNoise)
        {
            thing.Get<noiseSystem>()?.setUseNoiseState(true);
        }
    }

    /// <summary>Ends the hold without a throw.</summary>
    internal void putDown(heldThing thing, Transform eye, bool isFirstPerson)
    {
        Vector3 direction = aim(thing, eye);
        float force = !useForceWhenObjectDropped ? 0f
            : isFirstPerson ? (useForceWhenObjectDroppedOnFirstPerson ? forceWhenObjectDroppedOnFirstPerson : 0f)
            : useForceWhenObjectDroppedOnThirdPerson ? forceWhenObjectDroppedOnThirdPerson : 0f;
        thing.lose();
        thing.push(direction * throwCharge.speedOf(force, powerForceMode));
    }

    /// <summary>Ends the hold, and the thing falls to where its holder looks.</summary>
    internal void letFall(heldThing thing, Transform eye, playerController? holder)
    {
        if (!changeGravityObjectsEnabled)
        {
            return;
        }

        if (thing.Get<vehicleGravityControl>() is { } own)
        {
            thing.lose();
            own.activateGravityPower(eye.Forward, eye.Right);
        }
        else
        {
            thing.fallToward(eye.Forward, gravityObjectsLayer, layerForCustomGravityObject, holder.OrNull()?.highFrictionMaterial);
        }
    }

    private Vector3 aim(heldThing thing, Transform eye) =>
        useThrowObjectsLayer && Physics.Look(eye.Position, eye.Forward, out RayHit hit, layers: throwObjectsLayerToCheck)
        && Vector3.Dot(hit.Point - thing.middle, eye.Forward) > 0f
            ? (hit.Point - thing.middle).Normalized() : eye.Forward;
}
