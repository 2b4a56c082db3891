namespace Tarnwick.Game;

/// <summary>
/// What occupies a character: a menu, a seat, a ledge, a conversation, a fall. Each activity claims what it needs and gives it back when it
/// ends, however it ends. Whoever wants to know whether the hands are free asks here, not those who might hold them.
/// </summary>
public sealed class characterActivity : characterPart
{
    private const claims Down = claims.control | claims.bothHands | claims.devices | claims.menus | claims.dead;

    internal readonly occupations occupations = new();

    private Routine? watch;

    public characterActivity()
    {
        occupations.changed += apply;
        occupations.began += newOne => Owner.hands.giveWay(newOne);
    }

    /// <summary>What is taken from the character and its player now, by all together.</summary>
    [NotLevelData]
    public claims claimed => occupations.claimed;

    /// <summary>Whether nobody claims any of this.</summary>
    public bool isFree(claims what) => occupations.isFree(what);

    /// <summary>Whether nobody claims any of this beside the one who asks.</summary>
    public bool isFreeFor(Component who, claims what) => occupations.isFree(what, who);

    /// <summary>Something else than his vehicle takes whoever drives, such as a film.</summary>
    internal bool isDistracted => occupations.isTakenBeside(claims.legs, claims.driving);

    public bool isOccupiedBy(Component who) => occupations.contains(who);

    /// <summary>
    /// Takes something from the character until <see cref="release"/>, or until who took it is destroyed or switched off. Calling it again
    /// changes what is taken.
    /// </summary>
    /// <param name="who">The component that will release the character.</param>
    /// <param name="what">What it needs for itself.</param>
    /// <param name="interrupt">Has to end the activity, release included; called when the character dies or falls, or when somebody else
    /// takes the body.</param>
    public void occupy(Component who, claims what, Action? interrupt = null) => occupations.put(new(who, who, what, interrupt));

    public void release(Component who) => occupations.remove(who);

    /// <summary>Ends all activities that claim any of this, the last to come first.</summary>
    [ActsOnce]
    public void interrupt(claims what) => occupations.interrupt(what);

    /// <summary>For components that do several things at once: each part of them claims for itself.</summary>
    /// <param name="needs">It ends as soon as somebody else takes any of this: a plan that one holds, a posture, a look.</param>
    internal void occupy<T>(ComponentPart<T> part, T who, claims what, Action? interrupt = null, claims needs = claims.none)
        where T : Component => occupations.put(new(part, who, what, interrupt, needs: needs));

    internal void release<T>(ComponentPart<T> part)
        where T : Component => occupations.remove(part);

    /// <summary>Whoever dies or is knocked down stops doing anything else.</summary>
    internal void fallOrRise(bool isDown)
    {
        occupations.request(nameof(fallOrRise), isDown ? Down : claims.none);
        if (isDown)
        {
            interrupt(~claims.none);
        }
    }

    /// <summary>Those who occupy the character may switch this component off: a routine goes on nevertheless.</summary>
    internal void keepWatch()
    {
        if (!occupations.isEmpty && watch is not { IsRunning: true })
        {
            watch = StartRoutine(followOccupations());
        }
    }

    private void apply(claims changed)
    {
        keepWatch();
        Owner.posture.riseOffFeet();
        if ((changed & claims.legs) != 0)
        {
            Owner.control.beginOrEndControl();
        }

        if ((changed & claims.headBob) != 0)
        {
            Owner.headMotion.pauseOrPlay(isFree(claims.headBob));
        }

        if ((changed & (claims.body | claims.touch | claims.appearance)) != 0)
        {
            Owner.presence.follow(changed);
        }

        if ((changed & (claims.atDevice | claims.playerMenu)) != 0)
        {
            Owner.control.setLastTimeMoved();
        }
    }

    private IEnumerator<Wait> followOccupations()
    {
        while (!occupations.isEmpty)
        {
            yield return Wait.NextFrame;
            occupations.removeLost();
            Owner.posture.riseOffFeet();
        }
    }
}
