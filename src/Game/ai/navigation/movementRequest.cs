namespace Tarnwick.Game;

/// <summary>Hands the character what a player's stick would say.</summary>
public sealed class movementRequest : ComponentPart<AINavMesh>
{
    /// <summary>Degrees. Whoever has to walk farther aside or back than this turns round for it.</summary>
    private const float WidestGlance = 50f;

    private bool looksAtTarget;

    public AINavMeshMoveInfo AIMoveInput { get; } = new();

    /// <summary>Faces where the eyes look, as long as the way leads about there.</summary>
    public void lookAtTaget(bool state) => looksAtTarget = state;

    public void moveNavMesh(Vector3 move, bool crouch, bool jump)
    {
        AIMoveInput.moveInput = Owner.steering.steer(move);
        AIMoveInput.lookAtTarget = looksAtTarget && (move == Vector3.Zero || !Owner.rayCastPosition.IsAlive()
            || Maths.Angle(Owner.rayCastPosition.Forward.OnPlane(Transform.Up), AIMoveInput.moveInput) < WidestGlance);
        AIMoveInput.crouchInput = crouch;
        AIMoveInput.jumpInput = jump;
        Owner.playerControllerManager!.Move(AIMoveInput);
        if (Owner.rayCastPosition.IsAlive())
        {
            Owner.playerCameraManager.OrNull()?.Rotate(Owner.rayCastPosition.Forward);
        }
    }
}
