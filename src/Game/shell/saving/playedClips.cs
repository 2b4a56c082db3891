/*
 * Stores every playing clip and sound that has a named object as a numbered group of values, and
 * sets them going again after loading. The two sides meet only in the key texts: write counts
 * groups up from 0, and read walks the same numbers until one is missing. Each group read is
 * handed to savedDeeds.endAfterLoading, and goOn then looks up the player by its saved name.
 */
namespace Tarnwick.Game;

/// <summary>Gates on their way, sounds and music: whoever saved before they were over sees and hears the rest.</summary>
public sealed class playedClips : ComponentPart<gameManager>
{
    private const string Played = "played ";

    internal void write(savedValues kept)
    {
        int count = 0;
        foreach (ClipPlayer moves in findAll<ClipPlayer>())
        {
            foreach (MoveClip clip in moves.Clips)
            {
                // Several clips of one player may run at once; each gets a group of its own.
                if (!moves.PlaysInPause && moves.IsPlaying(clip.Name))
                {
                    put(moves, clip.Name, moves.GetTime(clip.Name), moves.GetSpeed(clip.Name));
                }
            }
        }

        foreach (AudioSource sound in findAll<AudioSource>())
        {
            // What hums or crackles in its place may begin anywhere.
            if (!sound.PlaysInPause && sound is { Clip: { } clip, PlayTime: > 0f } && (!sound.Loops || sound.SpaceBlend == 0f))
            {
                put(sound, clip.Name, sound.PlayTime, sound.Volume);
            }
        }

        // The power is a clip's speed or a sound's volume; "is heard" tells goOn which.
        void put(Component player, string clip, float time, float power)
        {
            if (Owner.names.nameOf(player.Object) is { } thing)
            {
                // Counts only once a name is found, so no number is left out: a gap after "played
                // 0 by" would end the reading there.
                string name = $"{Played}{count++} ";
                kept.put($"{name}by", thing);
                kept.put($"{name}is heard", player is AudioSource);
                kept.put($"{name}clip", clip);
                kept.put($"{name}time", time);
                kept.put($"{name}power", power);
            }
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; savedProgress.isSameMoment(Scene) && kept.has($"{Played}{i} by"); i++)
        {
            // The events that began it have had their ends told.
            savedValues one = kept.below($"{Played}{i} ");
            savedDeeds.endAfterLoading(Owner, () => goOn(Owner.names.find(one.text("by")), one));
        }
    }

    /// <summary>
    /// A missing player is passed over. A sound must still hold the same clip, and a loop that
    /// stands at 0 now stays silent.
    /// </summary>
    private static void goOn(SceneObject? player, savedValues one)
    {
        (string clip, float time, float power) = (one.text("clip"), one.number("time"), one.number("power"));
        if (!one.isTrue("is heard"))
        {
            player?.Get<ClipPlayer>()?.GoOn(clip, time, power);
        }
        else if (player?.Get<AudioSource>() is { } sound && sound.Clip?.Name == clip && (sound.PlayTime > 0f || !sound.Loops))
        {
            sound.GoOn(time);
            sound.Volume = power;
        }
    }

    /// <summary>But not on the players' screens.</summary>
    private List<T> findAll<T>()
        where T : Component
    {
        List<T> found = [];
        Scene.FindAll(found);
        found.RemoveAll(static one => one.Object.GetInParents<gameManager>() != null);
        return found;
    }
}
