namespace Tarnwick.Game;

/// <summary>Lets a thing be scanned by a player's visor, which then tells about it. On the object of the collider, or above it.</summary>
public sealed class scanElementInfo : Component, ISavedProgress
{
    public elementInfo dataObject = new();

    /// <summary>Whose weak spots the visor shows meanwhile: a character's or a vehicle's object.</summary>
    public SceneObject? dataGameObject;
    public bool useEventFunction;

    /// <summary>The thing was scanned.</summary>
    public SceneEvent eventFunction = new();

    private scanDatabase database => new(Scene);

    /// <summary>The database has a record of this thing.</summary>
    public bool added { get; private set; }

    public bool isScanned() => dataObject.read;

    public void scanObject()
    {
        dataObject.read = true;
        savedDeeds.count(this);
        tellScanned();
    }

    /// <summary>Puts its record into the database, once.</summary>
    [ActsOnce]
    public void saveElement()
    {
        if (added || getList() is not { } list)
        {
            return;
        }

        // Not the number of the last one when some were taken out: its record would go in place of this one.
        int free = list.Select(static record => record.id).DefaultIfEmpty().Max() + 1;
        var stored = new elementInfo { name = dataObject.name, info = dataObject.info, read = dataObject.read, id = free };
        list.Add(stored);
        if (database.write(list))
        {
            dataObject.id = stored.id;
            added = true;
        }
    }

    /// <summary>Takes its record out of the database.</summary>
    [ActsOnce]
    public void removeELement()
    {
        if (getList() is not { } list || list.FindIndex(stored => stored.id == dataObject.id) is not (>= 0 and var index))
        {
            return;
        }

        list.RemoveAt(index);
        if (saveList(list))
        {
            dataObject.id = 0;
            added = false;
        }
    }

    /// <summary>All records; null if the file is there but can't be read.</summary>
    public List<elementInfo>? getList() => database.read();

    /// <summary>Replaces all records, and lists them in the log.</summary>
    public bool saveList(List<elementInfo> completList)
    {
        bool isWritten = database.write(completList);
        if (isWritten)
        {
            readDataBase();
        }

        return isWritten;
    }

    public void readDataBase()
    {
        foreach (elementInfo stored in getList() ?? [])
        {
            Scene.Log.Info($"{stored.id} {stored.info}");
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (dataObject.read || added)
        {
            kept.put("read", dataObject.read);
            kept.put("id", added ? dataObject.id : 0);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        dataObject.read = kept.isTrue("read");
        dataObject.id = kept.whole("id");
        added = dataObject.id > 0;
    }

    /// <summary>What a scan did holds in a loaded game, too.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (dataObject.read)
        {
            tellScanned();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    private void tellScanned()
    {
        if (useEventFunction && eventFunction.ListenerCount > 0)
        {
            eventFunction.Raise();
        }
    }

    /// <summary>What the visor tells about a thing. Names and order of the fields are those of the file.</summary>
    public sealed class elementInfo
    {
        public string name = "";
        public string info = "";

        /// <summary>The thing has been scanned.</summary>
        public bool read;

        /// <summary>In the database; 0 outside.</summary>
        public int id;
    }
}
