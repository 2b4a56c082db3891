namespace Tarnwick.Game;

/// <summary>A part for a weapon, fitted at once.</summary>
internal sealed class attachmentPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        if (!pickup.found.isPlayer || finder.Get<playerWeaponsManager>() is not { } weapons)
        {
            return 0;
        }

        if (weapons.pickupAttachment(pickup.secondaryString, pickup.tertiaryString))
        {
            return 1;
        }

        weapons.notice.mention(pickup.tertiaryString, weapons.cantPickAttachmentMessage);
        return 0;
    }

    public override bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => true;

    public override string describe(pickUpObject pickup, int taken) => $"Attachment {pickup.tertiaryString} Picked";
}
