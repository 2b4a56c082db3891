namespace Tarnwick.Game;

/// <summary>The partner whom the character follows, and the order it has from him.</summary>
public sealed class allyOrders : ComponentPart<AINavMesh>
{
    public SceneEvent eventOnPartnerFound = new();
    public SceneEvent eventOnDeath = new();

    /// <summary>Raised on the partner's table of named events, so that he can list his allies.</summary>
    public string addAIToFriendListManagerEventName = "Add AI To Friend List Manager";
    public string removeAIToFriendListManagerEventName = "Remove AI From Friend List Manager";

    private order current;

    /// <summary>Where it hides, or what it attacks.</summary>
    private Transform? goal;

    /// <summary>Where it was told to wait, on a ferry or on land.</summary>
    private Transform? post;
    private GroundPlace postOnGround;

    [Flags]
    private enum order
    {
        none = 0,
        attacking = 1,
        following = 2,
        waiting = 4,
        hiding = 8,
    }

    public Transform? partner { get; private set; }

    public void partnerFound(Transform currentPartner)
    {
        partner = currentPartner;
        Owner.choice.setTarget(currentPartner);
        Owner.choice.setPatrolState(false);
        eventOnPartnerFound.Raise();
        partner.Get<remoteEventSystem>()?.callRemoveEventWithGameObject(addAIToFriendListManagerEventName, Object);
    }

    public void removeFromPartnerList()
    {
        if (partner.IsAlive())
        {
            partner.Get<remoteEventSystem>()?.callRemoveEventWithTransform(removeAIToFriendListManagerEventName, Transform);
        }
    }

    public void removePartner()
    {
        removeFromPartnerList();
        if (partner != null && Owner.choice.currentTarget == partner)
        {
            Owner.choice.removeTarget();
        }

        partner = null;
    }

    public void setAIStateToDead() => eventOnDeath.Raise();

    [ActsOnce]
    public void attack(Transform? newTarget)
    {
        Owner.choice.setTargetType(isFriendly: false, isObject: false);
        take(order.attacking, newTarget);

        // He fights whom he was sent after, also somebody with whom his side lives in peace.
        if (newTarget.IsAlive())
        {
            Object.Get<findObjectivesSystem>()?.known.learn(newTarget.Object);
        }
    }

    [ActsOnce]
    public void follow(Transform? newTarget)
    {
        Owner.choice.setTargetType(isFriendly: true, isObject: false);
        take(order.following, newTarget);
        Owner.plan.followingTarget = true;
        Object.Get<findObjectivesSystem>()?.company.callBack();
    }

    /// <summary>Stays where it is; the target doesn't matter.</summary>
    [ActsOnce]
    public void wait(Transform? newTarget)
    {
        take(order.waiting, null);
        keepPost(Transform.Position);
    }

    [ActsOnce]
    public void hide(Transform? newTarget) => take(order.hiding, newTarget);

    /// <summary>Says what it is doing, be it several things; none of them lifts the order.</summary>
    public void setCharacterStates(bool attackValue, bool followValue, bool waitValue, bool hideValue) =>
        current = (attackValue ? order.attacking : order.none) | (followValue ? order.following : order.none)
            | (waitValue ? order.waiting : order.none) | (hideValue ? order.hiding : order.none);

    public bool isCharacterAttacking() => current.HasFlag(order.attacking);

    public bool isCharacterFollowing() => current.HasFlag(order.following);

    public bool isCharacterWaiting() => current.HasFlag(order.waiting);

    public bool isCharacterHiding() => current.HasFlag(order.hiding);

    /// <summary>Whom it was sent after is dead or gone, be it by other hands.</summary>
    internal bool hasNobodyLeftToAttack() =>
        isCharacterAttacking() && goal is not null && (!goal.IsAlive() || !goal.Object.IsActive || aiTarget.isDead(goal.Object));

    /// <summary>In each frame: a ferry takes it along.</summary>
    internal void followPost() => post.OrNull()?.Position = postOnGround.Position;

    /// <summary>After a fight: back to where it waited or hid. False when it may follow.</summary>
    internal bool obeyAgain()
    {
        if (!isCharacterWaiting() && !isCharacterHiding())
        {
            return false;
        }

        Owner.choice.setTarget(isCharacterWaiting() ? post.OrNull() : goal.OrNull());
        Owner.choice.setTargetType(isFriendly: false, isObject: true);
        return true;
    }

    internal void write(savedValues kept)
    {
        if (isCharacterWaiting() && post.IsAlive())
        {
            kept.put("waits", post.Position);
        }
        else if (isCharacterHiding() && goal.IsAlive())
        {
            kept.put("hides", savedProgress.pathOf(goal.Object));
        }
    }

    /// <summary>He was told so before the game was saved.</summary>
    internal void read(savedValues kept)
    {
        if (kept.hasPlace("waits"))
        {
            wait(null);
            keepPost(kept.vector("waits"));
        }
        else if (Scene.FindPath(kept.text("hides")) is { } place)
        {
            hide(place.Transform);
        }

        obeyAgain();
    }

    /// <summary>He isn't where his partner is.</summary>
    internal static bool areIn(savedValues kept) => kept.hasPlace("waits") || kept.has("hides");

    private void keepPost(Vector3 place)
    {
        post = post.OrNull() ?? Scene.Create("Post", Transform.Parent).Transform;
        postOnGround = Ground.Below(Transform, place).Mark(place, Transform.Rotation);
        followPost();
    }

    private void take(order given, Transform? target)
    {
        current = given;
        goal = target;
        Owner.choice.setTarget(target);
    }
}
