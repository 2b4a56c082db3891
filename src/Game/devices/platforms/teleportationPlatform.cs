namespace Tarnwick.Game;

/// <summary>
/// A pad that sends whoever steps on it to another pad, at once or with the use key. Who arrives there stays until he has stepped off.
/// </summary>
public sealed class teleportationPlatform : Zone<Rigidbody>, IServesOnePlayer, ISavedProgress
{
    public bool teleportEnabled = true;

    /// <summary>The other pad.</summary>
    public Transform? platformToMove;

    /// <summary>What counts as ground at the arrival.</summary>
    public LayerMask layermask;

    /// <summary>The platform waits for the use key.</summary>
    public bool useButtonToActivate;

    /// <summary>Who arrives here falls as this zone says.</summary>
    public bool setGravityDirection;
    public setGravity? setGravityManager;
    public bool callEventOnTeleport;
    public SceneEvent eventOnTeleport = new();
    public bool callEventOnEveryTeleport;

    private const float SearchHeight = 2f;

    /// <summary>Seconds of a loaded game. Who is noticed until then stood here before.</summary>
    private const float TimeToNotice = 0.1f;

    /// <summary>Seconds until all that somebody has left knows of it.</summary>
    private const float TimeToLeave = 0.05f;

    private readonly List<RayHit> below = [];
    private Rigidbody? arrived;
    private SceneObject? user;
    private bool eventCalled;
    private double opensAt = double.NegativeInfinity;

    /// <summary>Who has the pad to himself.</summary>
    public SceneObject? objectInside => Inside.Length > 0 ? Inside[0].Object : arrived.OrNull()?.Object;

    /// <summary>Who presses the key here goes himself, whoever came before him.</summary>
    public void setCurrentUser(SceneObject player) => user = player;

    [ActsOnce]
    public void activateDevice()
    {
        if (teleportEnabled && useButtonToActivate)
        {
            send(isInside(user) ? user : objectInside);
        }

        user = null;
    }

    [ActsOnce]
    public void activateTeleport() => send(objectInside);

    /// <summary>Sets something down here.</summary>
    [ActsOnce]
    public void sendObject(SceneObject objectToMove)
    {
        Vector3 up = Transform.Up;
        if (objectToMove.Get<Rigidbody>() is not { } body || !findGround(body, up, out Vector3 place))
        {
            return;
        }

        arrived = body;
        body.Velocity = Vector3.Zero;
        if (ragdollActivator.whoLies(objectToMove) is { } fallen)
        {
            fallen.model.lay(place, up);
        }

        body.Transform.Position = place;
        if (setGravityDirection && setGravityManager.IsAlive() && objectToMove.Get<Collider>() is { } shape)
        {
            setGravityManager.checkTriggerType(shape, true);
            StartRoutine(turnAgain(shape));

            // Whoever arrives at a ceiling would stand in it until he has turned.
            objectToMove.Get<gravitySystem>()?.turn.standBefore(place, up);
        }

        journey.tell(objectToMove);
    }

    /// <summary>The zone that he has left may have its say only now, and here this one's counts.</summary>
    private IEnumerator<Wait> turnAgain(Collider newcomer)
    {
        yield return Wait.Seconds(TimeToLeave);
        if (newcomer.IsAlive() && setGravityManager.IsAlive())
        {
            setGravityManager.checkTriggerType(newcomer, true);
        }
    }

    /// <summary>Here he fell as this pad's zone says. It is left behind, though it may hear of him only now.</summary>
    private static IEnumerator<Wait> fallAsUsual(SceneObject who)
    {
        for (int i = 0; i < 2 && who.IsAlive(); i++)
        {
            if (who.Get<gravitySystem>() is { } gravity)
            {
                gravity.setNormal(gravity.ownUp.regularGravity);
            }
            else
            {
                who.Get<artificialObjectGravity>()?.removeGravity();
                who.Get<Rigidbody>()?.OwnGravity = null;
            }

            yield return Wait.Seconds(TimeToLeave);
        }
    }

