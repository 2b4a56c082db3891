using static Tarnwick.Game.saveGameSystem;

namespace Tarnwick.Game;

/// <summary>Saving, loading and deleting.</summary>
[ActsOnce]
public sealed class gameSaving : ComponentPart<saveGameSystem>
{
    [NameOf<LevelName>] public int sceneToLoadNewGame;
    public bool useSavingIcon;

    /// <summary>Plays a clip after each checkpoint that was saved.</summary>
    public SceneObject? savingIcon;
    public string savingGameAnimationName = "";

    /// <summary>Games that lie aside.</summary>
    private const int MostOfAChapter = 12;

    /// <summary>Seconds by which one game may have come further than another that is as good.</summary>
    private const float AsFar = 60f;

    public void newGame()
    {
        keepLastGame();
        Scene.Settings.Write("loadingGame", 0);
        Scene.LoadLevel(sceneToLoadNewGame);
    }

    /// <summary>For whoever begins a game in another way: with the menu of saved games that is nearest to him.</summary>
    internal static void keepLastGame(Component beginner) =>
        (beginner.Get<saveGameSystem>() ?? beginner.Scene.Find<saveGameSystem>())?.saving.keepLastGame();

    /// <summary>
    /// Before another game begins, whose first checkpoint would write over this one's: it goes to a place of its own, and takes none that
    /// the player fills by himself.
    /// </summary>
    internal void keepLastGame()
    {
        playedTime.hand(Scene, 0f, origin: 0);
        if (Owner.hasFiles && findSaveList() is { } entries && findCheckpointSave(entries) is { } last)
        {
            move(entries, last, findPlaceAside(entries, last));
        }
    }

    /// <summary>
    /// Before an older game goes on, for the same reason. One that lies aside comes back to where checkpoints save, and the last one takes
    /// a place that nobody needs.
    /// </summary>
    private void makeWayFor(saveStationInfo next, List<saveStationInfo> entries)
    {
        int number = Owner.slots.checkpointNumber;
        if (number < 0 || next.saveNumber == number)
        {
            return;
        }

        bool isFree = findCheckpointSave(entries) is not { } last
            || move(entries, last, next.isCheckpointSave ? findFree(entries, number) : findPlaceAside(entries, last));
        if (isFree && next.isCheckpointSave)
        {
            move(entries, next, number);
        }
    }

    private saveStationInfo? findCheckpointSave(List<saveStationInfo> entries) =>
        entries.FindLast(entry => entry.saveNumber == Owner.slots.checkpointNumber);

    /// <summary>With all that belongs to it, in place of what was there; or it stays as it is.</summary>
    private bool move(List<saveStationInfo> entries, saveStationInfo moved, int number)
    {
        int old = moved.saveNumber;
        saveFolder files = Owner.files.saves;
        Picture? picture = files.readPicture(pictureFile(old));
        List<saveStationInfo> changed = entries.FindAll(entry => entry.saveNumber != number);
        moved.saveNumber = number;
        bool isMoved = files.writeTogether(() =>
        {
            files.writeFile(files.stateFile, Nrbf.Write(changed));
            if (picture != null)
            {
                files.writePicture(pictureFile(number), picture);
            }

            Owner.files.weapons.move(old, number);
            Owner.files.inventories.move(old, number);
            Owner.files.progress.move(old, number);
        }, whilePlaying: false);
        if (!isMoved)
        {
            moved.saveNumber = old;
            return false;
        }

        entries.RemoveAll(entry => !changed.Contains(entry));
        files.deleteFile(pictureFile(old));
        Owner.files.progress.delete(old);
        return true;
    }

    /// <summary>
    /// Whoever else plays here misses no game. Who goes on from one of his own games again and again keeps only the last try, and one that
    /// came further. Where a chapter is begun again and again, the shortest try makes room in the end.
    /// </summary>
    private int findPlaceAside(List<saveStationInfo> entries, saveStationInfo last)
    {
        int players = Owner.files.progress.countPlayers(last.saveNumber);
        List<saveStationInfo> alike = entries.FindAll(entry => entry.isCheckpointSave && entry.saveNumber > last.saveNumber
            && entry.saveStationScene == last.saveStationScene && Owner.files.progress.countPlayers(entry.saveNumber) == players);
        if (last.origin > 0 && alike.Find(entry => entry.origin == last.origin && entry.saveOrder < last.saveOrder
            && entry.playTime < last.playTime + AsFar) is { } earlier)
        {
            return earlier.saveNumber;
        }

        if (alike.Count >= MostOfAChapter)
        {
            return alike.MinBy(static entry => entry.playTime)!.saveNumber;
        }

        return findFree(entries, last.saveNumber);
    }

