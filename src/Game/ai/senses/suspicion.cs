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

    private float timeToCheck;
    private float timeWithoutThreatFound;

    public SceneObject? posibleThreat { get; private set; }

    public bool checkingThreat => posibleThreat.IsAlive();

    private protected abstract bool isEngaged { get; }

    /// <summary>Somebody came into view.</summary>
    public void checkSuspect(SceneObject? suspect)
    {
        if (suspect.IsAlive() && !isEngaged && !checkingThreat && isSuspicious(suspect))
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

    internal void examine()
    {
        if (!posibleThreat.IsAlive() || aiTarget.isDead(posibleThreat))
        {
            if (posibleThreat != null)
            {
                resetCheckThreatValues();
            }

            lookForOthers();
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

    private protected virtual void lookForOthers() { }
}
