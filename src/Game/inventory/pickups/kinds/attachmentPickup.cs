namespace Tarnwick.Game;

/// <summary>
/// A part for a weapon, fitted at once. There is one of each, so all players of the machine have what one of them finds.
/// </summary>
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
            share(pickup, finder);
            return 1;
        }

        weapons.notice.mention(pickup.tertiaryString, weapons.cantPickAttachmentMessage);
        return 0;
    }

    private void share(pickUpObject pickup, SceneObject finder)
    {
        foreach (SceneObject friend in friendsOf(finder))
        {
            if (friend.Get<playerWeaponsManager>()?.attachments.receive(pickup.secondaryString, pickup.tertiaryString) == true)
            {
                pickup.news.write(friend, describe(pickup, 1), 1);
            }
        }
    }

    public override bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => true;

    public override string describe(pickUpObject pickup, int taken) => $"Attachment {pickup.tertiaryString} Picked";
}
