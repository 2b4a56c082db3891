namespace Tarnwick.Game;

/// <summary>Notices when somebody is hit, dies or is gone. What flows, as poison does, doesn't disturb.</summary>
public sealed class watchedLife(health life)
{
    /// <summary>A hit takes more of a full life than this.</summary>
    private const float LeastHit = 0.01f;

    private float amount = life.healthAmount;

    /// <summary>Since it was asked last.</summary>
    internal bool isHit()
    {
        if (!life.IsAlive() || life.dead || life.healthAmount < amount - (life.maxhealthAmount * LeastHit))
        {
            return true;
        }

        amount = life.healthAmount;
        return false;
    }
}
