namespace Tarnwick.Game;

/// <summary>A place where time runs slower for everybody while a player is in it. Sounds grow deeper with it.</summary>
public sealed class slowMotionZone : Component
{
    public float timeScale = 0.5f;
    public string tagToAffect = "Player";

    private readonly List<AudioSource> sounds = [];
    private int inside;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == tagToAffect && inside++ == 0)
        {
            setTimeScale(timeScale);
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == tagToAffect && inside > 0 && --inside == 0)
        {
            setTimeScale(1f);
        }
    }

    protected override void OnDisable()
    {
        if (inside > 0)
        {
            inside = 0;
            setTimeScale(1f);
        }
    }

    private void setTimeScale(float scale)
    {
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
    }
}
