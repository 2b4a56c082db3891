using static Tarnwick.Game.playerTutorialSystem;

namespace Tarnwick.Game;

/// <summary>The tutorials that wait for their delay, for the end of a fight or of what somebody says, or for each other.</summary>
public sealed class tutorialQueue : ComponentPart<playerTutorialSystem>
{
    private const float SecondsAfterHit = 5f;

    /// <summary>Metres from its place at which a page would only puzzle.</summary>
    private const float FarAway = 9f;

    /// <summary>Metres that a guard runs while somebody reads.</summary>
    private const float SafeDistance = 16f;

    /// <summary>For foes to pass by.</summary>
    private const float SecondsOfPatience = 3f;
    private const float SecondsToRead = 8f;

    /// <summary>To see the last blow, or where the ride has ended, and for whoever speaks to go on.</summary>
    private const float SecondsToBreathe = 1.5f;

    private readonly List<(tutorialInfo Tutorial, double From, double Asked)> pending = [];
    private fightWatch? fights;
    private double lastUnrest = double.NegativeInfinity;

    internal tutorialInfo? last => pending.Count > 0 ? pending[^1].Tutorial : null;

    internal void start() => fights = fightWatch.Of(Scene);

    /// <summary>Each frame.</summary>
    internal void watch()
    {
        if (Owner.playerControllerManager is { } character
            && (character.driving || character.isDown || fights.OrNull()?.isHunted(character.Object) == true
                || character.Get<usingDevicesSystem>()?.messages.isListening == true))
        {
            lastUnrest = Time.Now;
        }
    }

    internal void add(tutorialInfo tutorial)
    {
        if (!pending.Exists(waiting => waiting.Tutorial == tutorial))
        {
            pending.Add((tutorial, Time.Now + tutorial.openTutorialDelay, Time.Now));
        }
    }

    internal void remove(tutorialInfo tutorial) => pending.RemoveAll(waiting => waiting.Tutorial == tutorial);

    internal void clear() => pending.Clear();

    /// <summary>Somebody strikes the reader: he has other things to do, and reads it when that is over.</summary>
    internal void postpone(tutorialInfo tutorial)
    {
        pending.Insert(0, (tutorial, 0.0, Time.Now));
        for (int i = 0; i < pending.Count; i++)
        {
            double earliest = stopsFight(pending[i].Tutorial) ? 0.0 : Time.Now + SecondsAfterHit;
            pending[i] = pending[i] with { From = Math.Max(pending[i].From, earliest) };
        }
    }

    /// <summary>
    /// Nobody reads at the wheel. Whoever drives past a page has it in his pause menu, or sees it when he comes back on foot.
    /// </summary>
    internal void leavePassed()
    {
        for (int i = pending.Count - 1; i >= 0 && Owner.playerControllerManager is { driving: true, drivingRemotely: false } driver; i--)
        {
            tutorialInfo tutorial = pending[i].Tutorial;
            if (tutorial.place.IsAlive() && Vector3.Distance(tutorial.place.Position, driver.Transform.Position) > FarAway)
            {
                pending.RemoveAt(i);
                Owner.offer(tutorial);
            }
        }
    }

    /// <summary>Whoever found out by himself while it waited isn't stopped to be told. His pause menu has it.</summary>
    internal void leaveFoundOut()
    {
        for (int i = pending.Count - 1; i >= 0; i--)
        {
            (tutorialInfo tutorial, _, double asked) = pending[i];
            if (hasDoneAll(tutorial.actions, asked))
            {
                pending.RemoveAt(i);
                Owner.memory.note(tutorial);
                Owner.offer(tutorial);
            }
        }
    }

    /// <summary>
    /// A friend plays on, and a foe walks about near by: so he is told as he goes, and his pause menu has the page.
    /// </summary>
    internal void tellInPassing()
    {
        for (int i = 0; i < pending.Count; i++)
        {
            (tutorialInfo tutorial, double from, double asked) = pending[i];
            bool isLate = Time.Now >= Math.Max(from, asked + SecondsOfPatience);
            if (isLate && tutorial.texts.Count > 0 && isAtPeace(tutorial) && !isCalm(tutorial)
                && Owner.playerControllerManager?.Get<usingDevicesSystem>()?.messages is { } messages)
            {
                pending.RemoveAt(i--);
                tutorial.texts.ForEach(text => messages.hear(text, SecondsToRead));
                Owner.memory.note(tutorial);
                Owner.offer(tutorial);
            }
        }
    }

    private bool hasDoneAll(List<string> actions, double since)
    {
        foreach (string action in actions)
        {
            if (Owner.playerInput?.hasDone(action, since) != true)
            {
                return false;
            }
        }

        return actions.Count > 0;
    }

    /// <summary>The first that has nothing to wait for; one that has holds up no others.</summary>
    internal tutorialInfo? findReady()
    {
        foreach ((tutorialInfo tutorial, double from, _) in pending)
        {
            if (Time.Now >= Math.Max(from, stopsFight(tutorial) ? from : lastUnrest + SecondsToBreathe) && isCalm(tutorial))
            {
                return tutorial;
            }
        }

        return null;
    }

    /// <summary>Nobody else wants to go on meanwhile.</summary>
    internal bool stopsFight(tutorialInfo tutorial) => tutorial.opensInFight && Owner.playerInput?.isAlone != false;

    /// <summary>The world goes on while he reads, and somebody is after him.</summary>
    internal bool isSurprised => !isWaitedFor && Owner.playerControllerManager is { } character
        && fights.OrNull()?.isHunted(character.Object) == true;

    private bool isWaitedFor => Owner.pauseManager?.speed.canSlowDown != false;

    /// <summary>Nobody is after the player, and nothing else needs him. Where a friend plays on, nobody may come, either.</summary>
    private bool isCalm(tutorialInfo tutorial) => isAtPeace(tutorial) && (isWaitedFor || stopsFight(tutorial)
        || Owner.playerControllerManager is not { } character || fights.OrNull()?.isFoeNear(character.Object, SafeDistance) != true);

    private bool isAtPeace(tutorialInfo tutorial) => Owner.playerControllerManager is not { } character
        || (!character.isDown && character.isFree(claims.menus | claims.hands | claims.legs)
            && (stopsFight(tutorial) || fights.OrNull()?.isHunted(character.Object) != true));
}
