namespace Tarnwick.Game;

/// <summary>Who found the pickup: a player, a vehicle with a driver, or an AI character.</summary>
public sealed class pickupFinder : ComponentPart<pickUpObject>
{
    public bool usableByAnything;
    public bool usableByPlayer = true;
    public bool usableByVehicles = true;
    public bool usableByCharacters;

    private bool finderIsPlayer;
    private bool finderIsVehicle;
    private bool finderIsCharacter;

    /// <summary>
    /// Metres that whoever threw it away has to walk before it comes to him again, once it has left him: it may roll back.
    /// </summary>
    private const float WayBack = 0.7f;

    /// <summary>Weapons of the dead lie there for hours, long after their owners were removed.</summary>
    private readonly WeakReference<SceneObject?> lastOwner = new(null);

    private SceneObject? thrower
    {
        get => lastOwner.TryGetTarget(out SceneObject? who) ? who : null;
        set => lastOwner.SetTarget(value);
    }

    private Vector3 thrownFrom;
    private bool hasLeft;

    /// <summary>Rounds lie beside their weapon, and may be found a moment before it.</summary>
    private bool lackedWeapon;

    [BeginsAnew("who was there last")] public SceneObject? finder { get; private set; }

    /// <summary>Whom to tell: the player who found it, or the driver.</summary>
    [BeginsAnew("who was there last")] public SceneObject? player { get; private set; }

    internal bool isPlayer => finderIsPlayer;

    internal bool isVehicle => finderIsVehicle;

    /// <summary>Nobody takes it from a seat, as his car passes.</summary>
    private bool isForHands => Owner.pickType is pickUpObject.pickUpType.weapon or pickUpObject.pickUpType.attachment;

    internal bool isForCharacters => usableByAnything || usableByCharacters;

    private bool isAllowed => usableByAnything || (finderIsPlayer && usableByPlayer) || (finderIsVehicle && usableByVehicles)
        || (finderIsCharacter && isForCharacters);

    public void setFinderType(bool isPlayer, bool isVehicle, bool isCharacter)
    {
        finderIsPlayer = isPlayer;
        finderIsVehicle = isVehicle;
        finderIsCharacter = isCharacter;
    }

    internal void touch(Collider col)
    {
        if (!Owner.flight.isResting && !isThrower(col))
        {
            meet(col);
            lackedWeapon = Owner.pickType == pickUpObject.pickUpType.ammo && !hasWeapon(col);
        }
    }

    /// <summary>
    /// A weapon waits for hands that are busy, and for whoever just threw it away; rounds for who finds their weapon beside them; a medkit
    /// for who is hurt where he stands.
    /// </summary>
    internal void touchAgain(Collider col)
    {
        if (lackedWeapon && hasWeapon(col))
        {
            touch(col);
            return;
        }

        if (Owner.pickType is pickUpObject.pickUpType.health or pickUpObject.pickUpType.energy
            && Owner.pickUpOption == pickUpObject.pickUpMode.trigger
            && !col.IsFirm && !col.IsTrigger)
        {
            meet(col);
            return;
        }

        if (Owner.pickType == pickUpObject.pickUpType.weapon
            && Owner.pickUpOption == pickUpObject.pickUpMode.trigger && !Owner.flight.isResting
            && !isThrower(col)
            && col.Object.Get<playerWeaponsManager>() is { storePickedWeaponsOnInventory: false } weapons
            && weapons.hasRoomFor(Owner.secondaryString))
        {
            meet(col);
        }
    }

    internal void waitFor(SceneObject newThrower) => (thrower, thrownFrom, hasLeft) = (newThrower, newThrower.Transform.Position, false);

    internal void leave(Collider col) => hasLeft |= col.Object == thrower;

    /// <summary>Whoever still stands over it has just thrown it away.</summary>
    internal void write(savedValues kept, string name)
    {
        if (!hasLeft && thrower.IsAlive())
        {
            kept.put($"{name} thrower", savedProgress.pathOf(thrower));
        }
    }

    internal void read(savedValues kept, string name)
    {
        if (kept.has($"{name} thrower") && Scene.FindPath(kept.text($"{name} thrower")) is { } who)
        {
            waitFor(who);
        }
    }

    internal void meet(Collider col)
    {
        if (Owner.flight.touched || Owner.goods.isTaken || !recognise(col))
        {
            return;
        }

        Owner.getComponents();
        bool waitsForKey = Owner.pickUpOption == pickUpObject.pickUpMode.button;
        if ((waitsForKey && finderIsPlayer) || !canTake())
        {
            return;
        }

        letGo();
        if (waitsForKey)
        {
            Owner.goods.take();
        }
        else
        {
            Owner.flight.begin();
        }
    }

    internal void takeByButton()
    {
        // Of several players who stand here, the one who presses the key has it.
        electronicDevice? key = Object.GetInChildren<electronicDevice>();
        if (key?.getCurrentPlayer() is { } user)
        {
            setPlayer(user);
        }

        // Whatever is left is free for the next one.
        key?.setUsingDeviceState(false);

        if (!Owner.goods.isTaken && !Owner.flight.touched && finder.IsAlive() && canTake())
        {
            letGo();
            Owner.goods.take();
        }
    }

    private bool isThrower(Collider col)
    {
        if (hasLeft && thrower.IsAlive() && Vector3.Distance(thrower.Transform.Position, thrownFrom) > WayBack)
        {
            thrower = null;
        }

        // A guard who is back on his feet fetches what he dropped when he died.
        return col.Object == thrower && col.Object.Get<findObjectivesSystem>() is not { searchingWeapon: true };
    }

    private bool hasWeapon(Collider col) =>
        col.Object.Get<playerWeaponsManager>()?.checkIfWeaponIsAvailable(Owner.secondaryString) == true;

    private void setPlayer(SceneObject user)
    {
        setFinderType(isPlayer: true, isVehicle: false, isCharacter: false);
        finder = player = user;
    }

    private bool canTake()
    {
        bool result = isAllowed && Owner.goods.check();
        Owner.showPromptAgain();
        return result;
    }

    private bool recognise(Collider col)
    {
        SceneObject who = col.Object;
        if (who.Tag == "Player" && !col.IsTrigger)
        {
            setPlayer(who);
            return !isForHands || who.Get<playerController>()?.driving != true;
        }

        if (who.Get<vehicleHUDManager>() is { } hub)
        {
            if (!hub.isVehicleBeingDriven())
            {
                return false;
            }

            setFinderType(isPlayer: false, isVehicle: true, isCharacter: false);
            player = hub.boarding.driver;
            finder = who;
            return true;
        }

        // A character takes a weapon only when it set out for one.
        if (who.Get<AINavMesh>() == null || col.IsTrigger
            || (Owner.pickType == pickUpObject.pickUpType.weapon && who.Get<findObjectivesSystem>() is { searchingWeapon: false }))
        {
            return false;
        }

        setFinderType(isPlayer: false, isVehicle: false, isCharacter: true);
        player = null;
        finder = who;
        return true;
    }

    /// <summary>Nobody goes on holding what somebody else takes.</summary>
    private void letGo()
    {
        if (finderIsPlayer)
        {
            heldThing.Of(Object)?.lose();
        }
    }
}
