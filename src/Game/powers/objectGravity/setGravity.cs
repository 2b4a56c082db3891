namespace Tarnwick.Game;

/// <summary>
/// A zone that changes the gravity of whoever passes through it: along a direction, along its own up, or toward a point. It keeps that
/// gravity until another zone changes it.
/// </summary>
public sealed partial class setGravity : Component, ISavedProgress
{
    [Part] internal readonly zoneDirection direction = new();
    [Part] internal readonly zoneCharacters characters = new();
    [Part] internal readonly zoneBodies bodies = new();

    public triggerType typeOfTrigger;

    /// <summary>Gives back the usual gravity instead of another one.</summary>
    public bool setRegularGravity;

    /// <summary>
    /// What moves into this becomes its child: <see cref="zoneBodies.setRigidbodiesParent"/> and
    /// <see cref="zoneCharacters.setTargetParent"/>.
    /// </summary>
    public SceneObject? targetParent;

    /// <summary>Plays this clip of its own <see cref="ClipPlayer"/> again and again.</summary>
    public bool useAnimation = true;
    public string animationName = "arrowAnim";

    /// <summary>
    /// Who came in as something that nothing touches, such as somebody who teleports, or in a vehicle. It counts when he is himself again,
    /// and on his own feet.
    /// </summary>
    private readonly List<Collider> passing = [];

    /// <summary>Metres: nobody falls so far in a step.</summary>
    private const float SurelyOutside = 3f;

    private ClipPlayer? mainAnimation;

    public enum triggerType
    {
        enter = 0,
        exit = 1,
        both = 2,
    }

    /// <summary>Takes this collider as if it had entered the zone, or left it.</summary>
    public void checkTriggerType(Collider col, bool isEnter)
    {
        SceneObject thing = col.Object;
        if (characters.concerns(thing))
        {
            characters.change(thing, isEnter);
        }
        else if (col.Body is { } body && !characters.isCharacter(body.Object))
        {
            bodies.change(body);
        }
    }

    /// <summary>It has one direction for all who come in, wherever they go on to. A planet's pull counts only near it.</summary>
    internal bool turnsWhoEnters(SceneObject who) => typeOfTrigger != triggerType.exit && characters.concerns(who)
        && characters.setGravityMode && (setRegularGravity || (characters.changeGravityDirectionActive && !direction.useCenterPoint));

    protected override (string Field, string Text)? FindOversight() =>
        !characters.useWithPlayer && !characters.useWithNPC && !bodies.useWithVehicles && !bodies.useWithAnyRigidbody
        && !bodies.checkOnlyForArtificialGravitySystem
            ? ("useWithPlayer",
                "is false, and so are `useWithNPC`, `useWithVehicles` and `useWithAnyRigidbody`: it changes nobody's gravity")
            : null;

    void ISavedProgress.write(savedValues kept) => bodies.write(kept);

    void ISavedProgress.read(savedValues kept) => bodies.turnRound();

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => mainAnimation = Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (useAnimation)
        {
            mainAnimation.OrNull()?.Play(animationName);
        }
    }

    protected override void OnStep()
    {
        for (int i = passing.Count - 1; i >= 0; i--)
        {
            Collider other = passing[i];
            if (!other.IsAlive() || !(other.IsTrigger || characters.isCarried(other.Object)))
            {
                passing.RemoveAt(i);
                OnTriggerEnter(other);
            }
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (typeOfTrigger == triggerType.exit || !other.IsAlive() || isElsewhere(other))
        {
            return;
        }

        if (!other.IsTrigger)
        {
            checkTriggerType(other, true);
        }

        if (characters.concerns(other.Object) && (other.IsTrigger || characters.isCarried(other.Object)))
        {
            passing.Add(other);
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        passing.Remove(other);
        if (typeOfTrigger != triggerType.enter && !other.IsTrigger && other.IsAlive() && (setRegularGravity || !isElsewhere(other)))
        {
            checkTriggerType(other, false);
        }
    }

    /// <summary>A pad in here has sent him away: where he is now, this zone has no say.</summary>
    private bool isElsewhere(Collider other) =>
        Get<Collider>()?.Bounds.DistanceSquared(other.Transform.Position) > SurelyOutside * SurelyOutside;
}
