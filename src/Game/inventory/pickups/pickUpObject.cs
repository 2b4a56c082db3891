namespace Tarnwick.Game;

/// <summary>
/// Something to pick up: by touching it, or with the use key. Whoever finds it gets as much as there is room for. Of what goes into an
/// inventory, the rest stays here.
/// </summary>
public sealed partial class pickUpObject : Component, IUsedUp
{
    public pickUpType pickType;

    /// <summary>Health, energy, rounds, litres, slots, or how many things there are.</summary>
    [Within(0, 1000000)] public int amount;
    public bool useAmountPerUnit;
    public int amountPerUnit;

    /// <summary>The name of a weapon or a power.</summary>
    public string secondaryString = "";

    /// <summary>The name of an attachment.</summary>
    public string tertiaryString = "";
    public pickUpMode pickUpOption;

    /// <summary>The pickup never rolls away, and is found from one metre.</summary>
    public bool staticPickUp;

    /// <summary>The use key shows it from near first.</summary>
    public bool canBeExamined;

    [Part] internal readonly pickupFinder found = new();
    [Part] internal readonly pickupGoods goods = new();
    [Part] internal readonly pickupFlight flight = new();
    [Part] internal readonly pickupNews news = new();

    private SceneObject? examiner;
    private bool isLeftAlone;
    private SphereCollider? mainSphereCollider;
    private inventoryObject? inventoryObjectManager;
    private deviceStringAction? deviceStringActionManager;

    public enum pickUpType
    {
        health = 0,
        energy = 1,
        ammo = 2,
        inventory = 3,
        jetpackFuel = 4,
        weapon = 5,
        inventoryExtraSpace = 6,
        map = 7,
        vehicleFuel = 8,
        attachment = 9,
        power = 10,
    }

    public enum pickUpMode
    {
        trigger = 0,
        button = 1,
    }

    public bool examiningObject { get; private set; }

    /// <summary>Somebody had it already.</summary>
    internal bool wasThrownAway { get; private set; }

    /// <summary>What flies to its finder may be in his inventory already.</summary>
    public bool isUsedUp => goods.isTaken || (flight.touched && goods.isStored);

    /// <summary>Somebody took a part of it.</summary>
    internal bool isRest { get; private set; }

    internal Rigidbody? body { get; private set; }

    /// <summary>What an inventory would hold of it.</summary>
    internal inventoryInfo? record => inventoryObjectManager.OrNull()?.inventoryObjectInfo;

    internal int total => useAmountPerUnit ? amount * amountPerUnit : amount;

    protected override string? FindGap(NameScope level) =>
        pickType == pickUpType.power && level.FindAll<powersAndAbilitiesSystem>().TrueForAll(who => !who.knows(secondaryString))
            ? $"gives nothing: no `powersAndAbilitiesSystem` has a power `{secondaryString}`"
        : pickType is pickUpType.ammo or pickUpType.weapon && !isWeaponOf(level)
            ? $"gives nothing: there is no weapon `{secondaryString}`" : null;

    public SphereCollider? getPickupTrigger() => mainSphereCollider.OrNull() ?? Object.GetInChildren<SphereCollider>();

    /// <summary>Carrying it about switched its trigger off.</summary>
    [ActsOnce]
    public void activateObjectTrigger() => getPickupTrigger()?.Enabled = true;

    public void setPickUpAmount(int newAmount)
    {
        amount = newAmount;
        writeRecord();
    }

    public void setNewAmount(int newAmount) => setPickUpAmount(newAmount);

    [ActsOnce]
    public void checkTriggerInfo(Collider col) => found.meet(col);

    /// <summary>Hands it over without a flight or an icon. False if the finder has no need or room for it.</summary>
    internal bool takeAtOnce(Collider finder)
    {
        pickUpOption = pickUpMode.trigger;
        flight.moveToPlayerOnTrigger = news.usePickupIconOnScreen = false;
        found.meet(finder);
        return goods.isTaken;
    }

    /// <summary>The use key: takes it, or looks at it first.</summary>
    [ActsOnce]
    public void pickObjectByButton()
    {
        if (isLeftAlone)
        {
            return;
        }

        if (canBeExamined && !examiningObject)
        {
            examiningObject = true;
            examiner = Object.GetInChildren<electronicDevice>()?.getCurrentPlayer() ?? found.player;
            news.pauseIcon(true);
        }
        else
        {
            found.takeByButton();
        }
    }

