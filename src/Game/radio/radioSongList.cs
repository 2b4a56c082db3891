namespace Tarnwick.Game;

/// <summary>The songs to choose from.</summary>
[ActsOnce]
public sealed class radioSongList : ComponentPart<radioSystem>
{
    public SceneObject? songListContent;
    public SceneObject? songListElementParent;

    /// <summary>The row that all are copied from. Its button calls <see cref="selectSongOnList"/> with itself.</summary>
    public SceneObject? songListElement;

    private readonly List<SceneObject> rows = [];

    /// <summary>After which of its manager's searches it took them; 0 for none yet.</summary>
    private int search;

    public bool songsLoaded => search > 0;

    /// <summary>Takes over the songs that were found.</summary>
    public void getSongsList()
    {
        if (Scene.Find<songsManager>() is { } manager)
        {
            take(manager);
        }
    }

    /// <summary>Plays the song of this row.</summary>
    public void selectSongOnList(SceneObject songButtonPressed)
    {
        int index = rows.IndexOf(songButtonPressed);
        if (index >= 0 && index < Owner.clips.Count)
        {
            Owner.choose(index);
        }
    }

    internal void hideTemplate() => songListElement.OrNull()?.SetActive(false);

    /// <summary>The folder was looked into since, and may hold others now.</summary>
    internal bool isOutdated(songsManager manager) => search != manager.searches && manager.songsLoaded;

    internal void take(songsManager manager)
    {
        search = manager.searches;
        Owner.clips = manager.getSongsList();
        rows.ForEach(static row => row.OrNull()?.Destroy());
        rows.Clear();
        for (int i = 0; i < Owner.clips.Count && songListElement.IsAlive(); i++)
        {
            string name = radioSystem.nameOf(Owner.clips[i]);
            SceneObject row = Scene.Copy(songListElement, songListElementParent.OrNull()?.Transform);
            row.Name = $"Song List Element ({name})";
            row.SetActive(true);
            row.GetInChildren<Text>()?.Value = name;
            rows.Add(row);
        }
    }
}