    private static int findFree(List<saveStationInfo> entries, int after)
    {
        int free = after + 1;
        while (entries.Exists(entry => entry.saveNumber == free))
        {
            free++;
        }

        return free;
    }

    /// <summary>Begins the level after the one just finished, or loads the latest save; without any, the first scene.</summary>
    public void continueGame()
    {
        if (!Owner.hasFiles)
        {
            return;
        }

        List<saveStationInfo> entries = loadFile();
        saveStationInfo? latest = findLatest(entries);
        if (latest is { isCheckpointSave: true })
        {
            makeWayFor(latest, entries);
        }

        string following = Scene.Settings.ReadText(levelEnd.Following);
        if (following.Length == 0)
        {
            Owner.files.storeSaveHandOver(latest ?? new saveStationInfo());
            return;
        }

        if (!Owner.files.place.finds(following))
        {
            return;
        }

        if (isOfTwo())
        {
            localParty.Of(Scene).comeAgain();
        }

        playedTime.handAtLeast(Scene, latest?.playTime ?? 0f);
        levelEnd.begin(Scene, following);
    }

    /// <summary>Of the two who saved, one is here.</summary>
    public void continueAlone()
    {
        localParty.Of(Scene).setAlone(true);
        continueGame();
    }

    /// <summary>One has saved, and a friend joins him.</summary>
    public void continueTogether()
    {
        localParty.Of(Scene).setCount(2);
        continueGame();
    }

    /// <summary>After a death. In the moment in which the player had saved himself he might die again, for ever.</summary>
    public void reloadLastCheckpoint()
    {
        if (Owner.choice.chooseCheckpoint())
        {
            load(inSameMoment: false);
        }
    }

    public void saveGame()
    {
        if (Owner.choice.currentButtonIndex >= 0 && Owner.choice.canSave && !Owner.choice.asksBeforeSaving())
        {
            (Button? slot, int number) = (Owner.choice.currentButton, Owner.choice.currentButtonIndex);
            bool isListLonger = keepAnother();

            // It may stand in a lift.
            Owner.moment.setSaveGameTransformInfo(Owner.moment.saveStationPosition, true);
            saveCurrentGame(number, false, false, -1, -1);
            if (isListLonger)
            {
                Owner.slots.show(withPictures: true, isOpen: true);
            }

            Owner.choice.returnTo(slot);
        }
    }

    /// <summary>Whoever saves in a moment that he can't survive finds a game of this level beside it that spares him.</summary>
    private bool keepAnother()
    {
        bool isMissing =
            findSaveList()?.Exists(entry => entry.isCheckpointSave && entry.saveStationScene == Scene.ActiveLevelIndex) == false;
        if (isMissing)
        {
            Owner.files.saveByItself();
        }

        return isMissing;
    }

    public void loadGame() => load(inSameMoment: true);

    private void load(bool inSameMoment)
    {
        if (Owner.choice.currentButtonIndex < 0 || !Owner.choice.canLoad || Owner.choice.asksBeforeLoading())
        {
            return;
        }

        if (inSameMoment)
        {
            Owner.choice.tellParty();
        }

        List<saveStationInfo> entries = findSaveList() ?? [];
        int index = entries.FindLastIndex(entry => entry.saveNumber == Owner.choice.currentButtonIndex);
        if (index < 0)
        {
            Owner.files.storeSaveHandOver(new saveStationInfo(Owner.moment.saveInfo) { saveNumber = Owner.choice.currentButtonIndex });
            return;
        }

        saveStationInfo chosen = entries[index];
        Owner.slots.trace(chosen, index);
        makeWayFor(chosen, entries);
        Owner.files.place.handOver(chosen, inSameMoment && !chosen.isCheckpointSave);
    }

