/*
 * Plays single clips from a shared pool that grows to 16 sources, so a sound outlives the object
 * that caused it. Play places and starts the source that Take picks in turn; the seventeenth sound
 * reuses the first source, even if that is still playing.
 */
namespace Tarnwick.Game;

/// <summary>Sounds at a place, whatever becomes of what made them. A few sources take turns.</summary>
internal sealed class passingSounds
{
    private const int Most = 16;

    private readonly List<AudioSource> sources = [];
    private int next;

    public static void Play(Scene scene, AudioClip? clip, Vector3 place)
    {
        if (clip != null)
        {
            AudioSource source = scene.SingleOfLevel<passingSounds>().Take(scene);
            source.Transform.Position = place;
            Tarnwick_Utils.checkAudioSourcePitch(source);
            source.Clip = clip;
            source.Play();
        }
    }

    private AudioSource Take(Scene scene)
    {
        next = (next + 1) % Most;
        if (next < sources.Count && sources[next].IsAlive())
        {
            return sources[next];
        }

        AudioSource made = scene.Create("Impact Sound", decalManager.decalParent()).Add<AudioSource>();
        if (next < sources.Count)
        {
            sources[next] = made;
        }
        else
        {
            // With an empty list next has already moved to 1, so it goes back to the slot being
            // filled.
            next = sources.Count;
            sources.Add(made);
        }

        return made;
    }
}
