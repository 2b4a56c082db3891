namespace Tarnwick.Game;

/// <summary>Watches somebody in view until the turret is sure.</summary>
public sealed class turretSuspicion : ComponentPart<manageAITarget>
{
    /// <summary>Seconds of sight that make it sure, and seconds without that make it forget.</summary>
    public float timeToCheckSuspect;
    public float speedMultiplier = 1f;
    public string wonderingCharacterStateName = "Wondering";

    private float timeToCheck;
    private float timeWithoutThreatFound;

    /// <summary>It has wondered once; it shows so only the first time.</summary>
    private bool threatInfoStored;

    public SceneObject? posibleThreat { get; private set; }

    public bool checkingThreat => posibleThreat.IsAlive();

    public void checkSuspect(SceneObject? suspect)
    {
        if (suspect.IsAlive() && !Owner.onSpotted && !checkingThreat && Owner.canCheckSuspect(suspect)
            && Owner.checkCharacterFaction(suspect, attack: false)
            && (!Owner.checkRaycastToViewTarget || Owner.checkIfTargetIsPhysicallyVisible(suspect)))
        {
            posibleThreat = suspect;
            Owner.hack.interrupt();
        }
    }

    public void cancelCheckSuspect(SceneObject? gone)
    {
        if (checkingThreat && !Owner.onSpotted && Owner.checkCharacterFaction(gone, attack: false))
        {
            resetCheckThreatValues();
            Object.Send("cancelCheckSuspectTurret");
        }
    }

    public void resetCheckThreatValues()
    {
        posibleThreat = null;
        timeToCheck = timeWithoutThreatFound = 0f;
        Owner.characterStateIconManager.OrNull()?.disableCharacterStateIcon();
    }

    internal void examine()
    {
        if (!posibleThreat.IsAlive() || applyDamage.checkIfDead(posibleThreat))
        {
            if (posibleThreat != null)
            {
                resetCheckThreatValues();
            }

            return;
        }

        SceneObject suspect = posibleThreat;
        if (!threatInfoStored)
        {
            threatInfoStored = true;
            if (suspect.Get<playerController>()?.isCharacterVisibleToAI() ?? true)
            {
                Owner.characterStateIconManager.OrNull()?.setCharacterStateIcon(wonderingCharacterStateName);
            }
        }

        Owner.lootAtTarget(applyDamage.getPlaceToShoot(suspect) ?? suspect.Transform);
        if (Owner.sight.restsOn(suspect) is { } isSeen)
        {
            (isSeen ? ref timeToCheck : ref timeWithoutThreatFound) += Time.Delta * speedMultiplier;
        }

        if (timeToCheck > timeToCheckSuspect)
        {
            resetCheckThreatValues();
            Owner.addEnemy(suspect);
        }
        else if (timeWithoutThreatFound > timeToCheckSuspect)
        {
            resetCheckThreatValues();
        }
    }
}
