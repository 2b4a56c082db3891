namespace Tarnwick.Game;

/// <summary>Buttons for what is mounted: a level binds them, for instance to the weapon's second trigger.</summary>
public sealed class attachmentTriggers : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>Something is mounted that has a trigger.</summary>
    internal bool isThere => Owner.attachmentInfoList.Exists(static place => place.attachmentPlaceEnabled
        && place.chosen is { attachmentEnabled: true, currentlyActive: true } info
        && (info.useEventOnPress || info.useEventOnPressDown || info.useEventOnPressUp));

    /// <summary>What a press switched on.</summary>
    internal bool isOn => Owner.attachmentInfoList.Exists(static place => place.attachmentPlaceEnabled
        && place.chosen is { attachmentEnabled: true, currentlyActive: true, useEventOnPressDown: true } info
        && IAnswersKeys.isAnyOn(info.eventOnPressDown));

    public void useEventOnPress() => raise(static info => info.useEventOnPress ? info.eventOnPress : null);

    public void useEventOnPressDown() => raise(static info => info.useEventOnPressDown ? info.eventOnPressDown : null);

    public void useEventOnPressUp() => raise(static info => info.useEventOnPressUp ? info.eventOnPressUp : null);

    private void raise(Func<weaponAttachmentSystem.attachmentInfo, SceneEvent?> find)
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            if (place.attachmentPlaceEnabled && place.chosen is { attachmentEnabled: true, currentlyActive: true } info)
            {
                find(info)?.Raise();
            }
        }
    }
}
