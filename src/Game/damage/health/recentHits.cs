namespace Tarnwick.Game;

/// <summary>What struck something a moment ago: a projectile that touches several parts of a body counts once.</summary>
/// <param name="memory">Seconds without any damage after which the same projectile counts again.</param>
internal sealed class recentHits(float memory)
{
    private readonly List<SceneObject> projectilesReceived = [];

    /// <summary>False if this has struck already.</summary>
    public bool accept(SceneObject? projectile)
    {
        if (projectile != null)
        {
            if (projectilesReceived.Contains(projectile))
            {
                return false;
            }

            projectilesReceived.Add(projectile);
        }

        projectilesReceived.RemoveAll(static received => !received.IsAlive());
        return true;
    }

    /// <summary>In each frame.</summary>
    public void forget(float secondsSinceDamage)
    {
        if (projectilesReceived.Count > 0 && secondsSinceDamage > memory)
        {
            projectilesReceived.Clear();
        }
    }
}
