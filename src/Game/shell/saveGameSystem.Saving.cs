/*
 * Saves, loads and deletes the entries of the save list, which lies in one file for all slots,
 * while pictures and possessions are kept by save number. Menu and checkpoint saves both end in
 * trySave, which rereads the list, adds or replaces one entry, writes everything together and only
 * then updates the list in files and the menu. Loading hands the chosen entry over to files, and
 * deleting writes the list without it. The menu's operations work on currentButtonIndex, where a
 * negative value means that no slot is chosen.
 */
namespace Tarnwick.Game;

/// <summary>Saving, loading and deleting.</summary>
public sealed partial class saveGameSystem
{
    private string stateFile => $"{files.getDataName()}.txt";

    public void saveGame()
    {
        if (currentButtonIndex >= 0 && canSave)
        {
            // Both -1 stand for a save that belongs to no checkpoint.
            saveCurrentGame(currentButtonIndex, false, false, -1, -1);
        }
    }

    public void loadGame()
    {
        if (currentButtonIndex < 0 || !canLoad)
        {
            return;
        }

        // Used when the slot has no entry or the list can't be read, so that there is an entry to
        // hand over in either case.
        saveStationInfo entry = new(saveInfo) { saveNumber = currentButtonIndex };
        List<saveStationInfo> entries = findSaveList() ?? [];
        // Runs on after a match, so the last of several entries with this number wins, as it does
        // in loadStates.
        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i].saveNumber == currentButtonIndex)
            {
                entry = entries[i];
                trace(entry, i);
            }
        }

        files.storeSaveHandOver(entry);
    }

    public void deleteGame()
    {
        // A list that can't be read ends the deletion here. Going on with an empty one would wipe
        // the entries of all other slots from the file.
        if (currentButtonIndex < 0 || !canDelete || findSaveList() is not { } entries)
        {
            return;
        }

        int number = currentButtonIndex;
        // The copy leaves the list that findSaveList gave to files as it was, in case the write
        // fails.
        List<saveStationInfo> left = [.. entries];
        int index = left.FindIndex(entry => entry.saveNumber == number);
        if (index >= 0)
        {
            left.RemoveAt(index);
        }

        // The list is written before anything else is touched. If that fails, the picture and the
        // slot on the screen stay as they are.
        if (!files.writeFile(stateFile, Nrbf.Write(left)))
        {
            return;
        }

        files.setSaveList(left);
        files.deleteFile(pictureFile(number));
        traceList(left);
        continueButton.OrNull()?.SetActive(left.Count > 0);
        // The save number is also the slot's index in saveGameListElements.
        clearSlot(saveGameListElements[number]);
        changeButtonsColor(false, false, false, false);
    }

    /// <summary>Saves into the checkpoint slot, unless the player has just started from this very checkpoint.</summary>
    public void saveGameCheckpoint(Transform? customTransform, int checkpointID, int checkpointSceneID, bool overwriteThisCheckpoint)
    {
        if (!hasFiles)
        {
            return;
        }

        // makeSlots puts checkpoint slots last: with 8 ordinary slots and 1 for checkpoints, this
        // gives 8. Without any it gives -1, which trySave takes as a number like any other.
        int number = saveGameListElements.FindLastIndex(static slot => slot.isCheckpointSave);
        // Asks the list that files holds, without reading the file. The scene has to match as well
        // as the ID, so the same ID in another scene doesn't stop the save.
        if (!overwriteThisCheckpoint && files.getCurrentSaveList().Exists(entry =>
            entry.saveNumber == number && entry.checkpointID == checkpointID && entry.checkpointSceneID == checkpointSceneID))
        {
            Print("trying to save in the same checkpoint where the player has started, save canceled");
            Scene.Find<checkpointSystem>()?.disableCheckPoint(checkpointID);
            return;
        }

        bool hasOwnPlace = customTransform.IsAlive();
        // A living custom transform goes before saveStationPosition. The same flag reaches
        // trySave, where it turns on useRaycastToPlacePlayer for the entry.
        setSaveGameTransformInfo(hasOwnPlace ? customTransform : saveStationPosition, !hasOwnPlace);
        if (trySave(number, hasOwnPlace, true, checkpointID, checkpointSceneID) && useSavingIcon)
        {
            playFrom(savingIcon.OrNull()?.Get<ClipPlayer>(), savingGameAnimationName, forward: true);
        }
    }

    /// <summary>
    /// Gives an empty list both for no saves and for a failed read, and unlike findSaveList leaves
    /// the list in files alone.
    /// </summary>
    public List<saveStationInfo> loadFile() => hasFiles ? readSaveList() ?? [] : [];

    public void saveCurrentGame(
        int saveNumber, bool useCustomSaveTransform, bool isCheckpointSave, int checkpointID, int checkpointSceneID) =>
        trySave(saveNumber, useCustomSaveTransform, isCheckpointSave, checkpointID, checkpointSceneID);

    /// <summary>The list as it stands in the file, which another running game may have changed; null when it can't be read now.</summary>
    private List<saveStationInfo>? findSaveList()
    {
        List<saveStationInfo>? stored = readSaveList();
        if (stored != null)
        {
            // Only a successful read replaces the list in files; after a failed one the former
            // list stays in use.
            files.setSaveList(stored);
        }

        return stored;
    }

    private List<saveStationInfo>? readSaveList() => files.readRecords<saveStationInfo>(stateFile, static _ => true);

    private string pictureFile(int saveNumber) => $"{files.getDataName()}_{saveNumber}.png";

    /// <summary>Writes everything that belongs to the save, or nothing: then the slot keeps what it held.</summary>
    private bool trySave(int saveNumber, bool useCustomSaveTransform, bool isCheckpointSave, int checkpointID, int checkpointSceneID)
    {
        if (!hasFiles || !isLevelListed())
        {
            return false;
        }

        // Null means unreadable, not empty. Writing now would leave just the new entry in the file
        // and lose all the others.
        if (findSaveList() is not { } entries)
        {
            files.tellFailure();
            return false;
        }

        int index = entries.FindIndex(entry => entry.saveNumber == saveNumber);
        // The replaced entry goes along so that its id and play time live on. The second argument
        // can only turn useRaycastToPlacePlayer on: when false, the value of the replaced entry
        // stays, or that of saveInfo for a new one.
        saveStationInfo made = describe(index < 0 ? null : entries[index], isPhysicalSaveStation || useCustomSaveTransform);
        made.saveNumber = saveNumber;
        made.isCheckpointSave = isCheckpointSave;
        made.checkpointID = checkpointID;
        made.checkpointSceneID = checkpointSceneID;
        // Changed as a copy, since the save can still fail and the list in files must then keep
        // matching the file.
        List<saveStationInfo> changed = [.. entries];
        if (index < 0)
        {
            changed.Add(made);
        }
        else
        {
            Print($"Overwritting a previous slot {saveNumber} {index}");
            changed[index] = made;
        }

        // List, picture and possessions belong to one group, and its common result decides whether
        // the save counts. Anything new that is stored per save belongs inside this block, or it
        // could be written for a save that failed.
        bool isWritten = files.writeTogether(() =>
        {
            files.writeFile(stateFile, Nrbf.Write(changed));
            saveCameraView(saveNumber);
            savePossessions(saveNumber);
        }, whilePlaying: isCheckpointSave);
        if (!isWritten)
        {
            return false;
        }

        // This time is now part of the entry, so counting starts anew. With 100 s saved and 20 s
        // played, 120 is written; after 30 s more it is 150. Without the reset it would be 170.
        files.playTime = 0f;
        files.setSaveList(changed);
        traceList(changed);
        // Checkpoint slots aren't redrawn here but at the next loadStates. The range check covers
        // numbers that have no slot.
        if (!isCheckpointSave && saveNumber >= 0 && saveNumber < saveGameListElements.Count)
        {
            updateSaveSlotContent(saveGameListElements[saveNumber], made, withPicture: true);
        }

        changeButtonsColor(false, false, false, false);
        Get<AudioSource>()?.Play();
        return true;
    }

    private bool isLevelListed()
    {
        // A negative scene index marks a level that isn't listed, and trySave then stops before it
        // reads or writes a file.
        if (saveInfo.saveStationScene < 0)
        {
            Scene.Log.Error($"`{Scene.ActiveLevel}` can't be saved: content/project.json doesn't list it");
        }

        return saveInfo.saveStationScene >= 0;
    }

    /// <summary>The entry as it will stand in the file; one that is overwritten keeps its maker and adds up its play time.</summary>
    private saveStationInfo describe(saveStationInfo? previous, bool dropsToGround) => new(saveInfo)
    {
        id = previous?.id ?? saveInfo.id,
        playTime = (previous?.playTime ?? 0f) + files.playTime,
        useRaycastToPlacePlayer = dropsToGround || (previous ?? saveInfo).useRaycastToPlacePlayer,
        chapterNumberAndName = files.chapterInfo,
        saveDate = DateTime.Now,
    };

    private void saveCameraView(int saveNumber)
    {
        if (!files.saveCameraCapture)
        {
            return;
        }

        // A missing camera or size costs only the picture, and the save goes on. Sizes below 1 are
        // refused because the cast further down cuts them to 0, as with 0.5.
        if (!photoCapturer.IsAlive() || captureResolution.X < 1f || captureResolution.Y < 1f)
        {
            Scene.Log.Error($"{Object.Path}: the save has no picture, since photoCapturer or captureResolution is missing");
            return;
        }

        setPhooCapturerState(true);
        files.writePicture(pictureFile(saveNumber), photoCapturer.TakePicture((int)captureResolution.X, (int)captureResolution.Y));
        setPhooCapturerState(false);
    }

    /// <summary>The weapons and inventories of all who play here, and the bank.</summary>
    private void savePossessions(int saveNumber)
    {
        // Without a player of its own, the save takes the one who uses the device. If there is
        // none either, savePossessionsOf writes nothing for null.
        SceneObject? player = playerControllerGameObject.OrNull() ?? electronicDeviceManager.OrNull()?.getCurrentPlayer().OrNull();
        savePossessionsOf(player, saveNumber);
        foreach (playerCharactersManager.playerInfo other in files.charactersManager.OrNull()?.playerList ?? [])
        {
            // The list may name the first player too, whose things are already written.
            if (other.playerControllerGameObject != player)
            {
                savePossessionsOf(other.playerControllerGameObject.OrNull(), saveNumber);
            }
        }

        if (Scene.Find<inventoryListManager>()?.getMainInventoryBankManager() is { saveCurrentBankInventoryToSaveFile: true } bank)
        {
            // The bank learns its player before its list is asked for; without one it keeps
            // whichever it has.
            if (player != null)
            {
                bank.setCurrentPlayer(player);
            }

            files.saveBankInventoryList(bank.getPersistanceInventoryList(), saveNumber);
        }
    }

    private void savePossessionsOf(SceneObject? player, int saveNumber)
    {
        // Weapons and inventory are decided separately, each by its own switch. A null player or a
        // missing component just skips the step.
        if (player?.Get<playerWeaponsManager>() is { saveCurrentPlayerWeaponsToSaveFile: true } weapons)
        {
            files.savePlayerWeaponList(weapons.getPersistanceWeaponInfoList(), saveNumber);
        }

        if (player?.Get<inventoryManager>() is { saveCurrentPlayerInventoryToSaveFile: true } inventory)
        {
            files.savePlayerInventoryList(inventory.getPersistanceInventoryList(), saveNumber);
        }
    }
}
