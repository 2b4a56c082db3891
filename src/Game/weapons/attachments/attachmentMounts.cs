namespace Tarnwick.Game;

/// <summary>What is mounted where. A place carries one attachment at most.</summary>
public sealed class attachmentMounts : ComponentPart<weaponAttachmentSystem>
{
    private readonly List<LineRenderer> beams = [];
    private readonly List<MeshRenderer> models = [];
    private bool isSeenInFirstPerson;

    /// <summary>Something is, or has been, mounted, or was found: the menu has something to change.</summary>
    public bool attachmentsActiveInWeapon { get; private set; }

    private List<weaponAttachmentSystem.attachmentPlace> places => Owner.attachmentInfoList;

    /// <summary>Puts the weapon into the state that the level describes.</summary>
    public void setAttachmentInitialState()
    {
        isSeenInFirstPerson = Owner.weaponsManager?.isFirstPersonActive() ?? false;
        foreach (weaponAttachmentSystem.attachmentPlace place in places)
        {
            begin(place);
        }

        tellMounted();
    }

    /// <param name="state">Mounts the named attachment; false with an empty name leaves the place bare.</param>
    /// <param name="attachmentInfoListIndex">The place.</param>
    /// <param name="attachmentPlaceListIndex">The attachment in the list of that place.</param>
    /// <param name="attachmentName">The attachment again.</param>
    public void setAttachmentState(bool state, int attachmentInfoListIndex, int attachmentPlaceListIndex, string attachmentName)
    {
        weaponAttachmentSystem.attachmentPlace place = places[attachmentInfoListIndex];
        weaponAttachmentSystem.attachmentInfo? found = null;
        for (int index = 0; index < place.attachmentPlaceInfoList.Count; index++)
        {
            weaponAttachmentSystem.attachmentInfo info = place.attachmentPlaceInfoList[index];
            if (!info.attachmentEnabled)
            {
                continue;
            }

            bool matches = info.Name == attachmentName;
            info.attachmentActive = info.currentlyActive = state && matches;
            if (info.currentlyActive)
            {
                place.currentAttachmentSelectedIndex = index + 1;
            }

            found = matches ? info : found;
            takeEffect(info);
            show(info);
        }

        if (!state || found == null)
        {
            place.currentAttachmentSelectedIndex = 0;
        }

        attachmentsActiveInWeapon |= state && found != null;
        Owner.sounds.playSound(found != null
            ? place.attachmentPlaceInfoList[attachmentPlaceListIndex].selectAttachmentSound : Owner.sounds.removeAttachmentSound);
        showReplaced(place, !state || found == null);
        tellMounted();
        if (found != null)
        {
            takeEffect(found);
        }
    }

