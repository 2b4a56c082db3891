namespace Tarnwick.Game;

/// <summary>Hands the character what a player's stick would say.</summary>
public sealed class movementRequest : ComponentPart<AINavMesh>
{
    public AINavMeshMoveInfo AIMoveInput { get; } = new();

    /// <summary>Keeps facing where the eyes look, whichever way it walks.</summary>
    public void lookAtTaget(bool state) => AIMoveInput.lookAtTarget = state;

    public void moveNavMesh(Vector3 move, bool crouch, bool jump)
    {
        AIMoveInput.moveInput = Owner.steering.steer(move);
        AIMoveInput.crouchInput = crouch;
        AIMoveInput.jumpInput = jump;
        Owner.playerControllerManager!.Move(AIMoveInput);
        if (Owner.rayCastPosition.IsAlive())
        {
            Owner.playerCameraManager.OrNull()?.Rotate(Owner.rayCastPosition.Forward);
        }
    }
}