    public void deleteGame()
    {
        if (Owner.choice.currentButtonIndex < 0 || !Owner.choice.canDelete || findSaveList() is not { } entries)
        {
            return;
        }

        int number = Owner.choice.currentButtonIndex;
        List<saveStationInfo> left = [.. entries];
        int index = left.FindIndex(entry => entry.saveNumber == number);
        if (index >= 0)
        {
            left.RemoveAt(index);
        }

        if (!Owner.files.saves.writeFile(Owner.files.saves.stateFile, Nrbf.Write(left)))
        {
            Scene.Toasts.Show("The game could not be deleted", isLong: true);
            return;
        }

        Owner.files.setSaveList(left);
        Owner.files.saves.deleteFile(pictureFile(number));
        Owner.slots.traceList(left);
        Owner.continueButton.OrNull()?.SetActive(left.Count > 0);
        saveSlots.clearSlot(Owner.slots.saveGameListElements[number]);
        Owner.slots.hideWhereEmpty(number);
        Owner.choice.changeButtonsColor(false, false, false, false);
        showToOthers(number);
    }

    /// <summary>Saves into the checkpoint slot, unless the player has just started from this very checkpoint.</summary>
    public void saveGameCheckpoint(Transform? customTransform, int checkpointID, int checkpointSceneID, bool overwriteThisCheckpoint)
    {
        if (!Owner.hasFiles)
        {
            return;
        }

        int number = Owner.slots.checkpointNumber;
        if (!overwriteThisCheckpoint && Owner.files.saves.isOfThisGame(number) && Owner.files.getCurrentSaveList().Exists(entry =>
            entry.saveNumber == number && entry.checkpointID == checkpointID && entry.checkpointSceneID == checkpointSceneID))
        {
            Scene.Log.Detail("trying to save in the same checkpoint where the player has started, save canceled");
            Scene.Find<checkpointSystem>()?.disableCheckPoint(checkpointID);
            return;
        }

        bool hasOwnPlace = customTransform.IsAlive();
        Owner.moment.setSaveGameTransformInfo(hasOwnPlace ? customTransform : Owner.moment.saveStationPosition, !hasOwnPlace);
        if (trySave(number, hasOwnPlace, true, checkpointID, checkpointSceneID) && useSavingIcon)
        {
            playSavingIcon();
        }
    }

    public List<saveStationInfo> loadFile() => Owner.hasFiles ? Owner.files.saves.readSaves() ?? [] : [];

    public void saveCurrentGame(
        int saveNumber, bool useCustomSaveTransform, bool isCheckpointSave, int checkpointID, int checkpointSceneID) =>
        trySave(saveNumber, useCustomSaveTransform, isCheckpointSave, checkpointID, checkpointSceneID);

    /// <summary>Two played the game that <see cref="continueGame"/> goes on with.</summary>
    internal bool isOfTwo() => findLatest(loadFile()) is { } latest && Owner.files.progress.countPlayers(latest.saveNumber) > 1;

    private static saveStationInfo? findLatest(List<saveStationInfo> entries) =>
        entries.MaxBy(static entry => (entry.saveOrder, entry.saveDate));

    private void playSavingIcon()
    {
        if (savingIcon.OrNull()?.Get<ClipPlayer>() is { } clips)
        {
            clips.Stop(savingGameAnimationName);
            clips.Play(savingGameAnimationName);
        }
    }

    /// <summary>The list as it stands in the file, which another running game may have changed; null when it can't be read now.</summary>
    internal List<saveStationInfo>? findSaveList()
    {
        List<saveStationInfo>? stored = Owner.files.saves.readSaves();
        if (stored != null)
        {
            Owner.files.setSaveList(stored);
        }

        return stored;
    }

    internal string pictureFile(int saveNumber) => $"{Owner.files.getDataName()}_{saveNumber}.png";

