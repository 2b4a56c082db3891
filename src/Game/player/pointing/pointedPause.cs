namespace Tarnwick.Game;

/// <summary>Others stop the walk, as while something holds the character.</summary>
public sealed class pointedPause : ComponentPart<playerNavMeshSystem>
{
    private bool checkingToResumeNavmesh;

    public bool navMeshPaused { get; private set; }

    public void pauseAI(bool state)
    {
        checkingToResumeNavmesh = navMeshPaused && !state;
        navMeshPaused = state;
    }

    /// <summary>After a pause the way goes on once the character stands.</summary>
    internal bool holds()
    {
        checkingToResumeNavmesh &= !Owner.onGround;
        return navMeshPaused || checkingToResumeNavmesh;
    }
}
