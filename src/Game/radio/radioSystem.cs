/*
 * Plays a list of songs through one audio source and keeps title, slider and buttons in step with
 * it. Each song starts in play, which first claims the speakers through the songsManager, so that
 * another radio stops. OnFrame then works in a fixed order: take a renewed list, restore a loaded
 * game, follow the driver, note what is heard, and move on when the song is over. playingSong
 * stays true during a pause; radioActive is a separate switch, without which OnFrame neither notes
 * the time nor moves on. What was heard last lies in a heardSong shared through the scene and
 * outlives a stop.
 */
namespace Tarnwick.Game;

/// <summary>A player's radio. It plays the songs of the <see cref="songsManager"/>, on foot and in vehicles.</summary>
public sealed partial class radioSystem : Component, ISavedProgress
{
    /// <summary>A song that has played this part of its length has ended.</summary>
    private const float End = 0.99f;
    /// <summary>
    /// Bounds the search for another song: with a single song each draw gives the current index
    /// again.
    /// </summary>
    private const int MostDraws = 100;

    public float radioVolume;
    public ScrollBar? volumeScrollbar;
    public Text? currentSongNameText;
    public Slider? songLenghtSlider;
    public SceneObject? playButton;
    public SceneObject? pauseButton;
    public bool playSongsRandomly;
    public bool repeatList;
    public bool playSongsOnActive;
    public AudioSource? source;
    [Partner] public playerController? character { get => field.OrNull(); set; }

    /// <summary>The radio goes on when its player gets into a vehicle, and off when he gets out.</summary>
    public bool playsInVehicles;

    [Part] internal readonly radioSongList list = new();
    [Part] internal readonly radioWindow window = new();

    private songsManager? mainSongsManager;
    private bool isDriving;
    /// <summary>
    /// Waits here from read until the list has its songs; OnFrame hands it to playOn once and then
    /// drops it.
    /// </summary>
    private savedValues? loaded;

    public bool playingSong { get; private set; }

    public bool songPaused { get; private set; }

    public bool radioActive { get; private set; }

    public bool movingSongLenghtSlider { get; private set; }

    public float currentSongLength { get; private set; }

    /// <summary>
    /// May lie beyond the end of clips after a new search found fewer songs; PlayCurrent brings it
    /// back into range.
    /// </summary>
    public int currentIndex { get; private set; }

    /// <summary>
    /// The very list that the songsManager fills, not a copy: a new search empties it here, too.
    /// </summary>
    internal List<AudioClip> clips { get; set; } = [];

    internal bool isHeard => playingSong && !songPaused;

    private heardSong heard => Scene.Single<heardSong>();

    [ActsOnce]
    public void PlayCurrent()
    {
        // Nothing changes here, not even playingSong, so callers set the buttons by that flag
        // afterwards and not by their wish to play.
        if (clips.Count == 0 || !source.IsAlive())
        {
            return;
        }

        // With 3 songs left and an index of 7, this plays index 2.
        play(clips[currentIndex = Math.Min(currentIndex, clips.Count - 1)]);
        if (!window.isOpen)
        {
            character?.Get<pickUpsScreenInfo>()?.recieveInfo($"Radio: {nameOf(clips[currentIndex])}");
        }
    }

    private void play(AudioClip song)
    {
        // Comes before the source starts: it stops the radio that played until now, and lifts the
        // silence that a pause had laid on all radios.
        mainSongsManager.OrNull()?.tune(this);
        source!.Stop();
        source.Clip = song;
        source.GoOn(0f);
        currentSongNameText.OrNull()?.Value = nameOf(song);
        (playingSong, songPaused, currentSongLength) = (true, false, song.Length);
        showTime();
    }

    /// <summary>The play button.</summary>
    [ActsOnce]
    public void playCurrentSong()
    {
        // True for a paused song as well, which therefore resumes where it stood instead of
        // starting anew.
        if (playingSong)
        {
            mainSongsManager.OrNull()?.tune(this);
            source.OrNull()?.Play();
            songPaused = false;
        }
        else
        {
            PlayCurrent();
        }

        setPlayPauseButtonState(!playingSong);
    }

    public void pauseCurrentSong()
    {
        songPaused = true;
        // Keeps followDriver from starting music by itself, until a radio plays again and tune
        // lifts it.
        mainSongsManager.OrNull()?.isSilenced = true;
        source.OrNull()?.Pause();
        setPlayPauseButtonState(true);
    }