    /// <summary>Writes everything that belongs to the save, or nothing: then the slot keeps what it held.</summary>
    private bool trySave(int saveNumber, bool useCustomSaveTransform, bool isCheckpointSave, int checkpointID, int checkpointSceneID)
    {
        if (!Owner.hasFiles || !Owner.moment.isLevelListed())
        {
            return false;
        }

        if (findSaveList() is not { } entries)
        {
            Owner.files.tellFailure();
            return false;
        }

        int index = entries.FindIndex(entry => entry.saveNumber == saveNumber);
        saveStationInfo made = describe(index < 0 ? null : entries[index], Owner.isPhysicalSaveStation || useCustomSaveTransform);
        made.saveNumber = saveNumber;
        made.saveOrder = entries.Select(static entry => entry.saveOrder).DefaultIfEmpty().Max() + 1;
        made.isCheckpointSave = isCheckpointSave;
        made.checkpointID = checkpointID;
        made.checkpointSceneID = checkpointSceneID;
        List<saveStationInfo> changed = [.. entries];
        if (index < 0)
        {
            changed.Add(made);
        }
        else
        {
            Scene.Log.Detail($"Overwritting a previous slot {saveNumber} {index}");
            changed[index] = made;
        }

        bool isWritten = Owner.files.saves.writeTogether(() =>
        {
            Owner.files.saves.writeFile(Owner.files.saves.stateFile, Nrbf.Write(changed));
            Owner.moment.saveCameraView(saveNumber);
            savePossessions(saveNumber);
            Owner.files.progress.save(saveNumber);
        }, whilePlaying: isCheckpointSave);
        if (!isWritten)
        {
            return false;
        }

        Scene.Settings.Write(levelEnd.Following, "");
        Owner.files.played.beginAnew(made);
        Owner.files.saves.claim(saveNumber);
        Owner.files.setSaveList(changed);
        Owner.slots.traceList(changed);
        if (!isCheckpointSave && saveNumber >= 0 && saveNumber < Owner.slots.saveGameListElements.Count)
        {
            Owner.slots.updateSaveSlotContent(Owner.slots.saveGameListElements[saveNumber], made, withPicture: true);
        }

        Owner.choice.changeButtonsColor(false, false, false, false);
        showToOthers(saveNumber);
        Object.Get<AudioSource>()?.Play();
        return true;
    }

    /// <summary>A friend who has his own list open mustn't take this slot for what it was.</summary>
    private void showToOthers(int changed)
    {
        List<saveGameSystem> menus = [];
        Scene.FindAll(menus);
        foreach (saveGameSystem menu in menus)
        {
            if (menu != Owner && menu.hasFiles && menu.saveGameList.OrNull() is { IsActive: true })
            {
                menu.slots.show(withPictures: true, isOpen: true);
                menu.choice.lookAgain(changed);
            }
        }
    }

    /// <summary>
    /// The entry as it will stand in the file; one that is overwritten keeps its maker. How the player stood then says nothing of now: he
    /// may float or fly.
    /// </summary>
    private saveStationInfo describe(saveStationInfo? previous, bool dropsToGround) => new(Owner.moment.saveInfo)
    {
        id = previous?.id ?? Owner.moment.saveInfo.id,
        playTime = Owner.files.played.total,
        origin = Owner.files.played.origin,
        useRaycastToPlacePlayer = dropsToGround || Owner.moment.saveInfo.useRaycastToPlacePlayer,
        chapterNumberAndName = Owner.files.chapterInfo,
        saveDate = DateTime.Now,
    };

    /// <summary>The weapons and inventories of all who play here, and the bank.</summary>
    private void savePossessions(int saveNumber)
    {
        Owner.files.weapons.forget(saveNumber);
        Owner.files.inventories.forget(saveNumber);
        SceneObject? player = Owner.user;
        savePossessionsOf(player, saveNumber);
        foreach (playerCharactersManager.playerInfo other in Owner.files.charactersManager.OrNull()?.playerList ?? [])
        {
            if (other.playerControllerGameObject != player)
            {
                savePossessionsOf(other.playerControllerGameObject.OrNull(), saveNumber);
            }
        }

        if (Scene.Find<inventoryListManager>()?.getMainInventoryBankManager() is { saveCurrentBankInventoryToSaveFile: true } bank)
        {
            if (player != null)
            {
                bank.setCurrentPlayer(player);
            }

            Owner.files.saveBankInventoryList(bank.getPersistanceInventoryList(), saveNumber);
        }
    }

    private void savePossessionsOf(SceneObject? player, int saveNumber)
    {
        if (player?.Get<playerWeaponsManager>() is { saveCurrentPlayerWeaponsToSaveFile: true } weapons)
        {
            Owner.files.savePlayerWeaponList(weapons.getPersistanceWeaponInfoList(), saveNumber);
        }

        if (player?.Get<inventoryManager>() is { saveCurrentPlayerInventoryToSaveFile: true } inventory)
        {
            Owner.files.savePlayerInventoryList(inventory.getPersistanceInventoryList(), saveNumber);
        }
    }
}