    public void enableOrDisableAllAttachmentPlaces(bool value)
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in places)
        {
            place.attachmentPlaceEnabled = value;
        }
    }

    /// <summary>Whether the attachments of a place can be chosen.</summary>
    public void enableOrDisableAllAttachment(bool value, int attachmentPlaceIndex)
    {
        foreach (weaponAttachmentSystem.attachmentInfo info in places[attachmentPlaceIndex].attachmentPlaceInfoList)
        {
            info.attachmentEnabled = value;
        }
    }

    /// <summary>Once more, so that what others took back doesn't count, which may never have been mounted.</summary>
    internal void tellMounted()
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in places)
        {
            if (place.chosen is { currentlyActive: true } mounted && works(mounted))
            {
                raise(mounted);
            }
        }
    }

    internal void tellFound() => attachmentsActiveInWeapon = true;

    /// <summary>Another view has another camera for weapons.</summary>
    internal void followView()
    {
        bool isFirstPerson = Owner.weaponsManager?.isFirstPersonActive() ?? false;
        if (isFirstPerson == isSeenInFirstPerson)
        {
            return;
        }

        isSeenInFirstPerson = isFirstPerson;
        foreach (weaponAttachmentSystem.attachmentPlace place in places)
        {
            setLayers(place.chosen?.attachmentGameObject);
            place.objectToReplace.ForEach(setLayers);
        }
    }

    /// <summary>Nothing hangs in the air where the weapon is hidden. Only the looks: a lamp or a second trigger goes on.</summary>
    internal void showWithWeapon(bool state)
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in places)
        {
            showModels(place.chosen?.attachmentGameObject, state);
        }
    }

    /// <summary>The switches that events call act on this weapon from now on, and not on the other one of a pair.</summary>
    internal void nameWeapon() => Owner.weaponsManager?.setCurrentWeaponSystemWithAttachment(Owner.weaponSystem);

    /// <summary>The model of a chosen attachment is part of the weapon.</summary>
    internal void show(weaponAttachmentSystem.attachmentInfo info)
    {
        show(info.attachmentGameObject, info.attachmentActive);
        showModels(info.attachmentGameObject, Owner.IKWeaponManager?.mesh.OrNull()?.Object.IsActiveSelf ?? true);
    }

    internal void showReplaced(weaponAttachmentSystem.attachmentPlace place, bool state)
    {
        foreach (SceneObject part in place.objectToReplace)
        {
            show(part, state);
        }
    }

    private void begin(weaponAttachmentSystem.attachmentPlace place)
    {
        bool isAnyOwned = false;
        place.currentAttachmentSelectedIndex = 0;
        for (int index = 0; index < place.attachmentPlaceInfoList.Count; index++)
        {
            weaponAttachmentSystem.attachmentInfo info = place.attachmentPlaceInfoList[index];
            info.attachmentEnabled &= place.attachmentPlaceEnabled;
            info.attachmentActive &= info.attachmentEnabled && place.currentAttachmentSelectedIndex == 0;
            isAnyOwned |= info.attachmentEnabled;
            if (info.attachmentActive)
            {
                place.currentAttachmentSelectedIndex = index + 1;
            }

            begin(info);
            show(info);
        }

        place.chosen?.moveHand(place.chosen.currentlyActive);

        attachmentsActiveInWeapon |= place.chosen != null;
        showReplaced(place, place.chosen == null);
        place.attachmentPlaceEnabled = isAnyOwned;
    }

    private void begin(weaponAttachmentSystem.attachmentInfo info)
    {
        info.currentlyActive = info.attachmentActive && works(info);
        if (info.attachmentEnabled && !info.currentlyActive)
        {
            raise(info);
        }
    }

    private bool works(weaponAttachmentSystem.attachmentInfo info) =>
        !info.onlyEnabledWhileCarrying || Owner.weaponSystem!.carryingWeapon();

    private void raise(weaponAttachmentSystem.attachmentInfo info)
    {
        nameWeapon();
        info.raise(info.currentlyActive);
    }

    private void takeEffect(weaponAttachmentSystem.attachmentInfo info)
    {
        if (!info.currentlyActive || works(info))
        {
            raise(info);
            info.moveHand(info.currentlyActive);
        }
    }

    private void showModels(SceneObject? part, bool state)
    {
        part.OrNull()?.GetInChildren(models, includeInactive: true);
        foreach (MeshRenderer model in models)
        {
            model.Enabled = state;
        }

        models.Clear();
    }

    private void show(SceneObject? part, bool state)
    {
        if (part.IsAlive())
        {
            part.SetActive(state);
            setLayers(part);
        }
    }

    /// <summary>The camera that draws the weapon draws its parts too, but not the beams that they send into the world.</summary>
    private void setLayers(SceneObject? part)
    {
        if (!part.IsAlive())
        {
            return;
        }

        Owner.weaponsManager?.setWeaponPartLayer(part);
        part.GetInChildren(beams, includeInactive: true);
        foreach (LineRenderer beam in beams)
        {
            beam.Object.SetLayer("Default");
        }

        beams.Clear();
    }
}
