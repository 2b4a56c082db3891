using System.Globalization;
using static Tarnwick.Game.saveGameSystem;

namespace Tarnwick.Game;

/// <summary>What the slots of the menu show.</summary>
public sealed class saveSlots : ComponentPart<saveGameSystem>
{
    internal readonly List<buttonInfo> saveGameListElements = [];

    [Within(0, 100)] public int checkpointSlotsAmount = 1;

    /// <summary>The first so many belong to the player alone.</summary>
    private int fillable;

    /// <summary>Where checkpoints save, and where a death goes back to; -1 if there is none.</summary>
    internal int checkpointNumber => saveGameListElements.FindLastIndex(static slot => slot.isCheckpointSave);

    /// <summary>Hours, minutes and seconds; whole days are dropped.</summary>
    public string convertSecondsIntoHours(float seconds)
    {
        long whole = float.IsFinite(seconds) ? Math.Max((long)seconds, 0) : 0;
        return string.Create(CultureInfo.InvariantCulture, $"{whole / 3600 % 24:D2}:{whole / 60 % 60:D2}:{whole % 60:D2}");
    }

    /// <summary>The slot of the level comes first; all others are copies of it.</summary>
    internal void make()
    {
        Owner.saveMenu.OrNull()?.SetActive(true);
        List<saveGameSlot> found = [];
        Owner.saveGameList.OrNull()?.GetInChildren(found, includeInactive: true);
        if (found.Find(static slot => slot.Object.IsActiveSelf) is not { buttonInfo.slotGameObject: not null } first)
        {
            Scene.Log.Error($"{Object.Path}: the save menu needs a saveGameSlot with its parts below saveGameList");
            return;
        }

        saveGameListElements.Add(first.buttonInfo);
        for (int i = 1; i < Owner.files.slotBySaveStation; i++)
        {
            addSaveSlot(first);
        }

        fillable = saveGameListElements.Count;
        for (int i = 0; i < checkpointSlotsAmount; i++)
        {
            addSaveSlot(first).isCheckpointSave = true;
            hideWhereEmpty(fillable + i);
        }
    }

    /// <summary>How many slots it takes to show all of them.</summary>
    private int countFor(List<saveStationInfo> entries) =>
        Math.Max(saveGameListElements.Count, entries.Count == 0 ? 0 : entries.Max(static entry => entry.saveNumber) + 1);

    /// <summary>Whoever can only load a game begins at the uppermost, others at the first place that they may fill.</summary>
    internal Button? findFirst() =>
        (Owner.choice.saveButton.IsAlive() ? null : findUppermost()) ?? saveGameListElements.FirstOrDefault()?.button;

    internal Button? findUppermost() => saveGameListElements.Where(static slot => slot.infoAdded)
        .MinBy(static slot => slot.slotGameObject.OrNull()?.Transform.SiblingIndex)?.button;

    private buttonInfo addSaveSlot(saveGameSlot first)
    {
        SceneObject copy = Scene.Copy(first.Object, first.Transform.Parent);
        copy.Transform.LocalScale = Vector3.One;
        copy.Name = $"Save Game Slot {saveGameListElements.Count + 1}";
        buttonInfo slot = copy.Get<saveGameSlot>()!.buttonInfo;
        saveGameListElements.Add(slot);
        return slot;
    }

    /// <summary>
    /// Shows in each slot what is saved under its number now, whichever menu saved it. Pictures take time to read and can wait
    /// until the menu opens.
    /// </summary>
    /// <param name="isOpen">Somebody points at a row: all of them stay where they are until he opens the list again.</param>
    internal void show(bool withPictures, bool isOpen = false)
    {
        List<saveStationInfo> entries = Owner.saving.findSaveList() ?? [];
        traceList(entries);
        Owner.continueButton.OrNull()?.SetActive(entries.Count > 0);
        for (int missing = countFor(entries) - saveGameListElements.Count; missing > 0 && saveGameListElements.Count > 0; missing--)
        {
            addSaveSlot(saveGameListElements[0].slotGameObject!.Get<saveGameSlot>()!);
        }

        for (int i = 0; i < saveGameListElements.Count; i++)
        {
            buttonInfo slot = saveGameListElements[i];
            if (entries.FindLast(entry => entry.saveNumber == i) is { } entry)
            {
                updateSaveSlotContent(slot, entry, withPictures);
            }
            else
            {
                clearSlot(slot);
            }

            hideWhereEmpty(i);
        }

        if (!isOpen)
        {
            sort(entries);
        }
    }

