namespace Tarnwick.Game;

/// <summary>A thing that is carried in the hands. Its trigger offers it to whoever comes near.</summary>
public sealed class grabPhysicalObjectSystem : Component
{
    /// <summary>It can be carried now.</summary>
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

    /// <summary>What is carried; left out, it is this object.</summary>
    public SceneObject? objectToGrabParent;

    /// <summary>Within it, people can take the thing.</summary>
    public Collider? grabObjectTrigger;

    /// <summary>Its place and turn are those of the thing in the hands.</summary>
    public Transform? referencePosition;
    public bool useReferencePositionForEveryView;
    public Transform? referencePositionThirdPerson;
    public Transform? referencePositionFirstPerson;

    /// <summary>The room that it takes before its carrier.</summary>
    public Vector3 colliderScale;
    public Vector3 colliderOffset;

    private readonly List<grabObjects> grabObjectsList = [];

    [NotLevelData]
    public bool objectGrabed { get; private set; }

    /// <summary>The thing that hands take hold of.</summary>
    internal SceneObject whole => objectToGrabParent.OrNull() ?? Object;

    public bool isGrabObjectPhysicallyEnabled() => grabObjectPhysically;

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
        objectGrabed = state;
        grabObjectTrigger.OrNull()?.Enabled = !state;
        withdraw();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!objectGrabed && grabObjectPhysically && layerForUsers.Contains(other.Object.Layer) && other.Object.Get<grabObjects>() is { } hands
            && !grabObjectsList.Contains(hands))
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
