namespace Tarnwick.Game;

/// <summary>Players hit what they look at: the body turns there as the fist starts, or the weapon that strikes.</summary>
public sealed class aimedBlows : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.25f;
    private const float DegreesASecond = 900f;

    /// <summary>Metres before and behind the player in which something looked at is struck.</summary>
    private const float Reach = 2.5f;
    private const float Back = 0.6f;
    private const float ChestHeight = 1.2f;

    private Vector3 direction;
    private float secondsLeft;

    /// <summary>For a blow with whatever is in the hands.</summary>
    public void turnToView()
    {
        if (Owner.playerCameraManager is { } view && view.IsAlive() && view.isCameraTypeFree() && !view.isFirstPersonActive()
            && view.getCameraTransform().OrNull() is { } eye)
        {
            direction = findWay(eye);
            secondsLeft = Seconds;
        }
    }

    internal void begin()
    {
        if (Owner.combatCanBeUsed)
        {
            turnToView();
        }
    }

    internal void turn()
    {
        if (secondsLeft <= 0f || Owner.playerControllerManager.OrNull()?.isFree(claims.hands | claims.weapons) != true)
        {
            secondsLeft = 0f;
            return;
        }

        secondsLeft -= Time.Delta;
        float angle = Maths.SignedAngleOnPlane(Transform.Forward, direction, Transform.Up), most = Time.Delta * DegreesASecond;
        Transform.Turn(Vector3.UnitY, Maths.Clamp(angle, -most, most));
    }

    /// <summary>The camera looks over the player's shoulder: who stands close is elsewhere for the fists than for the eye.</summary>
    private Vector3 findWay(Transform eye)
    {
        Vector3 chest = Transform.Position + (Transform.Up * ChestHeight);
        Vector3 beside = eye.Position + (eye.Forward * (Vector3.Dot(chest - eye.Position, eye.Forward) - Back));
        return Physics.Look(beside, eye.Forward, out RayHit hit, Back + Reach) && !hit.Object.Transform.IsAtOrBelow(Transform)
            ? hit.Point - Transform.Position
            : eye.Forward;
    }
}
