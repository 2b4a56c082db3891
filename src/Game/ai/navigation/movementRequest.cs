namespace Tarnwick.Game;

/// <summary>Hands the character what a player's stick would say.</summary>
[ActsOnce]
public sealed class movementRequest : ComponentPart<AINavMesh>
{
    private bool looksAtTarget;

    public AINavMeshMoveInfo AIMoveInput { get; } = new();

    /// <summary>The eyes rest on a friend who stands before him.</summary>
    internal bool looksAtGuest { get; set; }

    /// <summary>Faces where the eyes look, except on a way that leads elsewhere.</summary>
    public void lookAtTaget(bool state) => looksAtTarget = state;

    /// <summary>Nobody asks for anything from now on: the legs would go on as they were told last.</summary>
    internal void rest()
    {
        AIMoveInput.moveInput = Vector3.Zero;
        AIMoveInput.crouchInput = AIMoveInput.jumpInput = false;
        Owner.playerControllerManager?.Move(AIMoveInput);
    }

    public void moveNavMesh(Vector3 move, bool crouch, bool jump)
    {
        AIMoveInput.moveInput = Owner.steering.steer(move);
        AIMoveInput.lookAtTarget = (looksAtTarget || looksAtGuest) && (move == Vector3.Zero || Owner.plan.keepsFacing);
        AIMoveInput.crouchInput = crouch;
        AIMoveInput.jumpInput = jump;
        Owner.playerControllerManager!.Move(AIMoveInput);
        Owner.playerControllerManager.facing.followsEyes = AIMoveInput.lookAtTarget;
        if (Owner.rayCastPosition.IsAlive())
        {
            Owner.playerCameraManager?.Rotate(Owner.rayCastPosition.Forward);
        }
    }
}
