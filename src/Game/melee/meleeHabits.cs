namespace Tarnwick.Game;

/// <summary>How an AI character fights.</summary>
[ActsOnce]
public sealed class meleeHabits : ComponentPart<closeCombatSystem>
{
    private double lastTimeAttack = double.NegativeInfinity;
    private bool lastAttackKick;
    private bool hasAttacked;

    /// <summary>One sees it coming, and can step back or hold something against it.</summary>
    private const float SecondsToDraw = 0.4f;

    /// <summary>After which a fight begins anew.</summary>
    private const float SecondsOfPeace = 4f;

    private double strikesAt = double.PositiveInfinity;

    /// <summary>He draws back for a blow.</summary>
    internal bool isDrawing => double.IsFinite(strikesAt);

    /// <summary>Goes on with what it began, as fast as it can.</summary>
    public bool makeFullCombos;
    public bool alternateKickAndPunchs;
    public bool randomAttack;

    /// <summary>Seconds.</summary>
    public float minTimeBetweenAttacks;

    /// <summary>One attack, if it is time. The first is a punch unless chance decides.</summary>
    public void AIMeleeAttack()
    {
        bool kicks = Owner.aim.needsBoots(foe) || (randomAttack ? Scene.Random.Range(0, 2) == 1
            : hasAttacked && (alternateKickAndPunchs ? !lastAttackKick : lastAttackKick));

        // Two who meet don't strike like one and his mirror.
        bool begins = Time.Now > lastTimeAttack + SecondsOfPeace;
        if (isDrawing || (begins && foe.OrNull()?.Get<closeCombatSystem>() is { habits.isDrawing: true }))
        {
            return;
        }

        if (makeFullCombos ? !Owner.combo.hasRoomFor(kicks) : Time.Now <= lastTimeAttack + minTimeBetweenAttacks)
        {
            return;
        }

        lastTimeAttack = Time.Now;
        lastAttackKick = kicks;
        hasAttacked = true;
        if (makeFullCombos)
        {
            Owner.combo.strike(kicks);
        }
        else if (Owner.canStrike(kicks))
        {
            Owner.stance.keepUp();
            draw(Time.Now + SecondsToDraw, kicks ? 2 : 1);
        }
    }

    private SceneObject? foe => Owner.Get<findObjectivesSystem>()?.enemyToShoot;

    internal void run()
    {
        if (!isDrawing)
        {
            return;
        }

        bool canStrike = Owner.canStrike(lastAttackKick);
        if (!canStrike || Time.Now >= strikesAt)
        {
            draw(double.PositiveInfinity, 0);
            if (canStrike)
            {
                Owner.aim.lunge(foe);
                Owner.combo.strike(lastAttackKick);
            }
        }
    }

    private void draw(double until, int limb)
    {
        strikesAt = until;
        if (Owner.animator is { } body && body.HasParameter("Draw ID"))
        {
            body.SetInteger("Draw ID", limb);
        }
    }
}
