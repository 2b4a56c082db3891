namespace Tarnwick.Game;

/// <summary>Finds the songs that players put into a folder on the disk. One for all radios of a level.</summary>
public sealed class songsManager : Component
{
    /// <summary>Seen from the game's content, so that its songs travel with it, or else from where it was started.</summary>
    public string absolutePathBuild = ".";
    public string absolutePathEditor = "Music";

    /// <summary>Compared letter by letter.</summary>
    public List<string> validExtensions = [".ogg", ".wav"];

    private readonly List<AudioClip> clips = [];
    private readonly List<radioSystem> radios = [];
    private radioSystem? tuned;
    private Routine? loading;
    private int finished;

    /// <summary>The folder, once it was found.</summary>
    public string absolutePath { get; private set; } = "";

    public int numberOfSongs { get; private set; }

    public bool songsLoaded { get; private set; }

    /// <summary>How often it has looked into the folder.</summary>
    internal int searches { get; private set; }

    /// <summary>A radio plays: the level's own music makes room for it.</summary>
    public bool isRadioHeard => tuned.OrNull()?.isHeard == true;

    /// <summary>Somebody paused the music: no radio goes on by itself until somebody plays a song.</summary>
    public bool isSilenced { get; internal set; }

    public List<AudioClip> getSongsList() => clips;

    public bool allSongsLoaded() => songsLoaded;

    /// <summary>A level from somebody else has no business in other folders.</summary>
    protected override (string Field, string Text)? FindMistake() =>
        Path.GetFullPath(absolutePathBuild + "/").StartsWith(Path.GetFullPath("./"), StringComparison.Ordinal) ? null
            : ("absolutePathBuild", "leads out of the folder in which the game was started");

    public bool IsValidFileType(string fileName) => validExtensions.Contains(Path.GetExtension(fileName));

    /// <summary>Looks into the folder anew.</summary>
    public void ReloadSounds()
    {
        searches++;
        StopRoutine(loading);
        clips.Clear();
        (songsLoaded, finished, numberOfSongs) = (false, 0, 0);
        string own = Path.Combine(Scene.Options.ContentFolder, absolutePathBuild), folder = Directory.Exists(own) ? own : absolutePathBuild;
        if (!Directory.Exists(folder))
        {
            Print("Directory with song files doesn't exist. If you want to use the radio system, place some .wav files on the folde "
                + $"{absolutePathEditor} inside the project folder.");
            return;
        }

        absolutePath = folder + "/";
        try
        {
            List<string> files = [.. Directory.EnumerateFiles(absolutePath).Where(IsValidFileType).Order(StringComparer.OrdinalIgnoreCase)];
            numberOfSongs = files.Count;
            loading = StartRoutine(load(files));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Scene.Log.Error($"The songs in {absolutePath} can't be listed: {problem.Message}");
        }
    }

    /// <summary>One that can't be read is told to the log and left out; the others play all the same.</summary>
    public void LoadFile(string path)
    {
        if (Scene.Audio.Open(Path.GetFileName(path), path) is { Length: > 0f } song)
        {
            clips.Add(song);
        }

        finished++;
        songsLoaded = finished >= numberOfSongs;
    }

    /// <summary>
    /// Something else is to be heard: no radio plays on, until its player gets into a vehicle anew or chooses a song.
    /// </summary>
    [ActsOnce]
    public void fallSilent()
    {
        radios.Clear();
        Scene.FindAll(radios);
        radios.ForEach(static radio => radio.fallSilent());
    }

    /// <summary>Players at one screen share its speakers, friends in one car its radio.</summary>
    internal bool isFreeFor(radioSystem radio) => tuned.OrNull() is not { playingSong: true } other || other == radio;

    /// <summary>This radio plays from now on, and no other.</summary>
    internal void tune(radioSystem radio)
    {
        if (!isFreeFor(radio))
        {
            tuned!.makeRoom();
        }

        tuned = radio;
        isSilenced = false;
    }

    protected override void OnStart() => ReloadSounds();

    /// <summary>One a frame, so that nobody waits for a large collection.</summary>
    private IEnumerator<Wait> load(List<string> files)
    {
        foreach (string file in files)
        {
            LoadFile(file);
            yield return Wait.NextFrame;
        }
    }
}
