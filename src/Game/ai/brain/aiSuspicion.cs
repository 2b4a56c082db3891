/*
 * Gives the inherited suspicion its rules for this character: whom to suspect, what to do while
 * watching him, and what follows when it is sure or calms down. Suspects come through the sphere's
 * view trigger; a confirmed one passes to known and target.
 */
namespace Tarnwick.Game;

/// <summary>A character that wonders stands still on its round, with a sign over its head.</summary>
public sealed class aiSuspicion : suspicion<findObjectivesSystem>
{
    private bool threatInfoStored;

    private protected override bool isPaused => Owner.paused;

    private protected override bool isEngaged => Owner.alarm.onSpotted;

    private protected override TriggerEvents? view => Owner.sphere.ahead;

    /// <summary>
    /// The ray comes last, after layer, faction and patience, and is left out when the eyes don't
    /// check by ray.
    /// </summary>
    private protected override bool isSuspicious(SceneObject suspect) =>
        Owner.canCheckSuspect(suspect) && isEnemy(suspect) && !Owner.patience.leavesAlone(suspect)
        && (!Owner.eyes.checkRaycastToViewTarget || Owner.eyes.checkIfTargetIsPhysicallyVisible(suspect, checkingSuspect: true));

    private protected override bool isEnemy(SceneObject? gone) => Owner.known.checkCharacterFaction(gone, damageReceived: false);

    private protected override bool? watch(SceneObject suspect)
    {
        // Sign and halt come once per suspicion; calmDown clears the flag for the next.
        if (!threatInfoStored)
        {
            threatInfoStored = true;
            wonder(suspect);
        }

        Owner.eyes.watch(suspect);
        return Owner.eyes.restOn(suspect);
    }

    private protected override void confirm(SceneObject suspect)
    {
        Owner.known.addEnemy(suspect);
        // Being sure of him, target notices him in view even while he crouches.
        Owner.target.expect(suspect);
    }

    private protected override void calmDown()
    {
        threatInfoStored = false;
        Owner.navigation.setPatrolPauseState(false);
        Owner.playerControllerManager!.disableCharacterStateIcon();
    }

    private void wonder(SceneObject suspect)
    {
        // An unseen player causes neither sign nor halt.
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
