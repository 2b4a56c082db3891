using static Tarnwick.Game.playerTutorialSystem;

namespace Tarnwick.Game;

/// <summary>What the player has read, over saved games too.</summary>
public sealed class tutorialMemory : ComponentPart<playerTutorialSystem>
{
    /// <summary>No tutorial is called so.</summary>
    private const string LastRead = "/last read";

    /// <summary>Opens the last one again; there as soon as there is one.</summary>
    public SceneObject? againButton;

    private readonly HashSet<string> played = [];
    private string lastRead = "";

    /// <summary>Whether it was read, maybe before the game was saved.</summary>
    internal bool recall(tutorialInfo tutorial) => tutorial.tutorialPlayed |= played.Contains(tutorial.Name);

    internal void note(tutorialInfo tutorial)
    {
        tutorial.tutorialPlayed = true;
        if (tutorial.playTutorialOnlyOnce)
        {
            played.Add(tutorial.Name);
        }
    }

    internal void forget(tutorialInfo tutorial)
    {
        tutorial.tutorialPlayed = false;
        played.Remove(tutorial.Name);
    }

    internal void offer(tutorialInfo tutorial)
    {
        lastRead = tutorial.Name;
        againButton.OrNull()?.SetActive();
    }

    /// <summary>Whoever goes on with his game after days needs it most.</summary>
    internal tutorialInfo? findLast()
    {
        if (lastRead.Length == 0)
        {
            return null;
        }

        List<tutorialActivatorSystem> writers = [];
        Scene.FindAll(writers, includeInactive: true);

        writers.Find(writer => writer.fullName == lastRead)?.writeFor(Owner);
        return Owner.tutorialInfoList.Find(tutorial => tutorial.Name == lastRead);
    }

    internal void write(savedValues kept)
    {
        foreach (string name in played)
        {
            kept.put(name, true);
        }

        // One that was still to open isn't asked for again: his pause menu has it.
        string last = Owner.queue.last?.Name ?? lastRead;
        if (last.Length > 0)
        {
            kept.put(LastRead, last);
        }
    }

    internal void read(savedValues kept)
    {
        played.UnionWith(kept.all.Keys);
        played.Remove(LastRead);
        lastRead = kept.text(LastRead);
    }
}
