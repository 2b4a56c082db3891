using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>How far the players are in their missions and the like: most of a save, so that each has a file of its own for it.</summary>
public sealed class savedProgress : ComponentPart<gameManager>
{
    /// <summary>Of those who haven't asked yet.</summary>
    private readonly Dictionary<string, savedValues> loaded = [];

    /// <summary>What the first player has, and friends too who join later.</summary>
    private readonly Dictionary<string, savedValues> ofFirst = [];

    /// <summary>
    /// How those stand who still sleep when the game has been loaded. What is different later somebody told them since, and holds.
    /// </summary>
    private readonly Dictionary<string, savedValues> sleepers = [];

    /// <summary>What those did who are gone.</summary>
    private readonly Dictionary<string, savedValues> legacies = [];

    /// <summary>
    /// Kept from when a component first asks: a seat or a hand may carry its object off later. What is gone leaves the memory.
    /// </summary>
    private readonly ConditionalWeakTable<Component, string> names = [];
    private readonly Dictionary<string, int> namesakes = [];

    /// <summary>Also what sleeps until an event wakes it.</summary>
    private readonly ConditionalWeakTable<Component, object> ofLevel = [];

    private bool isLoaded;
    private bool isAsLeft;

    /// <summary>The name of what is being made, see <see cref="make"/>.</summary>
    private string? newcomer;

    /// <summary>All that belongs to the level is there, and has a name.</summary>
    private bool hasBegun;

    public string saveProgressFileName = "Save Progress";

    /// <summary>
    /// Does this game go on, or does it begin? What a level does or chooses at its start is for those that begin: it asks this first, in
    /// its OnCreate or later.
    /// </summary>
    public static bool goesOn(Scene scene) => scene.Find<gameManager>()?.progress.isLoaded == true;

    /// <summary>
    /// A game that somebody saved himself goes on in the same moment, with whoever was after him, and hurt as he was. False for one that
    /// saved itself, or brings somebody back from the dead: it is kinder.
    /// </summary>
    public static bool isSameMoment(Scene scene) => scene.Find<gameManager>()?.progress.isAsLeft == true;

    /// <summary>Gives a component back what the loaded game keeps of it. Does nothing in a game that begins.</summary>
    public static void restore<T>(T component)
        where T : Component, ISavedProgress
    {
        if (component.Scene.Find<gameManager>()?.progress is not { } progress)
        {
            return;
        }

        // What a machine makes now may bear the name of what it made before the game was saved, and is another.
        bool isAnother = progress.hasBegun && progress.newcomer == null && !progress.names.TryGetValue(component, out _);
        string name = progress.nameOf(component);
        if (progress.loaded.Remove(name, out savedValues? kept) && !isAnother)
        {
            progress.wake(component, name, kept);
            progress.Owner.deeds.read(component, kept);
        }
        else if (kept == null && component.isForAllPlayers && !progress.hasBegun
            && progress.ofFirst.TryGetValue(guestPlayer.nameOfFirst(name), out kept))
        {
            progress.Owner.deeds.readAsNew(component, kept);
        }
    }

    /// <summary>For whoever is destroyed, perhaps by himself: what he did was done, and a loaded game tells it.</summary>
    internal static void leave(ISavedProgress who)
    {
        if (((Component)who).Scene.Find<gameManager>()?.progress is { } progress && progress.describe(who) is { all.Count: > 0 } legacy)
        {
            progress.legacies[progress.nameOf((Component)who)] = legacy;
        }
    }

    /// <summary>
    /// Where somebody or something is found when the level begins, wherever it hangs now: in a car, on a cable, in a thing that was carried
    /// off.
    /// </summary>
    internal static string pathOf(SceneObject who)
    {
        string path = who.Path;
        ConditionalWeakTable<Component, string>? names = who.Scene.Find<gameManager>()?.progress.names;
        for (Transform? above = who.Transform; above != null && names != null; above = above.Parent)
        {
            foreach (Component component in above.Object.Components)
            {
                if (names.TryGetValue(component, out string? name))
                {
                    return name[..name.LastIndexOf(':')] + path[above.Object.Path.Length..];
                }
            }
        }

        return path;
    }