    public void stopCurrentSong()
    {
        source.OrNull()?.Stop();
        playingSong = false;
        songLenghtSlider.OrNull()?.Value = 0f;
    }

    [ActsOnce]
    public void setNextSong() => change(1);

    [ActsOnce]
    public void setPreviousSong() => change(-1);

    [ActsOnce]
    public void setRandomSong()
    {
        setRandomSongIndex();
        PlayCurrent();
    }

    /// <summary>Chooses any other song.</summary>
    public void setRandomSongIndex()
    {
        // An empty list skips the loop. If no draw differs, currentIndex stays, and setRandomSong
        // plays the same song again.
        for (int i = 0; i < MostDraws && clips.Count > 0; i++)
        {
            int drawn = Scene.Random.Range(0, clips.Count);
            if (drawn != currentIndex)
            {
                currentIndex = drawn;
                return;
            }
        }

        Print("loop error");
    }

    /// <summary>True shows the play button, false the pause button.</summary>
    public void setPlayPauseButtonState(bool state)
    {
        playButton.OrNull()?.SetActive(state);
        pauseButton.OrNull()?.SetActive(!state);
    }

    /// <summary>Takes over what the volume bar shows.</summary>
    public void setRadioVolume()
    {
        radioVolume = volumeScrollbar.OrNull()?.Value ?? radioVolume;
        source.OrNull()?.Volume = radioVolume;
    }

    public void setPlaySongsRandomlyState(bool state) => playSongsRandomly = state;

    public void setRepeatListState(bool state) => repeatList = state;

    /// <summary>
    /// While it is true, OnFrame leaves the slider alone, which would otherwise jump back under the
    /// player's finger.
    /// </summary>
    public void setMovingSongLenghtSliderState(bool state) => movingSongLenghtSlider = state && playingSong;

    /// <summary>Goes to where the slider stands.</summary>
    [ActsOnce]
    public void setSongPart()
    {
        if (playingSong && source.IsAlive() && songLenghtSlider.IsAlive())
        {
            // The slider holds a fraction: at 0.25, a song of 200 seconds goes to 50.
            source.PlayTime = currentSongLength * songLenghtSlider.Value;
        }

        movingSongLenghtSlider = false;
    }

    public void setRadioActiveState(bool state)
    {
        radioActive = state;
        if (state && playSongsOnActive)
        {
            PlayCurrent();
            setPlayPauseButtonState(!playingSong);
        }
        else if (!state)
        {
            if (playingSong)
            {
                stopCurrentSong();
                setPlayPauseButtonState(true);
            }

            list.songListContent.OrNull()?.SetActive(false);
        }
    }

    /// <summary>
    /// Starts and stops no song, unlike setRadioActiveState.
    /// </summary>
    public void setOnlyRadioActiveState(bool state) => radioActive = state;

    internal void choose(int index)
    {
        currentIndex = index;
        PlayCurrent();
        setPlayPauseButtonState(!playingSong);
    }

    /// <summary>Another radio plays; in a vehicle, this one goes on when that is over.</summary>
    internal void makeRoom()
    {
        stopCurrentSong();
        setPlayPauseButtonState(true);
        // followDriver thus sees a driver who has just got in, and tries again in each frame until
        // isFreeFor lets it.
        isDriving = false;
    }

    /// <summary>Whoever sits in a vehicle has had his music there.</summary>
    internal void fallSilent()
    {
        // Marks the ride as dealt with, so that followDriver starts nothing until the player has
        // got out and in again.
        isDriving = character?.driving == true;
        if (playingSong)
        {
            stopCurrentSong();
            setPlayPauseButtonState(true);
        }
    }

    /// <summary>Without its ending.</summary>
    internal static string nameOf(AudioClip song) => song.Name.Split('.')[0];

    void ISavedProgress.write(savedValues kept)
    {
        if (heard.name.Length > 0)
        {
            kept.put("song", heard.name);
            kept.put("seconds", heard.seconds);
            kept.put("paused", songPaused);
            kept.put("off", !radioActive || !playingSong);
        }
    }

    void ISavedProgress.read(savedValues kept) => loaded = kept;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        mainSongsManager = Scene.Find<songsManager>();
        source = source.OrNull() ?? Object.GetOrAdd<AudioSource>();
        if (window.options is { } known)
        {
            radioVolume = known.radioVolume ?? radioVolume;
            // Only ever adds silence: a radio that starts later can't lift what another has set.
            mainSongsManager.OrNull()?.isSilenced |= known.isRadioSilenced;
        }

