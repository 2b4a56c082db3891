namespace Tarnwick.Game;

/// <summary>A thing that is carried in the hands. Its trigger offers it to whoever comes near.</summary>
public sealed class grabPhysicalObjectSystem : Component
{
    /// <summary>The thing can be carried now.</summary>
    public bool grabObjectPhysically = true;
    public bool IKSystemEnabled = true;

    /// <summary>How fast one walks with it, from 0 to 1.</summary>
    public float animationSpeed = 1f;
    public bool useRightHand = true;
    public bool useLeftHand = true;

    /// <summary>Where the hands lie on it, and the elbows beside it.</summary>
    public Transform? rightHandPosition;
    public Transform? lefHandPosition;
    public bool useRightElbow;
    public bool useLeftElbow;
    public Transform? rightElbowPosition;
    public Transform? lefElbowPosition;
    public LayerMask layerForUsers;

    /// <summary>What is carried; left out, it is this object, or the hips of a character.</summary>
    public SceneObject? objectToGrabParent;

    /// <summary>Within it, people can take the thing. Left out, it is the trigger on this object.</summary>
    public Collider? grabObjectTrigger;

    /// <summary>The place and turn of this object are those of the thing in the hands.</summary>
    public Transform? referencePosition;
    public bool useReferencePositionForEveryView;
    public Transform? referencePositionThirdPerson;
    public Transform? referencePositionFirstPerson;

    /// <summary>The thing hangs on the hips of somebody: he can be carried as long as he lies, and doesn't get up meanwhile.</summary>
    public bool objectIsCharacter;

    /// <summary>Left out, it is the one that this hangs on.</summary>
    public SceneObject? character;

    /// <summary>While it is carried, each of its bodies weighs so many kilograms, and nobody aims at them.</summary>
    public bool setRigidbodyMassValue;
    public float rigidbodyMassValue = 1f;

    /// <summary>These parts of it stay stiff while it is carried.</summary>
    public bool setExtraListKinematic;
    public List<Rigidbody> extraListKinematic = [];

    private readonly List<grabObjects> grabObjectsList = [];
    private readonly List<Rigidbody> bodies = [];
    private readonly List<(float Mass, int Layer)> ownValues = [];

    /// <summary>They hold the stiff parts to what the hands hold.</summary>
    private readonly List<FixedJoint> splints = [];
    private ragdollActivator? fallen;
    private SwitchedOff closed;

    [NotLevelData]
    public bool objectGrabed { get; private set; }

    /// <summary>The thing that hands take hold of.</summary>
    internal SceneObject whole => objectToGrabParent.OrNull() ?? fallen.OrNull()?.rootMotion.OrNull()?.Object ?? Object;

    /// <summary>Who stands on his feet is no burden.</summary>
    internal bool canBeCarried =>
        grabObjectPhysically && (!objectIsCharacter || fallen.OrNull()?.currentState == ragdollActivator.ragdollState.ragdolled);

    public bool isGrabObjectPhysicallyEnabled() => grabObjectPhysically;

    /// <summary>Puts it into somebody's free hands.</summary>
    [ActsOnce]
    public void grabObject(SceneObject currentPlayer)
    {
        if (!objectGrabed && canBeCarried && currentPlayer.Get<grabObjects>() is { hasFreeHands: true } hands)
        {
            hands.hold.take(whole);
        }
    }

    /// <summary>Whoever carries it puts it down.</summary>
    [ActsOnce]
    public void dropObject()
    {
        if (objectGrabed)
        {
            heldThing.Of(whole)?.lose();
        }
    }

    /// <summary>Nobody carries it any more.</summary>
    public void disableGrabPhysicalObject()
    {
        grabObjectPhysically = false;
        withdraw();
    }

    internal Transform? poseFor(bool firstPerson) => !useReferencePositionForEveryView ? referencePosition.OrNull()
        : (firstPerson ? referencePositionFirstPerson : referencePositionThirdPerson).OrNull();

    internal void setCarried(bool state)
    {
        if (objectGrabed == state)
        {
            return;
        }

        objectGrabed = state;
        if (state)
        {
            ease();
        }
        else
        {
            restore();
        }

        fallen.OrNull()?.setCheckGetUpPausedState(state);
        offer(!state && (!objectIsCharacter || fallen.OrNull()?.currentState == ragdollActivator.ragdollState.ragdolled));
    }

    protected override void OnCreate()
    {
        grabObjectTrigger = grabObjectTrigger.OrNull()
            ?? Object.Components.OfType<Collider>().FirstOrDefault(static part => part.IsTrigger);
        if (objectIsCharacter)
        {
            fallen = character.OrNull()?.Get<ragdollActivator>() ?? Object.GetInParents<ragdollActivator>();
            fallen.OrNull()?.eventOnEnterRagdoll.Add(() => offer(true));
            fallen.OrNull()?.eventOnExitRagdoll.Add(() => offer(false));
            offer(false);
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!objectGrabed && grabObjectPhysically && layerForUsers.Contains(other.Object.Layer)
            && other.Object.Get<grabObjects>() is { } hands
            && other.Object != fallen.OrNull()?.Object && !grabObjectsList.Contains(hands))
        {
            grabObjectsList.Add(hands);
            hands.addCurrentPhysicalObjectToGrabFound(whole);
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Get<grabObjects>() is { } hands && grabObjectsList.Remove(hands))
        {
            hands.removeCurrentPhysicalObjectToGrabFound(whole);
        }
    }

    protected override void OnDisable() => withdraw();

    private void offer(bool state)
    {
        if (this.IsAlive())
        {
            closed.End();
            closed = state ? default : SwitchedOff.Of(grabObjectTrigger);
            withdraw();
        }
    }

    private void ease()
    {
        if (setRigidbodyMassValue)
        {
            whole.GetInChildren(bodies);
            foreach (Rigidbody body in bodies)
            {
                ownValues.Add((body.Mass, body.Object.Layer));
                body.Mass = rigidbodyMassValue;
                body.Object.SetLayer("Ignore Rays");
            }
        }

        setStiff(true);
    }

    private void restore()
    {
        setStiff(false);
        for (int i = 0; i < bodies.Count; i++)
        {
            if (bodies[i].IsAlive())
            {
                bodies[i].Mass = ownValues[i].Mass;

                // The layer of the whole thing comes back with the end of the hold.
                bodies[i].Object.Layer = bodies[i].Object == whole ? whole.Layer : ownValues[i].Layer;
            }
        }

        bodies.Clear();
        ownValues.Clear();
    }

    private void setStiff(bool state)
    {
        splints.ForEach(splint => Scene.Destroy(splint.OrNull()));
        splints.Clear();
        if (state && setExtraListKinematic && whole.Get<Rigidbody>() is { } core)
        {
            foreach (Rigidbody body in extraListKinematic)
            {
                if (body.IsAlive() && body != core)
                {
                    splints.Add(body.Object.Add<FixedJoint>(splint => splint.ConnectedBody = core));
                }
            }
        }
    }

    private void withdraw()
    {
        foreach (grabObjects hands in grabObjectsList)
        {
            if (hands.IsAlive())
            {
                hands.removeCurrentPhysicalObjectToGrabFound(whole);
            }
        }

        grabObjectsList.Clear();
    }
}