    /// <summary>False for one that was made later: it may bear the name of another, and must not take its place.</summary>
    internal static bool isOfLevel(Component component) =>
        component.Scene.Find<gameManager>()?.progress is { } progress
        && (progress.newcomer != null || progress.ofLevel.TryGetValue(component, out _));

    /// <summary>
    /// Makes something that belongs to the level from now on: a saved game knows it by this name, which no other thing ever has.
    /// </summary>
    internal SceneObject make(string name, SceneObject template, Vector3 place, Quaternion turn)
    {
        newcomer = name;
        try
        {
            SceneObject made = Scene.Copy(template, place, turn);
            List<ISavedProgress> keepers = [];
            made.GetInChildren(keepers, includeInactive: true);
            foreach (Component keeper in keepers.Cast<Component>())
            {
                nameOf(keeper);
                ofLevel.AddOrUpdate(keeper, this);
            }

            return made;
        }
        finally
        {
            newcomer = null;
        }
    }

    /// <summary>It was made for a moment, and belongs to the level from now on.</summary>
    internal void rename(SceneObject thing, string name)
    {
        List<ISavedProgress> keepers = [];
        thing.GetInChildren(keepers, includeInactive: true);
        foreach (Component keeper in keepers.Cast<Component>())
        {
            names.AddOrUpdate(keeper, $"{name}{keeper.Object.Path[thing.Path.Length..]}:{keeper.GetType().Name}");
            ofLevel.AddOrUpdate(keeper, this);
        }
    }

    /// <summary>Before any component asks.</summary>
    internal void load()
    {
        foreach (ISavedProgress keeper in findAll())
        {
            ofLevel.Add((Component)keeper, this);
        }

        isLoaded = Owner.loadEnabled && Scene.Settings.ReadInt("loadingGame") == 1;
        isAsLeft = isLoaded && Owner.goesOnInSameMoment && Scene.Settings.ReadInt(savedPlace.SameMoment) == 1;
        if (!Owner.loadEnabled || !Owner.saves.chooseNumber())
        {
            return;
        }

        if (find(Owner.saves.lastSaveNumber) is not { } slot || slot.scene != Scene.ActiveLevelIndex)
        {
            return;
        }

        isLoaded = true;
        foreach (persistanceProgressInfo entry in slot.progressList)
        {
            if (!loaded.TryGetValue(entry.owner, out savedValues? values))
            {
                loaded.Add(entry.owner, values = new savedValues());
            }

            values.put(entry.name, entry.value);
            Owner.deeds.countOnFrom(entry.name, values);
        }

        foreach ((string owner, savedValues values) in loaded)
        {
            if (guestPlayer.isOfFirst(owner))
            {
                ofFirst.Add(owner, values);
            }
        }
    }

    /// <summary>Before anybody starts: a view from inside the head carries all weapons off, with what sleeps on them.</summary>
    internal void nameAll()
    {
        foreach (ISavedProgress keeper in findAll())
        {
            nameOf((Component)keeper);
        }
    }

    /// <summary>
    /// Of several that look alike, one may be gone before it asks for its name: then the next one would take it, with all that the saved
    /// game knows about the one before.
    /// </summary>
    internal void reserveNames(Component thing)
    {
        // Players get their own names later.
        if (thing.Object.GetInParents<gameManager>() == null)
        {
            List<ISavedProgress> keepers = [];
            thing.Object.GetInChildren(keepers, includeInactive: true);
            foreach (ISavedProgress keeper in keepers)
            {
                nameOf((Component)keeper);
            }
        }
    }

