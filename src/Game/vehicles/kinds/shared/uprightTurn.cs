/*
 * Counts how long a slow vehicle lies tilted or stranded, and past a limit swings it upright. Each
 * call of check adds one frame's time; rotateVehicle starts the turn at once. While the turn runs,
 * rotating makes check return early, so the count stands still.
 */
namespace Tarnwick.Game;

/// <summary>Sets a vehicle on its feet again that lies on its side or back, or hangs where its wheels find no hold.</summary>
[ActsOnce]
public sealed class uprightTurn : ComponentPart<motorVehicle>
{
    private const float Tilted = 60f;
    private const float Slow = 5f;
    private const float TurnsPerSecond = 3f;

    /// <summary>Metres a second that lift it off what it hangs on.</summary>
    private const float Hop = 3.5f;

    private Routine? turning;

    public bool rotating { get; private set; }

    /// <summary>Seconds that it has lain like this.</summary>
    public float resetTimer { get; private set; }

    public void rotateVehicle()
    {
        StopRoutine(turning);
        turning = StartRoutine(turn());
    }

    /// <summary>
    /// Speed only pauses the count; standing properly or passing the limit clears it, even when
    /// isWanted is false and nothing turns.
    /// </summary>
    internal void check(float limit, bool isWanted = true)
    {
        if (Owner.currentSpeed >= Slow || rotating)
        {
            return;
        }

        if (Maths.Angle(Owner.normal, Transform.Up) <= Tilted && !Owner.IsStranded)
        {
            resetTimer = 0f;
            return;
        }

        resetTimer += Time.Delta;
        if (resetTimer > limit)
        {
            resetTimer = 0f;
            if (isWanted)
            {
                rotateVehicle();
            }
        }
    }

    private IEnumerator<Wait> turn()
    {
        rotating = true;
        // Stick forward gives 3.5 along the normal and 3.5 ahead; at rest the sign is 0, leaving
        // the lift alone.
        Vector3 leap = Owner.IsStranded
            ? (Owner.normal * Hop) + (Transform.Forward * (MathF.Sign(Owner.axes.verticalAxis) * Hop)) : Vector3.Zero;
        Quaternion from = Transform.Rotation;
        Quaternion to = bodyTurn.upright(Transform.Forward, Owner.normal, Transform.Up);
        try
        {
            for (float part = 0f; part < 1f;)
            {
                // Frames of 0.02 s add 0.06 each, so 17 finish the turn.
                part += Time.Delta * TurnsPerSecond;
                Transform.Rotation = Rotation.Slerp(from, to, part);
                if (Owner.mainRigidbody.IsAlive())
                {
                    // The leap waits for the last frame, since an earlier one would be zeroed by
                    // the next.
                    Owner.mainRigidbody.Velocity = part < 1f ? Vector3.Zero : leap;
                    Owner.mainRigidbody.AngularVelocity = Vector3.Zero;
                }

                yield return Wait.NextFrame;
            }
        }
        finally
        {
            rotating = false;
        }
    }
}
