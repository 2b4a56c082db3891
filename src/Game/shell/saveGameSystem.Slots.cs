/*
 * Builds the slots of the save menu and fills them from the saved entries. makeSlots has to run
 * first, since loadStates only goes through the slots already in saveGameListElements. A slot's
 * index there is its save number, with the ordinary slots first and the checkpoint slots behind
 * them. loadStates redraws all slots from the file, while saving and deleting redraw a single one
 * through the same updateSaveSlotContent and clearSlot.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>What the slots of the menu show.</summary>
public sealed partial class saveGameSystem
{
    private readonly List<buttonInfo> saveGameListElements = [];

    /// <summary>Hours, minutes and seconds; whole days are dropped.</summary>
    public string convertSecondsIntoHours(float seconds)
    {
        // Negative, infinite and undefined times count as 0.
        long whole = float.IsFinite(seconds) ? Math.Max((long)seconds, 0) : 0;
        // 90061 s are 25 h, 1 min and 1 s, and show as 01:01:01.
        return string.Create(CultureInfo.InvariantCulture, $"{whole / 3600 % 24:D2}:{whole / 60 % 60:D2}:{whole % 60:D2}");
    }

    /// <summary>The slot of the level comes first; all others are copies of it.</summary>
    private void makeSlots()
    {
        saveMenu.OrNull()?.SetActive(true);
        List<saveGameSlot> found = [];
        saveGameList.OrNull()?.GetInChildren(found, includeInactive: true);
        // Only a slot that is switched on itself and knows its slotGameObject can be the model.
        // Otherwise saveGameListElements stays empty and there is nothing for loadStates to fill.
        if (found.Find(static slot => slot.Object.IsActiveSelf) is not { buttonInfo.slotGameObject: not null } first)
        {
            Scene.Log.Error($"{Object.Path}: the save menu needs a saveGameSlot with its parts below saveGameList");
            return;
        }

        saveGameListElements.Add(first.buttonInfo);
        // Starts at 1 because the level's own slot counts: a slotBySaveStation of 8 makes 7
        // copies, and 1 or less makes none.
        for (int i = 1; i < files.slotBySaveStation; i++)
        {
            addSaveSlot(first);
        }

        // These numbers follow on from the ordinary ones, so another slotBySaveStation shifts
        // them: with 8 the first checkpoint slot is 8, with 10 it is 10. Entries already saved
        // keep their old number.
        for (int i = 0; i < checkpointSlotsAmount; i++)
        {
            buttonInfo slot = addSaveSlot(first);
            slot.isCheckpointSave = true;
            // Hidden while empty. updateSaveSlotContent shows it once it has a checkpoint entry,
            // and clearSlot hides it again.
            slot.slotGameObject!.SetActive(false);
        }
    }

    private buttonInfo addSaveSlot(saveGameSlot first)
    {
        SceneObject copy = Scene.Copy(first.Object, first.Transform.Parent);
        copy.Transform.LocalScale = Vector3.One;
        // Counted before the copy is added, so the first copy is number 2 and its save number is
        // 1.
        copy.Name = $"Save Game Slot {saveGameListElements.Count + 1}";
        buttonInfo slot = copy.Get<saveGameSlot>()!.buttonInfo;
        saveGameListElements.Add(slot);
        return slot;
    }

    /// <summary>
    /// Shows in each slot what is saved under its number now, whichever menu saved it. Pictures take time to read and can wait
    /// until the menu opens.
    /// </summary>
    private void loadStates(bool withPictures)
    {
        // A list that can't be read looks like an empty one here: all slots are cleared and the
        // continue button is hidden, but the file stays untouched.
        List<saveStationInfo> entries = findSaveList() ?? [];
        traceList(entries);
        continueButton.OrNull()?.SetActive(entries.Count > 0);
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
        }
    }

    private void updateSaveSlotContent(buttonInfo slot, saveStationInfo entry, bool withPicture)
    {
        slot.infoAdded = true;
        slot.emptyMark.OrNull()?.SetActive(false);
        if (entry.isCheckpointSave)
        {
            slot.slotGameObject.OrNull()?.SetActive(true);
        }

        // A new texture each time lets go of the old one.
        PngPicture? picture = withPicture && files.saveCameraCapture ? files.readPicture(pictureFile(entry.saveNumber)) : null;
        // Without a picture, be it unwanted, switched off or unreadable, null empties the icon. A
        // call of loadStates without pictures therefore also removes those shown before.
        showPicture(slot, picture == null ? null : new Texture(picture));
        write(slot.chapterName, entry.chapterNumberAndName);
        write(slot.playTime, convertSecondsIntoHours(entry.playTime));
        write(slot.saveNumber, $"Save {entry.saveNumber}");
        // In a date format "/" stands for the culture's own separator, so the invariant culture is
        // what keeps the slashes, and the colon in the hour below.
        write(slot.saveDate, entry.saveDate.ToString("dd/MM/yy", CultureInfo.InvariantCulture));
        write(slot.saveHour, entry.saveDate.ToString("HH:mm", CultureInfo.InvariantCulture));
    }

    private static void clearSlot(buttonInfo slot)
    {
        slot.infoAdded = false;
        slot.emptyMark.OrNull()?.SetActive(true);
        if (slot.isCheckpointSave)
        {
            slot.slotGameObject.OrNull()?.SetActive(false);
        }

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
            // Switched off without a picture, so that no blank image covers the slot.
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

    private void traceList(List<saveStationInfo> entries)
    {
        // showDebugInfo is tested here and not in trace, so whoever calls trace directly prints
        // without asking it.
        for (int i = 0; showDebugInfo && i < entries.Count; i++)
        {
            trace(entries[i], i);
        }
    }

    private void trace(saveStationInfo entry, int index)
    {
        // The index is the entry's place in the list, which can differ from its save number, since
        // new entries are added at the end in the order of saving.
        Print($"SAVE {index}");
        Print($"Chapter {entry.chapterNumberAndName}");
        Print(string.Create(
            CultureInfo.InvariantCulture, $"Position {entry.saveStationPositionX} {entry.saveStationPositionY} {entry.saveStationPositionZ}"));
        Print($"Scene Index {entry.saveStationScene}");
        Print($"Id {entry.id}");
        Print($"Save Number {entry.saveNumber}");
        Print(string.Create(CultureInfo.InvariantCulture, $"PlayTime {entry.playTime}"));
        Print($"Date {entry.saveDate}");
        Print($"Hour {entry.saveDate.Hour}:{entry.saveDate.Minute}");
        Print("");
    }
}
