namespace Tarnwick.Game;

/// <summary>Swings the view behind a moving vehicle while the player's hand rests, and a little into the bend that it takes.</summary>
public sealed class cameraBehind : ComponentPart<vehicleCameraController>
{
    /// <summary>Slower than this, in metres a second, the view stays where the player turned it.</summary>
    private const float SlowestSpeed = 2f;

    /// <summary>The part of the way behind the vehicle that the view makes in a second, more or less.</summary>
    public float rotationDamping = 3f;

    /// <summary>Seconds after which an untouched view returns.</summary>
    public float secondsToReturn = 1.2f;

    /// <summary>Looks as far into a bend as the vehicle gets in so many seconds.</summary>
    public float lookIntoBend = 0.25f;

    /// <summary>Metres a second backwards from which on the view turns round. Whoever flies backwards slowly wants to land.</summary>
    public float slowestReverse = 4f;

    /// <summary>Seconds backwards until the view turns round: who only brakes doesn't want to see the other side.</summary>
    public float secondsToTurnRound = 2.2f;

    /// <summary>The view goes on looking as far down as the player turned it: whoever looks for a place to land flies on.</summary>
    public bool keepsPitch;

    /// <summary>Radians a second from which a vehicle on the spot takes the view with it, and for how long after that.</summary>
    private const float SlowestTurn = 0.35f;
    private const float SecondsAfterTurn = 1f;

    /// <summary>Metres a second below which whoever still wants back has been stopped.</summary>
    private const float Stopped = 1f;

    /// <summary>Seconds that the way back must be free for, and those that the view takes to come back from the other side.</summary>
    private const float SecondsAhead = 2f;
    private const float SecondsToComeBack = 1.5f;

    /// <summary>Seconds for which it has been going backwards.</summary>
    private float reversing;
    private double turnsUntil;

    private bool looksBack => reversing > secondsToTurnRound;

    /// <summary>Once a frame, however many look on: finds out whether the vehicle really goes backwards.</summary>
    internal void advance(float deltaTime)
    {
        if (Owner.body.OrNull() is not { } body || deltaTime <= 0f)
        {
            return;
        }

        // Who only corrects his place with a short push floats on backwards for a while.
        // Who steps on the gas again looks ahead, though he still rolls back.
        float push = Owner.actionManager?.getPlayerMovementAxis("keys").Y ?? 0f;
        float speed = -Vector3.Dot(body.Velocity, Owner.vehicle.Forward);
        bool isHeld = push < -0.3f;
        if (speed <= (reversing <= 0f ? slowestReverse : isHeld ? Stopped : 0f) || !(isHeld || (push < 0.3f && looksBack)))
        {
            // Before a trunk that stopped him he needs to know again where ahead is.
            turnsUntil = isHeld && looksBack ? Time.Now + SecondsToComeBack : turnsUntil;
            reversing = 0f;
        }
        else if (looksBack || reversing + deltaTime <= secondsToTurnRound
            || Owner.clearance.isWayFree(body.Velocity / body.Velocity.Length(), body.Velocity.Length() * SecondsAhead))
        {
            reversing += deltaTime;
        }
    }

    /// <summary>What is left in this frame of the player's own turning, right and up.</summary>
    internal Vector2 settle(Vector2 angle, float sinceTouched, float deltaTime)
    {
        float left = 1f - (strength(sinceTouched) * pace.glide(rotationDamping, deltaTime));
        return new Vector2(angle.X * left, keepsPitch && angle.Y > 0f ? angle.Y : angle.Y * left);
    }

    /// <summary>Turns a level direction toward where the vehicle goes.</summary>
    /// <param name="ahead">Where the view looks now.</param>
    /// <param name="up">Of the vehicle's ground.</param>
    /// <param name="part">How much it may, see <see cref="strength"/>.</param>
    /// <param name="deltaTime">Of this frame.</param>
    internal Vector3 follow(Vector3 ahead, Vector3 up, float part, float deltaTime)
    {
        if (part <= 0f || deltaTime <= 0f || rotationDamping <= 0f)
        {
            return ahead;
        }

        Vector3 forward = Owner.vehicle.Forward.OnPlane(up);
        if (forward.LengthSquared() < 0.05f)
        {
            return ahead;
        }

        float goal = Maths.SignedAngleOnPlane(ahead, looksBack ? -forward : forward, up);

        // A view that only follows hangs back toward the outside of a bend: as much is added here, and a little more.
        float turning = Vector3.Dot(Owner.body!.AngularVelocity, up) * Maths.RadiansToDegrees;
        goal += Maths.Clamp(turning * ((1f / rotationDamping) + lookIntoBend), -35f, 35f);
        return Rotation.AngleAxis(goal * part * pace.glide(rotationDamping, deltaTime), up).Rotate(ahead);
    }

    /// <summary>
    /// How much the view swings round with the vehicle. It does so on the spot, too, where it doesn't rise or sink again.
    /// </summary>
    internal float swing(float sinceTouched, Vector3 up)
    {
        if (MathF.Abs(Vector3.Dot(Owner.body.OrNull()?.AngularVelocity ?? Vector3.Zero, up)) > SlowestTurn)
        {
            turnsUntil = Time.Now + SecondsAfterTurn;
        }

        return Time.Now < turnsUntil ? rest(sinceTouched) : strength(sinceTouched);
    }

    /// <summary>0 leaves the view where the player's hand turned it.</summary>
    internal float strength(float sinceTouched)
    {
        // Who steps on the gas before a wall wants to see it, too. Who rises or sinks on the spot goes nowhere that the view could follow.
        bool isUrged = Owner.actionManager?.getPlayerMovementAxis("keys").Y > 0.3f;
        float speed = isUrged ? SlowestSpeed + 4f : Owner.body.OrNull() is { } body ? body.Velocity.OnPlane(body.Up).Length() : 0f;
        return Maths.Clamp01((speed - SlowestSpeed) / 4f) * rest(sinceTouched);
    }

    /// <summary>1 once the player's hand has left the view alone for long enough.</summary>
    private float rest(float sinceTouched) => Maths.Clamp01((sinceTouched - secondsToReturn) * 2f);
}