    /// <summary>All that happened before is told again, once everybody has started and before anything moves.</summary>
    internal void tellAgain()
    {
        Owner.deeds.tellAgain();
        if (!hasBegun)
        {
            hasBegun = true;
            foreach (ISavedProgress keeper in findAll())
            {
                string name = nameOf((Component)keeper);
                if (loaded.ContainsKey(name))
                {
                    sleepers.Add(name, describe(keeper));
                }
            }
        }
    }

    private void wake(ISavedProgress keeper, string name, savedValues kept)
    {
        if (sleepers.TryGetValue(name, out savedValues? before))
        {
            kept.follow(before, describe(keeper));
        }
    }

    internal void save(int saveNumber)
    {
        var made = new persistanceProgressBySaveSlotInfo
        {
            saveNumber = saveNumber,
            scene = Scene.ActiveLevelIndex,
            progressList = collect(),
            form = persistanceProgressBySaveSlotInfo.Newest,
        };
        write(saveNumber, [made]);
    }

    internal void move(int from, int to)
    {
        if (read(from) is { } records)
        {
            records.ForEach(record => record.saveNumber = to);
            write(to, records);
        }
        else
        {
            Owner.saves.giveUp();
        }
    }

    internal void delete(int saveNumber) => Owner.saves.deleteFile(fileOf(saveNumber));

    internal int countPlayers(int saveNumber) => find(saveNumber)?.players ?? 1;

    internal persistanceProgressBySaveSlotInfo? find(int saveNumber) => read(saveNumber)?.LastOrDefault();

    private string fileOf(int saveNumber) => $"{saveProgressFileName} {Owner.saves.versionNumber}_{saveNumber}{Owner.saves.fileExtension}";

    private List<persistanceProgressBySaveSlotInfo>? read(int saveNumber) =>
        Owner.saves.readRecords<persistanceProgressBySaveSlotInfo>(fileOf(saveNumber), isComplete)
            ?.FindAll(one => one.saveNumber == saveNumber);

    private void write(int saveNumber, List<persistanceProgressBySaveSlotInfo> records) =>
        Owner.saves.writeFile(fileOf(saveNumber), Nrbf.Write(records));

    private List<persistanceProgressInfo> collect()
    {
        List<persistanceProgressInfo> entries = [];
        foreach ((string owner, savedValues legacy) in legacies)
        {
            add(owner, legacy);
        }

        foreach (ISavedProgress keeper in findAll())
        {
            string owner = nameOf((Component)keeper);
            if (loaded.TryGetValue(owner, out savedValues? values))
            {
                // It has slept since the game was loaded.
                wake(keeper, owner, values);
            }

            add(owner, values ?? describe(keeper));
        }

        return entries;

        void add(string owner, savedValues values)
        {
            foreach ((string name, string value) in values.all)
            {
                entries.Add(new persistanceProgressInfo { owner = owner, name = name, value = value });
            }
        }
    }

    private savedValues describe(ISavedProgress keeper)
    {
        var values = new savedValues();
        keeper.write(values);
        Owner.deeds.write((Component)keeper, values);
        return values;
    }

    private List<ISavedProgress> findAll()
    {
        List<ISavedProgress> keepers = [];
        Scene.FindAll(keepers, includeInactive: true);

        return keepers;
    }

    /// <summary>The same in each game of a level, also for one of several that look alike.</summary>
    internal string nameOf(Component component)
    {
        if (!names.TryGetValue(component, out string? name))
        {
            string path = component.Object.Path;
            int top = path.IndexOf('/', StringComparison.Ordinal);
            path = newcomer == null ? path : top < 0 ? newcomer : newcomer + path[top..];
            name = $"{path}:{component.GetType().Name}";
            int number = namesakes[name] = namesakes.GetValueOrDefault(name) + 1;
            names.Add(component, name = number == 1 ? name : $"{name} {number}");
        }

        return name;
    }

    private static bool isComplete(persistanceProgressBySaveSlotInfo slot) =>
        slot.progressList?.TrueForAll(static entry => entry is { owner: not null, name: not null, value: not null }) == true;
}
