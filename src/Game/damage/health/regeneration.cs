namespace Tarnwick.Game;

/// <summary>Hit points that come back after a while without hits.</summary>
public sealed class regeneration : ComponentPart<health>
{
    public bool regenerateHealth;

    /// <summary>Flows back; else it comes in steps.</summary>
    public bool constantRegenerate;

    /// <summary>Hit points a second, when it flows.</summary>
    public float regenerateSpeed;

    /// <summary>Seconds since the last hit, and between steps.</summary>
    public float regenerateTime;
    public float regenerateAmount;

    internal void recover()
    {
        if (!regenerateHealth || Owner.dead || Owner.healthAmount >= Owner.maxhealthAmount || Time.Now <= Owner.lastDamageTime + regenerateTime)
        {
            return;
        }

        if (constantRegenerate)
        {
            Owner.getHealth(regenerateSpeed * Time.Delta);
        }
        else
        {
            Owner.getHealth(regenerateAmount);
            Owner.reactions.lastDamageTime = Time.Now;
        }
    }
}