    public void setTeleportEnabledState(bool state) => teleportEnabled = state;

    /// <summary>Nobody is sent from beside it.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => useButtonToActivate && objectInside == null;

    void ISavedProgress.write(savedValues kept)
    {
        if (objectInside != null)
        {
            kept.put("taken", true);
        }

        if (eventCalled)
        {
            kept.put("told", true);
        }
    }

    /// <summary>Whoever was only in the air above it is sent on as he comes down.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        eventCalled = kept.isTrue("told");
        opensAt = kept.isTrue("taken") ? Time.Now + TimeToNotice : opensAt;
    }

    protected override string? FindGap(NameScope level) => base.FindGap(level)
        ?? (platformToMove == null ? "sends nobody anywhere without a `platformToMove`" : null);

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    /// <summary>Whoever has just arrived is not sent back.</summary>
    protected override void OnEntered(Rigidbody who)
    {
        arrived = Time.Now < opensAt ? who : arrived;
        if (who == arrived || !teleportEnabled || Inside.Length > 1)
        {
            return;
        }

        heldThing.Of(who.Object)?.lose();
        ragdollActivator.whoLies(who.Object)?.getBodyRigidbodyList().ForEach(static limb => heldThing.Of(limb.Object)?.lose());
        if (!useButtonToActivate)
        {
            activateTeleport();
        }
    }

    protected override void OnLeft(Rigidbody who)
    {
        if (who != arrived)
        {
            return;
        }

        if (isDown(who))
        {
            StartRoutine(awaitFeet(who));
        }
        else
        {
            arrived = null;
        }
    }

    /// <summary>Nobody steps off before he stands: a body that rolls at the edge, or gets up, touches nothing for a moment.</summary>
    private IEnumerator<Wait> awaitFeet(Rigidbody who)
    {
        while (who == arrived && isDown(who))
        {
            yield return Wait.NextFrame;
        }

        yield return Wait.Seconds(TimeToLeave);
        if (who == arrived && !isInside(who.OrNull()?.Object))
        {
            arrived = null;
        }
    }

    private static bool isDown(Rigidbody who) =>
        who.IsAlive() && who.Object.Get<ragdollActivator>() is { currentState: not ragdollActivator.ragdollState.animated };

    /// <summary>Somebody who lies there is one thing, not a dozen limbs, and the same as when he stands.</summary>
    protected override Rigidbody? Identify(Collider other) => other.Body is not { IsKinematic: false } body ? null
        : ragdollActivator.whoLies(applyDamage.getCharacterOrVehicle(other.Object)) is { mainRigidbody: { } whole } ? whole : body;

    private bool isInside(SceneObject? who)
    {
        foreach (Rigidbody one in Inside)
        {
            if (one.Object == who)
            {
                return true;
            }
        }

        return false;
    }

    private void send(SceneObject? visitor)
    {
        if (visitor == null || platformToMove.OrNull()?.Get<teleportationPlatform>() is not { } destination)
        {
            return;
        }

        destination.sendObject(visitor);
        if (setGravityDirection && setGravityManager.IsAlive() && !destination.setGravityDirection)
        {
            StartRoutine(fallAsUsual(visitor));
        }

        if (callEventOnTeleport && (!eventCalled || callEventOnEveryTeleport))
        {
            eventCalled = true;
            savedDeeds.count(this);
            eventOnTeleport.Raise();
        }
    }

    /// <summary>The highest ground over the pad that isn't the newcomer or somebody else.</summary>
    private bool findGround(Rigidbody body, Vector3 up, out Vector3 place)
    {
        Physics.RayCastAll(Transform.Position + (up * SearchHeight), -up, below, float.PositiveInfinity, layermask);
        place = default;
        float least = float.PositiveInfinity;
        foreach (RayHit hit in below)
        {
            if (!hit.Collider.IsTrigger && hit.Body is not { IsKinematic: false } && hit.Distance < least)
            {
                (place, least) = (hit.Point, hit.Distance);
            }
        }

        return float.IsFinite(least);
    }
}
