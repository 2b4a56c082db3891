namespace Tarnwick.Game;

/// <summary>
/// Whoever hangs there in first person would see nothing but the wall: his eyes go up to his hands, and ahead again when he climbs. He may
/// look elsewhere any time.
/// </summary>
public sealed class ledgeSight : ComponentPart<climbLedgeSystem>
{
    /// <summary>Degrees; up is negative.</summary>
    private const float AtHands = -34f;

    /// <summary>Degrees a second.</summary>
    private const float Speed = 110f;

    private float? goal;

    /// <summary>The eyes are at the hands because they were led there.</summary>
    private bool isRaised;

    internal void raise()
    {
        isRaised = Owner.character.firstPersonActive;
        goal = isRaised ? AtHands : null;
    }

    internal void lower()
    {
        goal = isRaised ? 0f : null;
        isRaised = false;
    }

    internal void update()
    {
        if (goal is not { } angle || Owner.playerCameraManager is not { } rig)
        {
            return;
        }

        if (!Owner.character.firstPersonActive || Owner.playerInput?.getPlayerMovementAxis("mouse") is { } look && look != Vector2.Zero)
        {
            goal = null;
            isRaised = false;
            return;
        }

        float next = Maths.MoveTowards(rig.lookAngle.Y, angle, Speed * Time.Delta);
        rig.setLookAngleValue(rig.lookAngle with { Y = next });
        goal = next == angle ? null : angle;
    }
}
