/*
 * Sounds and dips piano keys that are called by name, and plays songs written as such names. A
 * press goes through `checkPressedKey`, which plays the clip and starts one dip routine per key.
 * `playSong` cuts a text into notes, books the end event with `due` and starts a routine that
 * presses note after note through that same method, so a song too is heard only while `usingPiano`
 * is set. `timeOf` times both notes and end, which keeps them in step.
 */
namespace Tarnwick.Game;

/// <summary>A piano whose keys sound and dip when they are pressed by name. It can play a song by itself.</summary>
public sealed class pianoSystem : Component, ISavedProgress
{
    private const float SecondsBeforeSong = 1f;

    private AudioSource? mainAudioSource;
    private Routine? playSongCoroutine;

    public List<keyInfo> keyInfoList = [];

    /// <summary>How far a key dips, in degrees.</summary>
    public int keyRotationAmount = 30;
    public float keyRotationSpeed = 30f;

    /// <summary>Keys sound only now.</summary>
    public bool usingPiano;

    /// <summary>Names of keys, apart from each other by blanks or new lines.</summary>
    public string songToPlay = "";

    /// <summary>Seconds from note to note.</summary>
    public float playRate = 0.3f;

    /// <summary>After so many notes there is a pause; 0 makes none.</summary>
    public int songLineLength;
    /// <summary>
    /// Seconds added for each full line before a note; the division in `timeOf` drops the
    /// remainder. With `playRate` 0.3, lines of 4 and a delay of 2, note 3 comes at 1 + 0.9 = 1.9 s
    /// and note 4 at 1 + 1.2 + 2 = 4.2 s.
    /// </summary>
    public float songLineDelay;
    public bool useEventWhenAutoPlaySongEnds;
    public SceneEvent eventWhenAutoPlaySongEnds = new();

    [ActsOnce]
    public void checkPressedKey(string keyName)
    {
        if (!usingPiano)
        {
            return;
        }

        // The search goes on after a match, so entries that share a name sound and dip together.
        foreach (keyInfo key in keyInfoList)
        {
            if (key.keyName == keyName)
            {
                playSound(key.keySound);
                rotatePressedKey(key);
            }
        }
    }

    [ActsOnce]
    public void playSound(AudioClip? clipSound)
    {
        Tarnwick_Utils.checkAudioSourcePitch(mainAudioSource);
        mainAudioSource.OrNull()?.PlayOnce(clipSound);
    }

    [ActsOnce]
    public void rotatePressedKey(keyInfo currentKeyInfo)
    {
        // The earlier dip must end first, or two routines would turn the same key against each
        // other. The new one starts from whatever angle the key has just then.
        StopRoutine(currentKeyInfo.keyPressCoroutine);
        if (currentKeyInfo.keyTransform.IsAlive())
        {
            currentKeyInfo.keyPressCoroutine = StartRoutine(dip(currentKeyInfo.keyTransform));
        }
    }

    public void playSong(string songNotes)
    {
        StopRoutine(playSongCoroutine);
        // Otherwise the end of a song that was cut short would be told in the middle of the new
        // one.
        due.forget(this, nameof(tellEnd));
        // Two separators in a row give an empty entry, and that takes up a beat like any note.
        string[] notes = songNotes.Split(' ', '\n');
        // The end is booked in a replay too, though the notes are played only outside one.
        due.after(this, timeOf(notes.Length), nameof(tellEnd));
        if (!Scene.IsReplay)
        {
            playSongCoroutine = StartRoutine(play(notes));
        }
    }

    public void autoPlaySong() => playSong(songToPlay);

    [ActsOnce]
    public void startOrStopUsingPiano() => usingPiano = !usingPiano;

    public void setUsingPianoState(bool state) => usingPiano = state;

    void ISavedProgress.write(savedValues kept)
    {
        if (!electronicDevice.isUsed(this))
        {
            kept.put("is on", usingPiano);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => savedDeeds.endAfterLoading(this, () => usingPiano = kept.isTrue("is on"));

    /// <summary>In a song, what no key is called is a rest.</summary>
    protected override string? FindOversight(string operation, object? argument) =>
        operation == nameof(checkPressedKey) && argument is string name && !keyInfoList.Exists(key => key.keyName == name)
            ? $"no key is called `{name}`" : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => mainAudioSource = Get<AudioSource>();

    private IEnumerator<Wait> dip(Transform key)
    {
        const float Near = 0.2f;
        // Down, then back to no rotation at all: a key has to rest at a local rotation of
        // identity, or it ends up turned otherwise than it began.
        foreach (Quaternion target in new[] { Rotation.Euler(-keyRotationAmount, 0f, 0f), Quaternion.Identity })
        {
            // Each frame covers a fraction of what is left, so the key slows as it nears the
            // target; within 0.2 degrees the loop ends and the exact target is set.
            while (key.IsAlive() && Rotation.Angle(key.LocalRotation, target) > Near)
            {
                key.LocalRotation = Rotation.Slerp(key.LocalRotation, target, Time.Delta * keyRotationSpeed);
                yield return Wait.NextFrame;
            }

            key.OrNull()?.LocalRotation = target;
        }
    }

    private IEnumerator<Wait> play(string[] notes)
    {
        double begin = Time.Now;
        for (int i = 0; i < notes.Length; i++)
        {
            // Waiting is reckoned from the start of the song and not from the last note, so late
            // frames don't add up.
            yield return Wait.Seconds(timeOf(i) - Time.Since(begin));
            checkPressedKey(notes[i]);
        }
    }

    /// <summary>Seconds until this note, counted from 0, or after the last one until the end.</summary>
    private float timeOf(int note) =>
        SecondsBeforeSong + (note * playRate) + (songLineLength > 0 ? note / songLineLength * songLineDelay : 0f);

    private void tellEnd()
    {
        if (useEventWhenAutoPlaySongEnds)
        {
            eventWhenAutoPlaySongEnds.Raise();
        }
    }

    /// <summary>One key.</summary>
    public sealed class keyInfo
    {
        /// <summary>
        /// Compared exactly, capitals included.
        /// </summary>
        [EntryName] public string keyName = "";
        public AudioClip? keySound;
        public Transform? keyTransform;

        internal Routine? keyPressCoroutine;
    }
}
