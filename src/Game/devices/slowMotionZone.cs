namespace Tarnwick.Game;

/// <summary>A place where time runs slower for everybody while a player is in it. Sounds grow deeper with it.</summary>
public sealed class slowMotionZone : Zone<Collider>
{
    public float timeScale = 0.5f;
    public string tagToAffect = "Player";

    private readonly List<AudioSource> sounds = [];
    private bool isSlow;

    protected override Collider? Identify(Collider other) => other.Object.Tag == tagToAffect ? other : null;

    protected override void OnEmptied()
    {
        if (isSlow)
        {
            isSlow = false;
            setTimeScale(1f);
        }
    }

    protected override void OnFrame()
    {
        // Also after a pause, which ends at full speed.
        if (Inside.Length > 0 && Time.Scale == 1f)
        {
            isSlow = true;
            setTimeScale(timeScale);
        }
    }

    private void setTimeScale(float scale)
    {
        bool isPaused = Time.Scale == 0f;
        Time.Scale = scale;

        // Shorter steps, so that movement stays as smooth as at full speed.
        Time.StepLength = 0.02f * scale;
        sounds.Clear();
        Scene.FindAll(sounds);
        foreach (AudioSource sound in sounds)
        {
            if (!sound.PlaysInPause)
            {
                Tarnwick_Utils.checkAudioSourcePitch(sound);
            }
        }

        if (isPaused)
        {
            Time.Scale = 0f;
        }
    }
}
