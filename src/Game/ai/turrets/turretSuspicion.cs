/*
 * Gives the base class its turret-specific answers: who is suspicious, what to do while watching
 * him, and what follows when suspicion is confirmed or dropped. Sight, known enemies and target
 * belong to the owner's other parts; all that is kept here is whether the icon has had its turn.
 */
namespace Tarnwick.Game;

/// <summary>A turret that wonders stops its round look. It shows so only the first time.</summary>
public sealed class turretSuspicion : suspicion<manageAITarget>
{
    private bool threatInfoStored;

    private protected override bool isPaused => Owner.paused;

    private protected override bool isEngaged => Owner.target.onSpotted;

    private protected override TriggerEvents? view => Owner.sight.ahead;

    private protected override bool isSuspicious(SceneObject suspect) =>
        Owner.canCheckSuspect(suspect) && isEnemy(suspect)
        && (!Owner.sight.checkRaycastToViewTarget || Owner.sight.checkIfTargetIsPhysicallyVisible(suspect));

    private protected override bool isEnemy(SceneObject? gone) => Owner.known.checkCharacterFaction(gone, damageReceived: false);

    private protected override bool? watch(SceneObject suspect)
    {
        // Marked before the visibility test, so a first suspect who isn't visible uses up the icon
        // too. Whoever has no playerController counts as visible.
        if (!threatInfoStored)
        {
            threatInfoStored = true;
            if (suspect.Get<playerController>()?.isCharacterVisibleToAI() ?? true)
            {
                Owner.characterStateIconManager?.setCharacterStateIcon(wonderingCharacterStateName);
            }
        }

        Owner.sight.lootAtTarget(applyDamage.getPlaceToShoot(suspect) ?? suspect.Transform);
        // True when the eye's ray meets the suspect first, false when it meets something else,
        // null when it meets nothing.
        return Owner.sight.restsOn(suspect);
    }

    private protected override void confirm(SceneObject suspect)
    {
        // He must be among the known enemies to be chosen as target; expect then makes the target
        // search count him as surely noticed.
        Owner.known.addEnemy(suspect);
        Owner.target.expect(suspect);
    }

    private protected override void calmDown() => Owner.characterStateIconManager?.disableCharacterStateIcon();

    private protected override void begin() => Owner.hack.interrupt();

    private protected override void cancel() => Object.Send("cancelCheckSuspectTurret");
}
