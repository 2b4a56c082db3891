namespace Tarnwick.Game;

/// <summary>What the gun could take now. It opens its claws as soon as there is something.</summary>
public sealed class gravityGunFinder : ComponentPart<gravityGun>
{
    /// <summary>Metres by which the player may miss.</summary>
    private const float Generosity = 0.3f;

    /// <summary>How far it reaches.</summary>
    public float maxDistanceGrab = 10f;
    public LayerMask layer;
    [NameOf<TagName>] public List<string> ableToGrabTags = [];

    /// <summary>Plays forward when something can be taken, and backward when nothing can.</summary>
    public simpleAnimationSystem? animationSystem;
    public bool useEventOnObjectFound;
    public SceneEvent eventOnObjectFound = new();
    [Ends(nameof(eventOnObjectFound)), SwitchedBy(nameof(useEventOnObjectFound))] public SceneEvent eventOnObjectLost = new();

    [NotLevelData]
    public SceneObject? currentObjectToGrabFound { get; private set; }

    public bool isCurrentObjectToGrabFound(SceneObject objectToCheck) => objectToCheck == currentObjectToGrabFound;

    internal void look() => find(findAhead());

    internal void forget() => find(null);

    /// <summary>The gun has taken it, with open claws.</summary>
    internal void handOver() => currentObjectToGrabFound = null;

    internal void closeClaws() => animationSystem.OrNull()?.playBackwardAnimation();

    /// <summary>What the player looks at, or else the first thing close to that line.</summary>
    private SceneObject? findAhead()
    {
        Transform eye = Owner.eye;
        float behind = MathF.Max(0f, Vector3.Dot(Owner.holder.Position - eye.Position, eye.Forward));
        Vector3 start = eye.Position + (eye.Forward * behind);
        return (Physics.Look(start, eye.Forward, out RayHit hit, maxDistanceGrab, layer)
            ? grabFinder.takableAt(hit.Collider, ableToGrabTags) : null)
            ?? (Physics.LookWide(start, Generosity, eye.Forward, out hit, maxDistanceGrab, layer)
                ? grabFinder.takableAt(hit.Collider, ableToGrabTags) : null);
    }

    private void find(SceneObject? thing)
    {
        bool hadOne = currentObjectToGrabFound.IsAlive();
        currentObjectToGrabFound = thing;
        if (thing != null == hadOne)
        {
            return;
        }

        if (thing != null)
        {
            animationSystem.OrNull()?.playForwardAnimation();
        }
        else
        {
            closeClaws();
        }

        if (useEventOnObjectFound)
        {
            (thing != null ? eventOnObjectFound : eventOnObjectLost).Raise();
        }
    }
}
