namespace Tarnwick.Game;

/// <summary>A request to move, filled anew before each <see cref="playerController.Move"/>.</summary>
public sealed class AINavMeshMoveInfo
{
    /// <summary>In the world; at most 1 long.</summary>
    public Vector3 moveInput;
    public bool crouchInput;
    public bool jumpInput;

    /// <summary>Face where the character's camera rig looks.</summary>
    public bool lookAtTarget;
}
