namespace Tarnwick.Game;

/// <summary>Holds the navigation while something else moves the character.</summary>
public sealed class navigationPause : ComponentPart<AINavMesh>
{
    public SceneEvent eventToPauseAI = new();
    [Ends(nameof(eventToPauseAI))] public SceneEvent eventToResumeAI = new();

    /// <summary>From the next frame on he knows whether he stands.</summary>
    private double resumedAt;

    public bool navMeshPaused { get; private set; }

    /// <summary>Free again, but still in the air.</summary>
    public bool checkingToResumeNavmesh { get; private set; }

    /// <summary>Whoever picks the character up sends this.</summary>
    public void pauseAI(bool state)
    {
        navMeshPaused = state;
        if (state)
        {
            Owner.request.rest();
        }

        if (Owner.agent is { } agent && agent.IsAlive() && agent.Enabled == state)
        {
            agent.Enabled = !state;
            agent.IsStopped = true;
            checkingToResumeNavmesh = !state;
            resumedAt = Time.Now;
        }

        (state ? eventToPauseAI : eventToResumeAI).Raise();
    }

    public void startOverride() => pauseAI(true);

    public void stopOverride() => pauseAI(false);

    public void overrideTurretControlState(bool state) => pauseAI(state);

    internal bool holds()
    {
        if (checkingToResumeNavmesh && !navMeshPaused && Owner.onGround && Time.Now > resumedAt)
        {
            checkingToResumeNavmesh = false;
            Owner.agent!.IsStopped = false;
        }

        return navMeshPaused || checkingToResumeNavmesh;
    }
}