    private void sort(List<saveStationInfo> entries)
    {
        // Whoever can only load a game finds the latest on top, whoever saved it. Where one can save, only the latest that was saved on the
        // way stands there, and the others below the player's own places: they would fill the list, and none of them can be written over.
        bool canSave = Owner.choice.saveButton.IsAlive();
        List<saveStationInfo> games = entries.FindAll(entry => entry.saveNumber >= 0 && (entry.isCheckpointSave || !canSave));
        games.Sort(static (one, other) => one.saveOrder.CompareTo(other.saveOrder));
        foreach (saveStationInfo entry in canSave ? games.TakeLast(1) : games)
        {
            saveGameListElements[entry.saveNumber].slotGameObject.OrNull()?.Transform.SetAsFirst();
        }

        foreach (saveStationInfo entry in canSave ? games.SkipLast(1).Reverse() : [])
        {
            saveGameListElements[entry.saveNumber].slotGameObject.OrNull()?.Transform.SetAsLast();
        }
    }

    /// <summary>A place that the player can't fill by himself is only there while it holds something.</summary>
    internal void hideWhereEmpty(int number)
    {
        if (number >= fillable)
        {
            saveGameListElements[number].slotGameObject.OrNull()?.SetActive(saveGameListElements[number].infoAdded);
        }
    }

    /// <param name="withPicture">And with all else that takes time to read.</param>
    internal void updateSaveSlotContent(buttonInfo slot, saveStationInfo entry, bool withPicture)
    {
        persistanceProgressBySaveSlotInfo? progress = withPicture ? Owner.files.progress.find(entry.saveNumber) : null;
        slot.infoAdded = true;
        slot.holdsCheckpoint = entry.isCheckpointSave;
        slot.emptyMark.OrNull()?.SetActive(false);
        slot.savedMark.OrNull()?.SetActive(true);
        slot.togetherMark.OrNull()?.SetActive(progress is { players: > 1 });
        slot.tooOldMark.OrNull()?.SetActive(progress is { isTooOld: true });
        if (slot.checkpointMark.IsAlive())
        {
            slot.checkpointMark.SetActive(entry.isCheckpointSave);
            slot.saveNumber.OrNull()?.Object.SetActive(!entry.isCheckpointSave);
        }

        // A new texture each time lets go of the old one.
        Picture? picture = withPicture && Owner.files.saveCameraCapture
            ? Owner.files.saves.readPicture(Owner.saving.pictureFile(entry.saveNumber)) : null;
        showPicture(slot, picture == null ? null : new Texture(picture));
        write(slot.chapterName, entry.chapterNumberAndName);
        write(slot.playTime, convertSecondsIntoHours(entry.playTime));
        write(slot.saveNumber, $"Save {entry.saveNumber}");
        write(slot.saveDate, entry.saveDate.ToString("dd/MM/yy", CultureInfo.InvariantCulture));
        write(slot.saveHour, entry.saveDate.ToString("HH:mm", CultureInfo.InvariantCulture));
    }

    internal static void clearSlot(buttonInfo slot)
    {
        slot.infoAdded = slot.holdsCheckpoint = false;
        slot.emptyMark.OrNull()?.SetActive(true);
        slot.savedMark.OrNull()?.SetActive(false);
        showPicture(slot, null);
        write(slot.chapterName, "Chapter -");
        write(slot.playTime, "--:--:--");
        write(slot.saveNumber, "Save -");
        write(slot.saveDate, "--/--/--");
        write(slot.saveHour, "--:--");
    }

    private static void showPicture(buttonInfo slot, Texture? picture)
    {
        if (slot.icon.IsAlive())
        {
            slot.icon.Texture = picture;
            slot.icon.Enabled = picture != null;
        }
    }

    private static void write(Text? label, string text)
    {
        if (label.IsAlive())
        {
            label.Value = text;
        }
    }

    internal void traceList(List<saveStationInfo> entries)
    {
        for (int i = 0; Owner.showDebugInfo && i < entries.Count; i++)
        {
            trace(entries[i], i);
        }
    }

    internal void trace(saveStationInfo entry, int index)
    {
        Scene.Log.Info($"SAVE {index}");
        Scene.Log.Info($"Chapter {entry.chapterNumberAndName}");
        Scene.Log.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"Position {entry.saveStationPositionX} {entry.saveStationPositionY} {entry.saveStationPositionZ}"));
        Scene.Log.Info($"Scene Index {entry.saveStationScene}");
        Scene.Log.Info($"Id {entry.id}");
        Scene.Log.Info($"Save Number {entry.saveNumber}");
        Scene.Log.Info(string.Create(CultureInfo.InvariantCulture, $"PlayTime {entry.playTime}"));
        Scene.Log.Info($"Date {entry.saveDate}");
        Scene.Log.Info($"Hour {entry.saveDate.Hour}:{entry.saveDate.Minute}");
        Scene.Log.Info("");
    }
}
