namespace Tarnwick.Game;

/// <summary>One blast: whatever is before the character flies away, and whoever stands there falls over.</summary>
public sealed class pushObjectsPower : aimedPower
{
    /// <summary>Metres behind the character from which a thing would still take him along.</summary>
    private const float Back = 2.5f;
    private const float Girth = 0.4f;

    /// <summary>Degrees to the left and right within which somebody is meant.</summary>
    private const float MeantWithin = 25f;

    /// <summary>Metres that another player is shoved: lying about for ten seconds is no game for him.</summary>
    private const float Shove = 3f;

    private readonly List<Collider> colliders = [];
    private readonly List<SceneObject> pushed = [];

    /// <summary>The middle of what it reaches.</summary>
    public Transform? pushObjectsCenter;

    /// <summary>Left out, the reach ends at the character.</summary>
    public bool useCustomPushCenterDistance;
    public float pushCenterDistance;

    /// <summary>Things with these tags stay where they are.</summary>
    [NameOf<TagName>] public List<string> ignoreTagList = [];

    /// <summary>The message that everybody in reach gets, with the direction.</summary>
    public string messageNameToSend = "pushCharacter";

    /// <summary>How far those fly who fall over.</summary>
    public float pushCharacterForce = 1f;

    /// <summary>For each kilogram.</summary>
    public float forceToApply = 4000f;
    public ForceMode forceMode = ForceMode.Force;
    public bool canApplyForceToVehicles = true;
    public float applyForceToVehiclesMultiplier = 0.2f;

    /// <summary>Away from a point instead of along the view.</summary>
    public bool pushObjectsFromCenterPosition;

    /// <summary>That point; left out, it is the character.</summary>
    public Transform? centerPosition;

    protected override void OnStart()
    {
        if (!useCustomPushCenterDistance && pushObjectsCenter.IsAlive())
        {
            pushCenterDistance = Vector3.Distance(Transform.Position, pushObjectsCenter.Position);
        }
    }

    private protected override bool cast()
    {
        pushed.Clear();
        SceneObject? rooted = null;
        bool anybodyFalls = false;
        Physics.OverlapSphere(
            (pushObjectsCenter.OrNull() ?? Transform).Position, pushCenterDistance, colliders, layer == default ? null : layer);
        foreach (Collider part in colliders)
        {
            SceneObject thing = part.Object;
            if (!part.IsTrigger && thing != Object && !ignoreTagList.Contains(thing.Tag) && !walls.hide(part, this))
            {
                if (!shoveFriend(thing))
                {
                    topple(thing);
                    push(thing);
                }

                anybodyFalls |= thing.Get<ragdollActivator>() != null;
                rooted = isRooted(thing) ? thing : rooted;
            }
        }

        bool isMet = anybodyFalls || pushed.Count > 0;
        if (isMet || rooted != null)
        {
            flash();
        }

        if (rooted == null)
        {
            return isMet;
        }

        // It rings, and the player reads why: the power would pass for a broken one, whatever crates fly about.
        decalManager.playImpact(rooted, rooted.Transform.Position + rooted.Transform.Up, 1f);
        powersManager!.shot.whyInVain = $"{rooted.Get<health>()?.bar.characterName ?? "It"} stands fast";
        return anybodyFalls;
    }

    /// <summary>A turret before the player's eyes, which nothing moves.</summary>
    private bool isRooted(SceneObject thing)
    {
        Vector3 up = Physics.UpOf(Object), way = (thing.Transform.Position - eye.Position).OnPlane(up);
        return thing.Get<manageAITarget>() != null && !applyDamage.checkIfDead(thing)
            && Maths.Angle(way, eye.Forward.OnPlane(up)) < MeantWithin;
    }

    /// <summary>A player whom another player meets stays on his feet. He may fall off something, but not to his death.</summary>
    private bool shoveFriend(SceneObject thing)
    {
        if (Get<playerController>() is not { usedByAI: false } self
            || thing.GetInParents<playerController>() is not { usedByAI: false } friend || friend == self)
        {
            return false;
        }

        if (!pushed.Contains(friend.Object))
        {
            pushed.Add(friend.Object);
            friend.pushes.save();
            friend.pushes.slideBy(Transform.Forward * Shove);
        }

        return true;
    }

    private void topple(SceneObject thing)
    {
        if (thing.Get<health>() != null)
        {
            annoy(thing);
        }

        Vector3 way = Transform.Forward * pushCharacterForce;
        thing.Send(messageNameToSend, way);

        // Of whoever lies there already only the limbs are left to be reached.
        if (thing.Get<characterDamageReceiver>()?.character.OrNull()?.Get<ragdollActivator>() is { } lying
            && lying.Object != Object && !pushed.Contains(lying.Object))
        {
            pushed.Add(lying.Object);
            lying.fall.pushOn(way);
        }
    }

    /// <summary>Once each, however many parts of it are in reach.</summary>
    private void push(SceneObject thing)
    {
        Rigidbody? body = canApplyForceToVehicles ? applyDamage.applyForce(thing)
            : applyDamage.canApplyForce(thing) ? thing.Get<Rigidbody>() : null;
        if (body == null || body.Object == Object || pushed.Contains(body.Object))
        {
            return;
        }

        pushed.Add(body.Object);
        heldThing.Of(body.Object)?.lose();
        heldThing.takeAway(body.Object);
        Vector3 direction = pushObjectsFromCenterPosition
            ? (body.Transform.Position - (centerPosition.OrNull() ?? Transform).Position).Normalized() : eye.Forward;
        if (comesFromBehind(body, direction))
        {
            // Whoever stands before the wing of a flyer pushes it to the side, and not himself over the cliff.
            Vector3 up = Physics.UpOf(Object), side = Vector3.Cross(up, direction).Normalized();
            float beside = Vector3.Dot(body.Transform.Position - Transform.Position, side);
            direction = MathF.Abs(beside) > Girth ? side * MathF.Sign(beside) : Vector3.Zero;
        }

        float strength = throwCharge.speedOf(forceToApply, forceMode)
            * (applyDamage.isVehicle(thing) ? applyForceToVehiclesMultiplier : 1f);
        body.AddForce(direction * strength, ForceMode.VelocityChange);
    }

    /// <summary>A broad thing beside him would run into him.</summary>
    private bool comesFromBehind(Rigidbody body, Vector3 direction)
    {
        Vector3 waist = Transform.Position + Physics.UpOf(Object);
        List<Collider> behind = spareLists<Collider>.rent();
        Physics.OverlapCapsule(waist - (direction * Girth * 1.3f), waist - (direction * Back), Girth, behind);
        bool isBehind = behind.Exists(part => part.Body == body && !part.IsTrigger);
        spareLists<Collider>.giveBack(behind);
        return isBehind;
    }
}
