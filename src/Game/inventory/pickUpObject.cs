namespace Tarnwick.Game;

/// <summary>Something that lies in the world to be picked up. So far weapons and their attachments are, by whoever walks over them and has room.</summary>
[Outline("picking things up by hand, and all but weapons and attachments")]
public sealed class pickUpObject : Component
{
    /// <summary>Whoever threw it away shall not have it back at once.</summary>
    private const float RestSeconds = 1.5f;

    public pickUpType pickType;

    /// <summary>The name of a weapon.</summary>
    public string secondaryString = "";

    /// <summary>The name of an attachment for that weapon.</summary>
    public string tertiaryString = "";

    /// <summary>How many there are.</summary>
    public int amount = 1;
    public int amountPerUnit;
    public bool useAmountPerUnit;

    private float layDownAt;

    public enum pickUpType
    {
        health = 0,
        inventory = 3,
        weapon = 5,
        attachment = 9,
    }

    public SphereCollider? getPickupTrigger() => Object.GetInChildren<SphereCollider>();

    public void setPickUpAmount(int newAmount) => amount = newAmount;

    public void setNewAmount(int newAmount) => amount = newAmount;

    public void getComponents() { }

    public void checkTriggerInfo(Collider other) { }

    public void pickObjectByButton() { }

    protected override void OnStart() => layDownAt = Time.Now;

    protected override void OnTriggerEnter(Collider other)
    {
        if (pickType != pickUpType.attachment || other.Object.Get<playerWeaponsManager>() is not { } weapons)
        {
            return;
        }

        if (weapons.pickupAttachment(secondaryString, tertiaryString))
        {
            Object.Destroy();
        }
        else
        {
            weapons.showCantPickAttacmentMessage(tertiaryString);
        }
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (pickType == pickUpType.weapon && Time.Now > layDownAt + RestSeconds && other.Object.Get<playerWeaponsManager>() is { } weapons
            && weapons.hasRoomFor(secondaryString) && weapons.pickWeapon(secondaryString))
        {
            Object.Destroy();
        }
    }
}
