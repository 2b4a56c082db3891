/*
 * Plays a clip when a collider with a listed tag enters, or when playSound is called directly;
 * both ways are turned away while the source is still playing.
 */
namespace Tarnwick.Game;

/// <summary>Sounds when somebody enters its trigger, and not again before the sound has ended.</summary>
public sealed class playSoundOnTriggerEnter : Component, IVisited
{
    private readonly Visits visits = new();

    public AudioClip? soundToPlay;
    /// <summary>
    /// While this is empty, nobody who enters sets off the sound.
    /// </summary>
    [NameOf<TagName>] public List<string> tagListToCheck = [];
    public AudioSource? mainAudioSource;

    /// <summary>Only <see cref="playSound"/> plays it.</summary>
    public bool useEventTriggerSystem;

    public bool playingSound => mainAudioSource.IsAlive() && mainAudioSource.IsPlaying;

    Visits IVisited.Visits => visits;

    [ActsOnce]
    public void playSound()
    {
        if (!playingSound)
        {
            mainAudioSource.OrNull()?.PlayOnce(soundToPlay);
        }
    }

    protected override void OnCreate() => mainAudioSource = mainAudioSource.OrNull() ?? Get<AudioSource>();

    protected override void OnTriggerEnter(Collider other)
    {
        if (!useEventTriggerSystem && tagListToCheck.Contains(other.Tag))
        {
            using Visits.Arrival arrival = visits.Tell(this, other);
            // The arrival is told to visits first, even when the sound is then held back.
            if (!Scene.IsBack)
            {
                playSound();
            }
        }
    }

    /// <summary>
    /// Tags aren't checked here, so colliders that were never told to visits come through too.
    /// </summary>
    protected override void OnTriggerExit(Collider other) => visits.Remove(other);
}
