namespace Tarnwick.Game;

/// <summary>What struck something a moment ago: a projectile that touches several parts of a body counts once.</summary>
/// <param name="memory">Seconds after which the same projectile counts again, whatever else strikes meanwhile.</param>
internal sealed class recentHits(float memory)
{
    private readonly List<(SceneObject Projectile, double Time)> received = [];

    /// <summary>False if this has struck already.</summary>
    public bool accept(SceneObject? projectile, double now)
    {
        if (projectile == null)
        {
            return true;
        }

        for (int i = received.Count - 1; i >= 0; i--)
        {
            if (!received[i].Projectile.IsAlive() || now > received[i].Time + memory)
            {
                received.RemoveAt(i);
            }
            else if (received[i].Projectile == projectile)
            {
                return false;
            }
        }

        received.Add((projectile, now));
        return true;
    }
}
