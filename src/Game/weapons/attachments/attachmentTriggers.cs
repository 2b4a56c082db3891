namespace Tarnwick.Game;

/// <summary>Buttons for what is mounted: a level binds them, for instance to the weapon's second trigger.</summary>
public sealed class attachmentTriggers : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>The finger went down while the weapon was aimed.</summary>
    private bool isAimed;

    /// <summary>Something is mounted that has a trigger.</summary>
    internal bool isThere => isGunThere || isOtherThere;

    private bool isGunThere => Owner.attachmentInfoList.Exists(static place => hasTrigger(place) && isGun(place.chosen!));

    private bool isOtherThere => Owner.attachmentInfoList.Exists(static place => hasTrigger(place) && !isGun(place.chosen!));

    /// <summary>What a press switched on.</summary>
    internal bool isOn => Owner.attachmentInfoList.Exists(static place => place.attachmentPlaceEnabled
        && place.chosen is { attachmentEnabled: true, currentlyActive: true, useEventOnPressDown: true } info
        && IAnswersKeys.isAnyOn(info.eventOnPressDown));

    public void useEventOnPress() => raise(static info => info.useEventOnPress ? info.eventOnPress : null);

    public void useEventOnPressDown()
    {
        isAimed = Owner.weaponSystem.OrNull()?.isAimingWeapon() ?? false;
        raise(static info => info.useEventOnPressDown ? info.eventOnPressDown : null);
    }

    public void useEventOnPressUp() => raise(static info => info.useEventOnPressUp ? info.eventOnPressUp : null);

    private static bool hasTrigger(weaponAttachmentSystem.attachmentPlace place) => place.attachmentPlaceEnabled
        && place.chosen is { attachmentEnabled: true, currentlyActive: true } info
        && (info.useEventOnPress || info.useEventOnPressDown || info.useEventOnPressUp);

    private static bool isGun(weaponAttachmentSystem.attachmentInfo info) =>
        info.attachmentGameObject.OrNull()?.Get<weaponSystem>() != null;

    /// <summary>
    /// Nobody lights a lamp and fires a grenade with one press. Where both are mounted, it is for the weapon while that is aimed, and else
    /// for the rest.
    /// </summary>
    private void raise(Func<weaponAttachmentSystem.attachmentInfo, SceneEvent?> find)
    {
        bool isShared = isGunThere && isOtherThere;
        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            if (hasTrigger(place) && place.chosen is { } info && (!isShared || isGun(info) == isAimed))
            {
                find(info)?.Raise();
            }
        }
    }
}
