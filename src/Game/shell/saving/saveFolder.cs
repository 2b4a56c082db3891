namespace Tarnwick.Game;

/// <summary>Where the saved games lie, and how their files are read and written.</summary>
public sealed class saveFolder : ComponentPart<gameManager>
{
    /// <summary>Games that a notice has room for.</summary>
    private const int MostNamed = 3;

    /// <summary>Files lie in the folder "saves" where the game was started instead of in the player's data folder.</summary>
    public bool useRelativePath;
    public string versionNumber = "3-01";
    public string saveGameFolderName = "Save";
    public string saveFileName = "Save State";
    /// <summary>Of the weapons, inventory, bank and input files; the state file always ends in ".txt".</summary>
    public string fileExtension = ".txt";
    /// <summary>The save to read when none was handed over; below 0 is none.</summary>
    public int saveNumberToLoad = -1;

    private List<saveGameSystem.saveStationInfo> saveList = [];

    /// <summary>The files of the save that is being put together; null when each is written at once.</summary>
    private List<(string Name, Func<ReadOnlyMemory<byte>> Pack, bool HasCopy)>? gathered;
    private bool gatheringFailed;
    private readonly HashSet<int> written = [];

    public string currentSaveDataPath { get; private set; } = "";

    /// <summary>The save that the last reader chose; -1 is none.</summary>
    [BeginsAnew("a save knows its own number")] public int lastSaveNumber { get; private set; } = -1;

    /// <summary>There is a save to read. That of a checkpoint has the number -1 where no slot is meant for checkpoints.</summary>
    internal bool isChosen { get; private set; }

    internal GameFolder gameFolder => useRelativePath ? Scene.FolderHere : Scene.Folder;

    internal string stateFile => $"{getDataName()}.txt";

    public int getLastSaveNumber() => lastSaveNumber;

    /// <summary>False for what somebody saved who played here before: a new game doesn't go on from there.</summary>
    internal bool isOfThisGame(int saveNumber) => (isChosen && saveNumber == lastSaveNumber) || written.Contains(saveNumber);

    internal void claim(int saveNumber) => written.Add(saveNumber);

    /// <summary>The folder of the saved games, made if missing, with "/" at its end.</summary>
    public string getDataPath()
    {
        gameFolder.CreateFolder(saveGameFolderName);
        return currentSaveDataPath = $"{gameFolder.Path}/{saveGameFolderName}/";
    }

    /// <summary>The state file's name without extension, also the start of its pictures' names.</summary>
    public string getDataName() => $"{saveFileName} {versionNumber}";

    /// <summary>The save entries that all save menus of the scene share.</summary>
    public List<saveGameSystem.saveStationInfo> getCurrentSaveList() => saveList;

    public void setSaveList(List<saveGameSystem.saveStationInfo> newList) => saveList = newList;

    /// <summary>
    /// Reads a file of the save folder, a list of records; a missing or damaged one reads as empty. Null when it is there but the
    /// disk doesn't give it out: then it must not be written over.
    /// </summary>
    internal List<T>? readRecords<T>(string fileName, Predicate<T> isComplete)
        where T : class, IOfSave
    {
        Owner.writer.finish();
        string path = getDataPath() + fileName;
        bool? isWholeAgain = null;
        List<T>? records = gameFolder.Load(path, file => decode(file, isComplete), isRescued => isWholeAgain = isRescued);
        if (isWholeAgain is { } isWhole)
        {
            tellDamage(records, isWhole);
        }

        return records ?? (gameFolder.Exists(path) ? null : []);
    }

    /// <summary>The list of all saved games.</summary>
    /// <inheritdoc cref="readRecords"/>
    internal List<saveGameSystem.saveStationInfo>? readSaves() =>
        readRecords<saveGameSystem.saveStationInfo>(stateFile, static entry => entry.hasPossibleNumber);

    /// <summary>Puts a file into the save folder; within <see cref="writeTogether"/>, with the others.</summary>
    internal bool writeFile(string fileName, byte[] content)
    {
        if (gathered == null)
        {
            Owner.writer.finish();
            return gameFolder.WriteAll([.. GameFolder.WithCopy(getDataPath() + fileName, content)]);
        }

        gathered.Add((getDataPath() + fileName, () => content, true));
        return true;
    }

    /// <summary>Within <see cref="writeTogether"/>: a picture, which takes time to pack.</summary>
    internal void writePicture(string fileName, Picture picture) =>
        gathered!.Add((getDataPath() + fileName, () => picture.ToPng(), false));