        source.Volume = radioVolume;
        volumeScrollbar.OrNull()?.Value = radioVolume;
        currentSongNameText.OrNull()?.Value = "...";
        list.hideTemplate();
        setPlayPauseButtonState(true);
    }

    protected override void OnFrame()
    {
        if (mainSongsManager.OrNull() is { } found && list.isOutdated(found))
        {
            list.take(found);
        }

        if (loaded != null && list.songsLoaded)
        {
            playOn(loaded);
            loaded = null;
        }

        followDriver();
        if (radioActive && playingSong)
        {
            heard.note(source.OrNull()?.Clip?.Name ?? "", source.OrNull()?.PlayTime ?? 0f);
            if (!movingSongLenghtSlider)
            {
                showTime();
            }

            // A source that doesn't play counts as finished, so a pause of the song or of the
            // whole world's sound has to be ruled out first.
            if (!songPaused && !Scene.Audio.IsPaused && (!source.OrNull()?.IsPlaying ?? true || source!.PlayTime > currentSongLength * End))
            {
                goOn();
            }
        }
    }

    /// <summary>
    /// The heardSong keeps its name and time, from which the next radio goes on.
    /// </summary>
    protected override void OnDisable() => stopCurrentSong();

    /// <summary>Once its song is found, a loaded game plays on where it was.</summary>
    private void playOn(savedValues kept)
    {
        if (kept.isTrue("off"))
        {
            // Nothing plays, but a radio in a vehicle can still pick up this song and time.
            heard.note(kept.text("song"), kept.number("seconds"));
        }
        else if (indexOf(kept.text("song")) is >= 0 and int index)
        {
            (currentIndex, radioActive) = (index, true);
            // Called directly, past PlayCurrent, so no message about the song appears. It starts
            // at 0, hence the time is set after it.
            play(clips[index]);
            source!.PlayTime = kept.number("seconds");
            setPlayPauseButtonState(false);
            if (kept.isTrue("paused"))
            {
                // Has to follow play, which clears both songPaused and the silence.
                pauseCurrentSong();
            }
        }
    }

    /// <summary>
    /// Compares full names with their ending, as heardSong and saved games hold them, not the
    /// shortened ones on the screen. Gives -1 if there is none.
    /// </summary>
    private int indexOf(string name) => clips.FindIndex(song => song.Name == name);

    private void goOn()
    {
        if (currentIndex + 1 >= clips.Count && !repeatList)
        {
            stopCurrentSong();
            // OnFrame has just noted the last song; without this, a vehicle would take up its very
            // end.
            heard.note("", 0f);
            currentIndex = 0;
            setPlayPauseButtonState(true);
        }
        else
        {
            setNextSong();
        }
    }

    private void change(int step)
    {
        if (clips.Count == 0)
        {
            return;
        }

        if (playSongsRandomly)
        {
            setRandomSongIndex();
        }
        else
        {
            // Adding the count keeps the sum from going below zero: with 5 songs, a step back from
            // 0 gives 4, and a step on from 4 gives 0.
            currentIndex = (currentIndex + step + clips.Count) % clips.Count;
        }

        choose(currentIndex);
    }

    private void followDriver()
    {
        bool drives = playsInVehicles && list.songsLoaded && character?.driving == true;
        // isDriving is the state last acted upon. While another radio has the speakers it stays
        // false, so the question comes up again in the next frame.
        if (drives != isDriving && (!drives || mainSongsManager!.isFreeFor(this)))
        {
            isDriving = drives;
            if (!drives || (!isHeard && !mainSongsManager!.isSilenced))
            {
                float seconds = heard.seconds;
                // Getting out, or a song that this list lacks, gives -1: currentIndex stays and no
                // time is set.
                int index = drives ? indexOf(heard.name) : -1;
                currentIndex = index < 0 ? currentIndex : index;
                setRadioActiveState(drives);
                if (index >= 0 && playingSong)
                {
                    source!.PlayTime = seconds;
                }
            }
        }
    }

    /// <summary>
    /// A length of 0, as before the first song, shows 0 instead of dividing by it.
    /// </summary>
    private void showTime() =>
        songLenghtSlider.OrNull()?.Value = currentSongLength > 0f ? (source.OrNull()?.PlayTime ?? 0f) / currentSongLength : 0f;
}
