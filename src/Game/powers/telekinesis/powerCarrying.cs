namespace Tarnwick.Game;

/// <summary>Lifts every loose thing around the character, lets them hover about it, and throws them all at once.</summary>
public sealed class powerCarrying : ComponentPart<otherPowers>
{
    private const string Clip = "grabObjects";

    /// <summary>Seconds that things need to come, while which the button that called them does nothing else.</summary>
    private const float ArrivalSeconds = 0.5f;
    private const float StoreyHeight = 0.8f;

    /// <summary>In a flat world there is no other room about him.</summary>
    private const float AboveHead = 2.6f;

    /// <summary>Metres further ahead in first person, where nobody sees what hovers at his shoulders.</summary>
    private const float AheadOfEyes = 2f;
    private const float GreatestForce = 3500f;
    private const float ForcePerSecond = 1200f;

    private readonly heldThings things = new();
    private readonly throwCharge charge = new();

    /// <summary>Each thing's place: a number of the list, and beyond its end the next storey above it.</summary>
    private readonly Dictionary<heldThing, int> homes = [];
    private double takenAt;

    /// <summary>In the middle of all that it reaches; left out, it is the character.</summary>
    public Transform? carryObjectsTransform;

    /// <summary>Where things hover. Each takes the nearest one that is free.</summary>
    public List<Transform> carryObjectsTransformList = [];

    /// <summary>Plays "grabObjects" when things are lifted.</summary>
    public ClipPlayer? carryObjectsTransformAnimation;

    /// <summary>What it can lift lies on these layers.</summary>
    public LayerMask layerToCarry = LayerMask.Everything;
    public AudioClip? liftSound;
    public AudioClip? throwSound;

    /// <summary>Also beside a weapon in the hands.</summary>
    public bool canGrabObjectsUsingWeapons;

    /// <summary>Crates and barrels may break in the air.</summary>
    public bool grabbedObjectCanBeBroken { get => things.way.grabbedObjectCanBeBroken; set => things.way.grabbedObjectCanBeBroken = value; }

    public bool carryingObjects => !things.isEmpty;

    /// <summary>What is charged for the throw.</summary>
    public float currentForceToLaunchObjects => charge.force;

    private bool isArriving =>
        Time.Now < takenAt + ArrivalSeconds || (carryObjectsTransformAnimation.OrNull()?.IsPlaying(Clip) ?? false);

    public void setGrabObjectsEnabledState(bool state) => Owner.settings.grabObjectsEnabled = state;

    public void inputGrabObjects()
    {
        playerController? character = Owner.playerControllerManager;
        bool hasHands = Owner.mode.powersModeActive || (canGrabObjectsUsingWeapons && character?.playerIsAiming != true);
        if (hasHands && Owner.settings.grabObjectsEnabled && !carryingObjects && Owner.mode.isPossible)
        {
            grabCloseObjects();
        }
    }

    /// <summary>In each frame in which the button is held.</summary>
    public void inputHoldToLaunchObjects()
    {
        if (carryingObjects && Owner.mode.canMove)
        {
            addForceToLaunchObjects();
        }
    }

    public void inputReleaseToLaunchObjects()
    {
        if (carryingObjects && Owner.mode.canMove && !isArriving)
        {
            throwOrDrop();
        }
    }

    [ActsOnce]
    public void grabCloseObjects()
    {
        if (carryingObjects)
        {
            return;
        }

        Vector3 centre = (carryObjectsTransform.OrNull() ?? Transform).Position + Physics.UpOf(Object);
        things.take(Owner, centre, Owner.settings.grabRadius, Owner.settings.ableToGrabTags, layerToCarry);
        if (things.isEmpty)
        {
            Owner.shot.castInVain();
            return;
        }

        takenAt = Time.Now;
        findHomes();
        charge.begin(Owner.settings.slider, GreatestForce, Owner);
        carryObjectsTransformAnimation.OrNull()?.Play(Clip);
        Owner.Get<AudioSource>()?.PlayOnce(liftSound);
        Owner.playerControllerManager?.load.liftsAround = true;
        Owner.playerControllerManager?.activity.occupy(this, Owner, claims.hands | claims.load, dropObjects);
    }

    [ActsOnce]
    public void addForceToLaunchObjects()
    {
        if (!isArriving)
        {
            charge.grow(Time.Delta * ForcePerSecond, GreatestForce);
        }
    }

    /// <summary>Puts everything down.</summary>
    [ActsOnce]
    public void dropObjects()
    {
        things.letGo();
        end();
    }

    /// <summary>Lets go of that object if it is among those held.</summary>
    [ActsOnce]
    public void checkIfDropObject(SceneObject objectToCheck)
    {
        if (heldThing.Of(objectToCheck) is { } held && held.owner == Owner)
        {
            held.letGo();
        }
    }

    internal void advance()
    {
        if (!carryingObjects)
        {
            return;
        }

        things.tidy(Owner);
        if (things.isEmpty)
        {
            end();
            return;
        }

        if (!Owner.mode.canMove)
        {
            charge.forget();
        }

        Vector3 up = Physics.UpOf(Object);
        if (Owner.playerControllerManager is { plane.isOnPlane: true } flat)
        {
            things.gather(Transform.Position + (up * AboveHead), up, flat);
            return;
        }

        for (int i = 0; i < things.count; i++)
        {
            // Each breathes in its own time.
            things[i].place = homeOf(homes[things[i]]) + (up * (0.08f * Time.Wave(2f, lead: i * 1.7f)));
        }
    }

    private void throwOrDrop()
    {
        if (!charge.isThrow)
        {
            dropObjects();
            return;
        }

        Vector3? target = Owner.sight.find(out RayHit hit) ? hit.Point : null;
        things.launch(target, Owner.sight.eye.Forward, charge.speed, Object);
        Owner.Get<AudioSource>()?.PlayOnce(throwSound);
        end();
    }

    private void end()
    {
        charge.end();
        Owner.playerControllerManager?.load.liftsAround = false;
        Owner.playerControllerManager?.activity.release(this);
    }

    private void findHomes()
    {
        homes.Clear();
        int points = Math.Max(carryObjectsTransformList.Count, 1);
        for (int i = 0; i < things.count; i++)
        {
            int best = i, storey = i / points * points;
            float least = float.PositiveInfinity;
            for (int home = storey; home < storey + points; home++)
            {
                float distance = Vector3.Distance(homeOf(home), things[i].middle);
                if (distance < least && !homes.ContainsValue(home))
                {
                    (best, least) = (home, distance);
                }
            }

            homes[things[i]] = best;
        }
    }

    private Vector3 homeOf(int home)
    {
        int points = carryObjectsTransformList.Count;
        Vector3 up = Physics.UpOf(Object), ahead = Owner.sight.isFirstPerson ? Transform.Forward * AheadOfEyes : Vector3.Zero;
        return ahead + (points > 0 && carryObjectsTransformList[home % points].OrNull() is { } point
            ? point.Position + (up * (home / points * StoreyHeight))
            : Transform.Position + (up * (2.4f + (home * StoreyHeight))));
    }
}
