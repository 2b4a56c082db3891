namespace Tarnwick.Game;

/// <summary>Players hit what they look at: the body turns there as the fist starts.</summary>
public sealed class aimedBlows : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.25f;
    private const float DegreesASecond = 900f;

    private float secondsLeft;

    internal void begin()
    {
        if (Owner.combatCanBeUsed && Owner.playerCameraManager is { } view && view.IsAlive() && view.isCameraTypeFree() && !view.isFirstPersonActive())
        {
            secondsLeft = Seconds;
        }
    }

    internal void turn()
    {
        if (secondsLeft <= 0f || !Owner.combatCanBeUsed || Owner.playerCameraManager.OrNull()?.getCameraTransform() is not { } view)
        {
            secondsLeft = 0f;
            return;
        }

        secondsLeft -= Time.Delta;
        float angle = Maths.SignedAngleOnPlane(Transform.Forward, view.Forward, Transform.Up), most = Time.Delta * DegreesASecond;
        Transform.Turn(Vector3.UnitY, Maths.Clamp(angle, -most, most));
    }
}
