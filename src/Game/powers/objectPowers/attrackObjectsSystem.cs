namespace Tarnwick.Game;

/// <summary>
/// A press draws every loose thing around to one point; the longer the button is then held, the harder they fly where the player looks.
/// </summary>
public sealed class attrackObjectsSystem : Component, IAnswersKeys
{
    /// <summary>Seconds after the press from which on the button throws.</summary>
    private const float GatheringSeconds = 0.5f;

    private readonly heldThings things = new();
    private readonly throwCharge charge = new();
    private double lastTimeActivateAttraction;

    public bool attractionEnabled;

    /// <summary>Held by a force, which heavy things follow slowly; else all come at the same pace.</summary>
    public bool attractionApplyForce = true;
    public float attractionRadius = 20f;

    /// <summary>Where things are drawn to.</summary>
    public Transform? attractionPosition;
    public LayerMask layerToSearch = LayerMask.Everything;
    [NameOf<TagName>] public List<string> tagToLocate = [];

    /// <summary>Newtons for each thing.</summary>
    public float attractionForce = 1000f;

    /// <summary>Metres a second for each metre that a thing is away.</summary>
    public float attractionVelocity = 10f;
    public float maxThrowForce = 3500f;
    public float increaseThrowForceSpeed = 1500f;
    public Slider? powerSlider;

    /// <summary>What the player can throw at.</summary>
    public LayerMask layerToDamage;
    public AudioClip? attractSound;
    public AudioClip? throwSound;
    public SceneEvent eventsOnActivateAttraction = new();
    [Ends(nameof(eventsOnActivateAttraction))] public SceneEvent eventOnDeactivateAttraction = new();

    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    public bool carryingObjects => !things.isEmpty;

    bool IAnswersKeys.answers(string operation) => carryingObjects || operation == nameof(inputGrabObjects);

    public void setAttractionEnabledState(bool state) => attractionEnabled = state;

    public void inputGrabObjects()
    {
        if (!attractionEnabled || carryingObjects || playerControllerManager?.isFree(claims.hands | claims.powers) == false)
        {
            return;
        }

        things.way.holdStrength = attractionApplyForce ? attractionForce : float.MaxValue;
        things.way.holdSpeed = attractionVelocity;
        things.take(this, middle, attractionRadius, tagToLocate, layerToSearch);
        if (things.isEmpty)
        {
            powersManager?.castInVain();
            return;
        }

        lastTimeActivateAttraction = Time.Now;
        charge.begin(powerSlider, maxThrowForce, powersManager);
        Get<AudioSource>()?.PlayOnce(attractSound);
        playerControllerManager?.load.liftsAround = true;
        playerControllerManager?.occupy(this, claims.hands | claims.load, dropObjects);
        eventsOnActivateAttraction.Raise();
    }

    /// <summary>In each frame in which the button is held.</summary>
    public void inputHoldToLaunchObject()
    {
        if (canThrow)
        {
            charge.grow(Time.Delta * increaseThrowForceSpeed, maxThrowForce);
        }
    }

    public void inputReleaseToLaunchObject()
    {
        if (!canThrow)
        {
            return;
        }

        if (charge.isThrow && powersManager?.sight is { } sight)
        {
            Vector3? target = sight.find(out RayHit hit, layers: layerToDamage == default ? null : layerToDamage) ? hit.Point : null;
            things.launch(target, sight.eye.Forward, charge.speed, Object);
            Get<AudioSource>()?.PlayOnce(throwSound);
        }

        dropObjects();
    }

    /// <summary>Puts everything down.</summary>
    [ActsOnce]
    public void dropObjects()
    {
        things.letGo();
        charge.end();
        playerControllerManager?.load.liftsAround = false;
        playerControllerManager?.release(this);
        eventOnDeactivateAttraction.Raise();
    }

    protected override void OnStep()
    {
        if (!carryingObjects)
        {
            return;
        }

        things.tidy(this);
        if (things.isEmpty || !attractionEnabled)
        {
            dropObjects();
            return;
        }

        if (playerControllerManager?.isFree(claims.playerMenu) == false)
        {
            charge.forget();
        }

        things.gather(middle, Physics.UpOf(Object), playerControllerManager);
    }

    protected override void OnDisable()
    {
        if (carryingObjects)
        {
            dropObjects();
        }
    }

    private Vector3 middle => (attractionPosition.OrNull() ?? Transform).Position;

    /// <summary>They have gathered, and the player presses no button of a menu.</summary>
    private bool canThrow => attractionEnabled && carryingObjects && Time.Now > lastTimeActivateAttraction + GatheringSeconds
        && playerControllerManager?.isFree(claims.playerMenu) != false;
}
