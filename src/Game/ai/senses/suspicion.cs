namespace Tarnwick.Game;

/// <summary>Wonders about somebody in view, until it is sure or has lost sight for long enough.</summary>
[ActsOnce]
public abstract class suspicion<TOwner> : ComponentPart<TOwner>
    where TOwner : Component
{
    /// <summary>Seconds of sight that make it sure, and seconds without that make it forget.</summary>
    public float timeToCheckSuspect;

    /// <summary>How quickly the seconds count.</summary>
    public float speedMultiplier = 1f;
    public string wonderingCharacterStateName = "Wondering";

    /// <summary>So many of those in view are looked over in a frame, one after the other: a crowd costs no more than a few.</summary>
    private const int GlancesInFrame = 3;

    private float timeToCheck;
    private float timeWithoutThreatFound;
    private int glances;

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public SceneObject? posibleThreat { get; private set; }

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public bool checkingThreat => posibleThreat.IsAlive();

    /// <summary>It lies there, or is not itself: it minds nobody, and looks anew who is in view once that is over.</summary>
    private protected abstract bool isPaused { get; }

    private protected abstract bool isEngaged { get; }

    /// <summary>The trigger in which others raise suspicion, or null.</summary>
    private protected abstract TriggerEvents? view { get; }

    /// <summary>Somebody came into view.</summary>
    public void checkSuspect(SceneObject? suspect)
    {
        if (suspect.IsAlive() && !isPaused && !isEngaged && !checkingThreat && isSuspicious(suspect))
        {
            posibleThreat = suspect;
            begin();
        }
    }

    /// <summary>Somebody left the view.</summary>
    public void cancelCheckSuspect(SceneObject? gone)
    {
        if (checkingThreat && !isEngaged && isEnemy(gone))
        {
            resetCheckThreatValues();
            cancel();
        }
    }

    public void resetCheckThreatValues()
    {
        posibleThreat = null;
        timeToCheck = timeWithoutThreatFound = 0f;
        calmDown();
    }

    internal void write(savedValues kept)
    {
        if (kept.put("suspect", posibleThreat))
        {
            kept.put("looked", timeToCheck);
            kept.put("missed", timeWithoutThreatFound);
        }
    }

    /// <summary>In the moment in which the game was saved.</summary>
    internal void goOn(savedValues kept)
    {
        posibleThreat = kept.thing("suspect", Scene);
        (timeToCheck, timeWithoutThreatFound) = (kept.number("looked"), kept.number("missed"));
    }

    internal void examine()
    {
        if (!posibleThreat.IsAlive() || aiTarget.isDead(posibleThreat))
        {
            if (posibleThreat != null)
            {
                resetCheckThreatValues();
            }

            lookAhead();
            return;
        }

        SceneObject suspect = posibleThreat;
        if (aiTarget.isLeftInPeace(suspect))
        {
            return;
        }

        if (watch(suspect) is { } isSeen)
        {
            (isSeen ? ref timeToCheck : ref timeWithoutThreatFound) += Time.Delta * speedMultiplier;
        }

        if (timeToCheck > timeToCheckSuspect)
        {
            resetCheckThreatValues();
            confirm(suspect);
        }
        else if (timeWithoutThreatFound > timeToCheckSuspect)
        {
            resetCheckThreatValues();
        }
    }

    /// <summary>An enemy whom it really sees.</summary>
    private protected abstract bool isSuspicious(SceneObject suspect);

    private protected abstract bool isEnemy(SceneObject? gone);

    /// <summary>Turns the eyes there. True when they rest on the suspect, false when on something else, null when on nothing.</summary>
    private protected abstract bool? watch(SceneObject suspect);

    private protected abstract void confirm(SceneObject suspect);

    private protected abstract void calmDown();

    private protected virtual void begin() { }

    private protected virtual void cancel() { }

    /// <summary>Somebody in view may have come out from behind a wall.</summary>
    private void lookAhead()
    {
        if (!view.IsAlive())
        {
            return;
        }

        ReadOnlySpan<Collider> inside = view.Inside;
        for (int i = Math.Min(inside.Length, GlancesInFrame); i > 0; i--)
        {
            glances = (glances + 1) % inside.Length;
            Collider who = inside[glances];

            // Friends are the most of them, and known at a glance.
            if (who.IsAlive() && isEnemy(who.Object) && !aiTarget.isDead(who.Object))
            {
                checkSuspect(who.Object);
            }
        }
    }
}