    /// <summary>Of several who look at it, this one takes it.</summary>
    internal void takeInto(SceneObject hands)
    {
        Object.GetInChildren<electronicDevice>()?.setCurrentUser(hands);
        pickObjectByButton();
    }

    /// <summary>Whoever looked at it doesn't want it, or walked away.</summary>
    [ActsOnce]
    public void cancelPickObject()
    {
        if (canBeExamined && examiningObject)
        {
            news.pauseIcon(false);
            examiningObject = false;
            // The end of its use calls this pickup once more, as the key would.
            isLeftAlone = true;
            Object.GetInChildren<electronicDevice>()?.cancelUseElectronicDevice();
            isLeftAlone = false;
        }
    }

    /// <summary>Makes it ready. Whoever creates one and hands it over in the same moment calls this first.</summary>
    public void getComponents()
    {
        if (body != null)
        {
            return;
        }

        body = Object.GetOrAdd<Rigidbody>();
        mainSphereCollider = Object.GetInChildren<SphereCollider>();
        if (staticPickUp)
        {
            body.IsKinematic = true;
            mainSphereCollider.OrNull()?.Radius = 1f / Transform.Scale.X;
        }

        if ((pickUpOption == pickUpMode.trigger || canBeExamined || isForVehicles(pickType))
            && mainSphereCollider.OrNull()?.Object is { } reach && reach != Object)
        {
            reach.GetOrAdd<pickupReach>().pickup = this;
        }

        writeRecord();
        news.register();
        deviceStringActionManager = Object.GetInChildren<deviceStringAction>();
        if (deviceStringActionManager is { deviceName: "" })
        {
            deviceStringActionManager.deviceName = record?.Name ?? secondaryString;
        }

        if (pickUpOption == pickUpMode.trigger && deviceStringActionManager != null)
        {
            deviceStringActionManager.setIconEnabledState(false);
            deviceStringActionManager.Object.Tag = "Untagged";
        }
    }

    /// <summary>What is left after somebody took some of it.</summary>
    internal void keep(int rest)
    {
        isRest = true;
        useAmountPerUnit &= record != null;
        setPickUpAmount(rest);
        flight.land();
    }

    /// <summary>How much of it is left.</summary>
    internal void write(savedValues kept, string name)
    {
        kept.put($"{name} amount", amount);
        kept.put($"{name} in units", useAmountPerUnit);
        found.write(kept, name);
    }

    internal void read(savedValues kept, string name)
    {
        found.read(kept, name);
        if (kept.has($"{name} amount"))
        {
            isRest = true;
            useAmountPerUnit &= kept.isTrue($"{name} in units");
            setPickUpAmount(kept.whole($"{name} amount"));
        }
    }

    internal void throwAway(SceneObject thrower)
    {
        wasThrownAway = true;
        found.waitFor(thrower);
        markRegister.Of(Scene).noticeDropped(this);
    }

    internal void leave(Collider who)
    {
        found.leave(who);
        if (who.Object == examiner)
        {
            cancelPickObject();
        }
    }

    internal void showPromptAgain() => deviceStringActionManager.OrNull()?.disableIconOnPress = false;

    protected override void OnStart()
    {
        flight.layDown();
        getComponents();
    }

    protected override void OnFrame() => flight.fly();

    protected override void OnTriggerEnter(Collider other) => found.touch(other);

    protected override void OnTriggerExit(Collider other) => leave(other);

    protected override void OnTriggerStay(Collider other) => found.touchAgain(other);

    private bool isWeaponOf(NameScope level) =>
        level.FindAll<playerWeaponSystem>().Exists(weapon => weapon.getWeaponSystemName() == secondaryString)
        || level.FindAll<vehicleWeaponSystem>().Exists(vehicle => vehicle.weapons.Exists(weapon => weapon.Name == secondaryString));

    private void writeRecord()
    {
        inventoryObjectManager = inventoryObjectManager.OrNull() ?? (holdsThing(pickType) ? Object.GetInChildren<inventoryObject>() : null);
        if (record is { } thing)
        {
            thing.amount = amount;
            thing.amountPerUnit = useAmountPerUnit ? amountPerUnit : thing.amountPerUnit;
        }
    }

    private static bool isForVehicles(pickUpType type) =>
        type is pickUpType.health or pickUpType.energy or pickUpType.ammo or pickUpType.vehicleFuel;

    private static bool holdsThing(pickUpType type) =>
        type is pickUpType.inventory or pickUpType.weapon or pickUpType.inventoryExtraSpace or pickUpType.vehicleFuel;
}
