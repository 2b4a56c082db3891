/*
 * Builds the attachment menu from three patterns and keeps its widgets in step with what is owned
 * and chosen. instantiateAttachmentIcons copies the menu if none is alive, with a panel for each
 * place and a slot for each attachment, and then refreshes all places. The make methods store the
 * widgets in the places and attachments themselves, where attachmentButtons, attachmentHover and
 * attachmentLines find them. After a change of attachment a refresh of its place is enough;
 * nothing is built anew.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The menu's widgets: made at the first opening, and kept right from then on.</summary>
public sealed class attachmentMenu : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>The patterns. Left out, they are those of the player's HUD.</summary>
    public SceneObject? weaponAttachmentsMenu;
    public SceneObject? attachmentInfoGameObject;
    public SceneObject? attachmentSlotGameObject;

    private readonly List<SceneObject> attachmentIconGameObjectList = [];

    /// <summary>Those of the menu itself.</summary>
    internal List<SceneObject> buttons { get; } = [];

    public SceneObject? currentWeaponAttachmentsMenu { get; private set; }

    /// <summary>
    /// Stays 0 until the menu has been made, and attachmentButtons ignores the number keys that
    /// long.
    /// </summary>
    public int currentAmountAttachments => attachmentIconGameObjectList.Count;

    [ActsOnce]
    public void instantiateAttachmentIcons()
    {
        // hasPatterns is asked second, so a living menu neither looks for patterns nor logs an
        // error. If they are missing, the places have no icon and refresh passes over them.
        if (!currentWeaponAttachmentsMenu.IsAlive() && hasPatterns())
        {
            make();
        }

        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            refresh(place);
        }
    }

    /// <summary>Shows what the player owns at this place, and what is chosen.</summary>
    internal void refresh(weaponAttachmentSystem.attachmentPlace place)
    {
        if (place.attachmentIconManager is not { } icon)
        {
            return;
        }

        bool isAnyOwned = false;
        foreach (weaponAttachmentSystem.attachmentInfo info in place.attachmentPlaceInfoList)
        {
            isAnyOwned |= info.attachmentEnabled;
            if (info.attachmentSlotManager is { } slot)
            {
                slot.slotButton.OrNull()?.Object.SetActive(info.attachmentEnabled);
                slot.attachmentSelectedIcon.OrNull()?.SetActive(info.attachmentActive);
            }
        }

        // The button for no attachment is marked exactly when nothing is chosen.
        icon.notAttachmentButton.attachmentSelectedIcon.OrNull()?.SetActive(place.chosen == null);
        // A place where the player owns nothing is hidden, even if it is enabled.
        icon.iconRectTransform.OrNull()?.Object.SetActive(place.attachmentPlaceEnabled && isAnyOwned);
        // Written also when empty, to clear the description of an attachment that was removed.
        write(icon.attachmentEffectText, place.chosen?.description ?? "");
    }

    internal void show() => currentWeaponAttachmentsMenu.OrNull()?.SetActive();

    internal void hide() => currentWeaponAttachmentsMenu.OrNull()?.SetActive(false);

    private static void write(Text? text, string words)
    {
        if (text.IsAlive())
        {
            text.Value = words;
        }
    }

    /// <summary>
    /// Fills each missing pattern separately from the player's parts, so a weapon may bring some of
    /// its own. All three must be alive in the end, or no menu is made.
    /// </summary>
    private bool hasPatterns()
    {
        attachmentMenuParts? parts = Owner.menuParts;
        weaponAttachmentsMenu = weaponAttachmentsMenu.OrNull() ?? parts?.weaponAttachmentsMenu;
        attachmentInfoGameObject = attachmentInfoGameObject.OrNull() ?? parts?.attachmentInfoGameObject;
        attachmentSlotGameObject = attachmentSlotGameObject.OrNull() ?? parts?.attachmentSlotGameObject;
        bool isComplete = weaponAttachmentsMenu.IsAlive() && attachmentInfoGameObject.IsAlive() && attachmentSlotGameObject.IsAlive();
        if (!isComplete)
        {
            Scene.Log.Error($"{Object.Path}: weaponAttachmentSystem has no menu; its player needs an attachmentMenuParts");
        }

        return isComplete;
    }

    /// <summary>
    /// Call it only after hasPatterns has returned true; the patterns are used here without a
    /// check.
    /// </summary>
    private void make()
    {
        SceneObject menu = Scene.Copy(weaponAttachmentsMenu!, weaponAttachmentsMenu!.Transform.Parent);
        menu.Name = $"Weapon Attachments Menu ({Owner.weaponSystem!.getWeaponSystemName()})";
        currentWeaponAttachmentsMenu = menu;
        // Gathered before the panels of the places are copied in, so these are the pattern's own
        // direct children with a Button. attachmentLines keeps the panels off them.
        buttons.AddRange(menu.Transform.ChildList.Where(static child => child.Get<Button>() != null).Select(static child => child.Object));
        // Counts from 1 to match the number keys: the first place shows 1 and answers to Alpha1. A
        // tenth place shows 10 but has no key.
        for (int number = 1; number <= Owner.attachmentInfoList.Count; number++)
        {
            make(Owner.attachmentInfoList[number - 1], number, menu.Transform);
        }
    }

    private void make(weaponAttachmentSystem.attachmentPlace place, int number, Transform menu)
    {
        SceneObject made = Scene.Copy(attachmentInfoGameObject!, menu);
        made.Name = $"Attachment Info ({place.Name})";
        attachmentIconGameObjectList.Add(made);
        // The icon is taken from the copy, so each place writes to its own widgets. Without one
        // the place gets no slots either, and refresh and attachmentLines skip it.
        if (made.Get<attachmentIconInfo>()?.attachmentIconManager is not { } icon)
        {
            Scene.Log.Error($"{made.Path} has no attachmentIconInfo");
            return;
        }

        place.attachmentIconManager = icon;
        write(icon.attachmentNameText, place.Name);
        write(icon.attachmentNumberText, number.ToString(CultureInfo.InvariantCulture));
        // Left empty, the wording of the pattern stays.
        if (place.noAttachmentText.Length > 0)
        {
            write(icon.notAttachmentButton.attachmentNameText, place.noAttachmentText);
        }

        // Slots are made for attachments not yet owned as well; refresh hides them, and can show
        // them later without building anything.
        foreach (weaponAttachmentSystem.attachmentInfo info in place.attachmentPlaceInfoList)
        {
            make(info, icon.attachmentContent.OrNull() ?? made.Transform);
        }
    }

    private void make(weaponAttachmentSystem.attachmentInfo info, Transform content)
    {
        SceneObject made = Scene.Copy(attachmentSlotGameObject!, content);
        made.Name = $"Attachment Slot ({info.Name})";
        // Switched on in case the pattern is kept inactive; refresh then decides about the button
        // inside.
        made.SetActive();
        // Null if the pattern has no attachmentSlotInfo; the attachment then has no button to
        // press or hover, and the lines below do nothing.
        info.attachmentSlotManager = made.Get<attachmentSlotInfo>()?.attachmentSlotManager;
        write(info.attachmentSlotManager?.attachmentNameText, info.Name.ToUpperInvariant());
        if (info.attachmentSlotManager?.attachmentPicture.OrNull() is { } picture)
        {
            picture.Texture = info.picture;
        }
    }
}
