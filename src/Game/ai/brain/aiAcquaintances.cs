namespace Tarnwick.Game;

/// <summary>Whom the character has met. A partner among its enemies is none any more.</summary>
public sealed class aiAcquaintances : acquaintances<findObjectivesSystem>
{
    private protected override characterFactionManager faction => Owner.faction;

    private protected override bool isEngaged => Owner.alarm.onSpotted;

    public override void addEnemy(SceneObject enemy)
    {
        base.addEnemy(enemy);
        Owner.company.breakWith(fullEnemyList);
    }

    private protected override void meetDriver(SceneObject driver) => addEnemy(driver);

    /// <summary>Who struck from behind cover is still there, or not far.</summary>
    private protected override void lookFor(SceneObject attacker)
    {
        if (!Owner.alarm.avoidEnemies)
        {
            Owner.ears.checkNoisePosition(attacker.Transform.Position);
        }
    }
}
