namespace Tarnwick.Game;

/// <summary>
/// The music of a level: quiet while nobody minds the players, restless while somebody is after one, and an end of its own.
/// </summary>
[ActsOnce]
public sealed class levelMusic : Component
{
    /// <summary>What is left of <see cref="walk"/> under <see cref="danger"/>.</summary>
    private const float CalmInDanger = 0.5f;

    public AudioSource? walk;

    /// <summary>Lies over <see cref="walk"/>: of the same length, it fits at any moment.</summary>
    public AudioSource? danger;
    public AudioSource? done;

    /// <summary>In place of <see cref="done"/> when the players have lost.</summary>
    public AudioSource? lost;
    public float walkVolume = 0.3f;
    public float dangerVolume = 0.7f;
    public float secondsToRise = 1.2f;
    public float secondsToFall = 6f;

    private bool isOver;
    private fightWatch? watch;
    private songsManager? radios;

    /// <summary>Somebody is after a player.</summary>
    public bool isDangerous { get; private set; }

    public void end() => end(done);

    internal void endLost() => end(lost);

    private void end(AudioSource? last)
    {
        if (!isOver)
        {
            isOver = true;
            radios.OrNull()?.fallSilent();
            last.OrNull()?.Play();
        }
    }

    protected override void OnStart()
    {
        watch = fightWatch.Of(Scene);
        radios = Scene.Find<songsManager>();
        start(walk, walkVolume);
        start(danger, 0f);
    }

    protected override void OnFrame()
    {
        isDangerous = !isOver && watch.IsAlive() && watch.isAnybodyInDanger();
        float calm = isDangerous ? walkVolume * CalmInDanger : walkVolume;
        fade(walk, isOver || radios.OrNull()?.isRadioHeard == true ? 0f : calm, walkVolume);
        fade(danger, isDangerous ? dangerVolume : 0f, dangerVolume);
    }

    private static void start(AudioSource? source, float volume)
    {
        if (source.IsAlive())
        {
            source.Volume = volume;
            source.Loops = true;
            source.Play();
        }
    }

    private void fade(AudioSource? source, float wanted, float whole)
    {
        if (source.IsAlive())
        {
            float seconds = isOver ? 2f : wanted > source.Volume ? secondsToRise : secondsToFall;
            source.Volume = Maths.MoveTowards(source.Volume, wanted, whole * Time.Delta / MathF.Max(seconds, 0.001f));
        }
    }
}
