namespace Tarnwick.Game;

/// <summary>Wonders about somebody in the view cone, until it is sure or has lost sight for long enough.</summary>
public sealed class aiSuspicion : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds of sight that make it sure, and seconds without that make it forget.</summary>
    public float timeToCheckSuspect;

    /// <summary>How quickly the seconds count.</summary>
    public float speedMultiplier = 1f;
    public string wonderingCharacterStateName = "Wondering";

    private float timeToCheck;
    private float timeWithoutThreatFound;
    private bool threatInfoStored;

    public SceneObject? posibleThreat { get; private set; }

    public bool checkingThreat => posibleThreat.IsAlive();

    /// <summary>The cone found somebody.</summary>
    public void checkSuspect(SceneObject? suspect)
    {
        if (suspect.IsAlive() && Owner.canCheckSuspect(suspect) && !Owner.onSpotted && !checkingThreat
            && Owner.checkCharacterFaction(suspect, damageReceived: false)
            && (!Owner.checkRaycastToViewTarget || Owner.checkIfTargetIsPhysicallyVisible(suspect, checkingSuspect: true)))
        {
            posibleThreat = suspect;
        }
    }

    /// <summary>Somebody left the cone.</summary>
    public void cancelCheckSuspect(SceneObject? gone)
    {
        if (checkingThreat && !Owner.onSpotted && Owner.checkCharacterFaction(gone, damageReceived: false))
        {
            resetCheckThreatValues();
        }
    }

    public void resetCheckThreatValues()
    {
        posibleThreat = null;
        timeToCheck = timeWithoutThreatFound = 0f;
        threatInfoStored = false;
        Owner.navigation.setPatrolPauseState(false);
        Owner.playerControllerManager!.disableCharacterStateIcon();
    }

    internal void examine()
    {
        if (!posibleThreat.IsAlive() || aiTarget.isDead(posibleThreat))
        {
            if (posibleThreat != null)
            {
                resetCheckThreatValues();
            }

            Owner.sphere.lookAhead();
            return;
        }

        SceneObject suspect = posibleThreat;
        if (!threatInfoStored)
        {
            threatInfoStored = true;
            wonder(suspect);
        }

        Owner.eyes.watch(suspect);
        (Owner.eyes.see(suspect) ? ref timeToCheck : ref timeWithoutThreatFound) += Time.Delta * speedMultiplier;
        if (timeToCheck > timeToCheckSuspect)
        {
            resetCheckThreatValues();
            Owner.addEnemy(suspect);
            Owner.target.expect(suspect);
        }
        else if (timeWithoutThreatFound > timeToCheckSuspect)
        {
            resetCheckThreatValues();
        }
    }

    private void wonder(SceneObject suspect)
    {
        if (suspect.Get<playerController>() is { } character && !character.isCharacterVisibleToAI())
        {
            return;
        }

        Owner.playerControllerManager!.setCharacterStateIcon(wonderingCharacterStateName);
        if (Owner.AIPatrolManager.IsAlive() && !Owner.AIPatrolManager.paused)
        {
            Owner.navigation.setPatrolPauseState(true);
        }
    }
}
