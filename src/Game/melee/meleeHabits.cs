namespace Tarnwick.Game;

/// <summary>How an AI character fights.</summary>
[ActsOnce]
public sealed class meleeHabits : ComponentPart<closeCombatSystem>
{
    private double lastTimeAttack = double.NegativeInfinity;
    private bool lastAttackKick;
    private bool hasAttacked;

    /// <summary>Goes on with what it began, as fast as it can.</summary>
    public bool makeFullCombos;
    public bool alternateKickAndPunchs;
    public bool randomAttack;

    /// <summary>Seconds.</summary>
    public float minTimeBetweenAttacks;

    /// <summary>One attack, if it is time. The first is a punch unless chance decides.</summary>
    public void AIMeleeAttack()
    {
        bool kicks = randomAttack ? Scene.Random.Range(0, 2) == 1
            : hasAttacked && (alternateKickAndPunchs ? !lastAttackKick : lastAttackKick);
        if (makeFullCombos ? !Owner.combo.hasRoomFor(kicks) : Time.Now <= lastTimeAttack + minTimeBetweenAttacks)
        {
            return;
        }

        lastTimeAttack = Time.Now;
        lastAttackKick = kicks;
        hasAttacked = true;
        Owner.combo.strike(kicks);
    }
}
