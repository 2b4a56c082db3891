/*
 * Plays the clip of a struck surface on one of at most 16 sources, which are made as needed and
 * then used in turn. Each call sets place, volume and clip anew, since the source may come from
 * another hit.
 */
namespace Tarnwick.Game;

/// <summary>A few sound sources that impacts take in turn.</summary>
public sealed class impactSounds : ComponentPart<decalManager>
{
    private const int Most = 16;

    private readonly List<AudioSource> sources = [];
    private int next;

    /// <summary>Carries the sound source that is copied; without one, sources are plain.</summary>
    public SceneObject? projectileImpactSoundPrefab;

    internal void play(decalManager.impactInfo surface, Vector3 place, float loudness = 1f, float pitch = 1f)
    {
        // Chosen before a source is taken, so a surface without a clip uses up no turn.
        if (choose(surface) is not { } clip)
        {
            return;
        }

        AudioSource source = take();
        source.Transform.Position = place;
        Tarnwick_Utils.checkAudioSourcePitch(source);
        source.Pitch *= pitch * Scene.Random.Range(0.94f, 1.06f);
        source.Volume = loudness * (projectileImpactSoundPrefab.OrNull()?.Get<AudioSource>()?.Volume ?? 1f);
        source.Clip = clip;
        source.Play();
    }

    private AudioClip? choose(decalManager.impactInfo surface)
    {
        int others = surface.moreImpactSounds.Count;
        // Numbers below others mean the further clips, and others itself means impactSound: with
        // two further clips, 2 is impactSound.
        surface.lastSound = variedChoice.Next(Scene.Random, others + 1, surface.lastSound);
        return surface.lastSound == others ? surface.impactSound : surface.moreImpactSounds[surface.lastSound];
    }

    private AudioSource take()
    {
        // Dead sources go first, so that they neither count towards the limit nor get handed out.
        sources.RemoveAll(static source => !source.IsAlive());
        if (sources.Count < Most)
        {
            SceneObject made = projectileImpactSoundPrefab.IsAlive()
                ? Scene.Copy(projectileImpactSoundPrefab, decalManager.decalParent())
                : Scene.Create("Impact Sound", decalManager.decalParent());
            sources.Add(made.GetOrAdd<AudioSource>());
            return sources[^1];
        }

        // After 15 comes 0 again; a source that still plays loses its old sound.
        next = (next + 1) % sources.Count;
        return sources[next];
    }
}
