namespace Tarnwick.Game;

/// <summary>Holds the navigation while something else moves the character.</summary>
public sealed class navigationPause : ComponentPart<AINavMesh>
{
    public SceneEvent eventToPauseAI = new();
    public SceneEvent eventToResumeAI = new();

    private Routine? resuming;

    public bool navMeshPaused { get; private set; }

    /// <summary>Free again, but still in the air.</summary>
    public bool checkingToResumeNavmesh { get; private set; }

    /// <summary>Whoever picks the character up sends this.</summary>
    public void pauseAI(bool state)
    {
        navMeshPaused = state;
        if (Owner.agent is { } agent && agent.IsAlive() && agent.Enabled == state)
        {
            agent.Enabled = !state;
            agent.IsStopped = true;
            StopRoutine(resuming);
            resuming = state ? null : StartRoutine(resume());
        }

        (state ? eventToPauseAI : eventToResumeAI).Raise();
    }

    public void startOverride() => pauseAI(true);

    public void stopOverride() => pauseAI(false);

    public void overrideTurretControlState(bool state) => pauseAI(state);

    internal bool holds()
    {
        if (checkingToResumeNavmesh && !navMeshPaused && Owner.onGround)
        {
            checkingToResumeNavmesh = false;
            Owner.agent!.IsStopped = false;
        }

        return navMeshPaused || checkingToResumeNavmesh;
    }

    private IEnumerator<Wait> resume()
    {
        yield return Wait.Seconds(0.0001f);
        checkingToResumeNavmesh = true;
    }
}