    /// <summary>A damaged one is set aside like any other file; its save goes without.</summary>
    internal Picture? readPicture(string fileName)
    {
        Owner.writer.finish();
        return gameFolder.Load(getDataPath() + fileName, PngFile.Decode);
    }

    internal void deleteFile(string fileName)
    {
        Owner.writer.finish();
        gameFolder.Delete(getDataPath() + fileName);
    }

    /// <summary>Writes all files that the action puts into the save folder or, when something stands in the way, none.</summary>
    /// <param name="putFiles">Calls <see cref="writeFile"/> and <see cref="writePicture"/>.</param>
    /// <param name="whilePlaying">The game goes on meanwhile; a failure is told when it is known.</param>
    internal bool writeTogether(Action putFiles, bool whilePlaying)
    {
        Owner.writer.finish();
        List<(string, Func<ReadOnlyMemory<byte>>, bool)> files = gathered = [];
        gatheringFailed = false;
        try
        {
            putFiles();
        }
        finally
        {
            gathered = null;
        }

        if (gatheringFailed)
        {
            return false;
        }

        Owner.writer.start(gameFolder.Path, files);
        return whilePlaying || Owner.writer.finish();
    }

    /// <summary>Within <see cref="writeTogether"/>: something that belongs to the save is missing, and nothing is written.</summary>
    internal void giveUp() => gatheringFailed = true;

    /// <param name="rescued">What a copy gave back of the damaged file; null without one.</param>
    /// <param name="isWhole">So was the copy.</param>
    private void tellDamage(IEnumerable<IOfSave>? rescued, bool isWhole)
    {
        if (rescued == null)
        {
            Scene.Toasts.Show("A file of the saved games was damaged and is set aside", isLong: true);
            return;
        }

        HashSet<int> numbers = [.. rescued.Select(static record => record.number)];

        // On a full disk the list of games stays damaged, and each reading would tell it again.
        IEnumerable<saveGameSystem.saveStationInfo> all = rescued as IEnumerable<saveGameSystem.saveStationInfo> ?? readSaves() ?? [];
        string[] games = [.. all.Where(game => numbers.Contains(game.saveNumber))
            .Select(static game => game.chapterNumberAndName).Distinct()];
        string others = games.Length > MostNamed ? $" and {games.Length - MostNamed} more" : "";
        string state = isWhole ? "They are whole again" : "Something may be wrong in them";
        Scene.Toasts.Show($"Saved games were damaged. {state}: {string.Join(", ", games.Take(MostNamed))}{others}", isLong: true);
    }

    private static Result<List<T>> decode<T>(Stream file, Predicate<T> isComplete)
        where T : class
    {
        Result<List<T>> read = Nrbf.Read<List<T>>(file);
        return read.Ok && !read.Value.TrueForAll(record => record is not null && isComplete(record))
            ? Result<List<T>>.Failed("a record is incomplete")
            : read;
    }

    /// <summary>Which save the readers mean: the one handed over, else the one that the level names, else none.</summary>
    internal bool chooseNumber()
    {
        bool isHandedOver = Scene.Settings.Has("saveNumber");
        lastSaveNumber = isHandedOver ? Scene.Settings.ReadInt("saveNumber") : Math.Max(saveNumberToLoad, -1);
        return isChosen = lastSaveNumber >= (isHandedOver ? saveGameSystem.saveStationInfo.WithoutSlot : 0);
    }

    /// <summary>Writes the records anew after a change; without them, the save as a whole fails.</summary>
    internal void changeRecords<T>(string fileName, Predicate<T> isComplete, Action<List<T>> change)
        where T : class, IOfSave
    {
        // The first player's things may be among the gathered files already.
        int place = gathered?.FindIndex(file => file.Name == getDataPath() + fileName) ?? -1;
        List<T>? records = place < 0 ? readRecords(fileName, isComplete)
            : decode(new MemoryStream(gathered![place].Pack().ToArray()), isComplete).Value;
        if (records == null)
        {
            giveUp();
            return;
        }

        if (place >= 0)
        {
            gathered!.RemoveAt(place);
        }

        change(records);
        writeFile(fileName, Nrbf.Write(records));
    }

    /// <summary>What belongs to one save belongs to another number from now on, in place of what that one had.</summary>
    internal void moveRecords<T>(string fileName, Predicate<T> isComplete, int from, int to)
        where T : class, IOfSave =>
        changeRecords(fileName, isComplete, records =>
        {
            records.RemoveAll(record => record.number == to);
            foreach (T record in records)
            {
                record.number = record.number == from ? to : record.number;
            }
        });
}
