namespace Tarnwick.Game;

/// <summary>A place where time runs slower for everybody while a player is in it. Sounds grow deeper with it.</summary>
public sealed class slowMotionZone : Component
{
    public float timeScale = 0.5f;
    public string tagToAffect = "Player";

    private readonly List<Collider> inside = [];
    private readonly List<AudioSource> sounds = [];
    private bool isSlow;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == tagToAffect && !inside.Contains(other))
        {
            inside.Add(other);
        }
    }

    protected override void OnTriggerExit(Collider other) => inside.Remove(other);

    protected override void OnFrame()
    {
        // Who is switched off inside never leaves.
        inside.RemoveAll(static body => !body.IsAlive() || !body.IsRunning);
        if (inside.Count == 0)
        {
            end();
        }
        else if (Time.Scale == 1f)
        {
            // Also after a pause, which ends at full speed.
            isSlow = true;
            setTimeScale(timeScale);
        }
    }

    protected override void OnDisable()
    {
        inside.Clear();
        end();
    }

    private void end()
    {
        if (isSlow)
        {
            isSlow = false;
            setTimeScale(1f);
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
