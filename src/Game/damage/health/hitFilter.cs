namespace Tarnwick.Game;

/// <summary>Which hits count.</summary>
public sealed class hitFilter : ComponentPart<health>
{
    private readonly recentHits recent = new(memory: 0.3f);

    private double shelteredUntil;

    public bool invincible;

    /// <summary>The dead are still hit: they lose nothing more, but their weak spots answer.</summary>
    public bool receiveDamageEvenDead;

    public void setInvincibleState(bool state) => invincible = state;

    /// <summary>Whoever could do nothing for a while gets so many seconds to see where he is.</summary>
    internal void shelter(float seconds) => shelteredUntil = Time.Now + seconds;

    /// <summary>Called when all components of the character are switched on or off; who is hit even when dead stays on.</summary>
    public void checkIfEnabledStateCanChange(bool state)
    {
        if (!receiveDamageEvenDead)
        {
            Owner.Enabled = state;
        }
    }

    internal bool accept(float amount, SceneObject? projectile, bool damageConstant)
    {
        if (invincible || Time.Now < shelteredUntil || !(amount > 0f) || (Owner.death.dead && !receiveDamageEvenDead))
        {
            return false;
        }

        if (!recent.accept(damageConstant ? null : projectile, Time.Now))
        {
            return false;
        }

        // A vehicle takes the hits of those who sit in it.
        return Owner.playerControllerManager?.isFree(claims.health) != false;
    }
}
