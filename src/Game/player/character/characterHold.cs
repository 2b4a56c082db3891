namespace Tarnwick.Game;

/// <summary>
/// Whoever hangs between things that are all too steep to stand on, and gets no deeper, has found a hold: he stands there as on any ground,
/// can jump, and climbs out. So does who fell to the bottom of a shaft. Nobody gets higher by it than he has just been.
/// </summary>
public sealed class characterHold : characterPart
{
    /// <summary>Metres and seconds: who stays within so little for so long doesn't fall. The top of a jump is over sooner.</summary>
    private const float Sway = 0.25f;
    private const float SecondsToSettle = 0.4f;

    /// <summary>Seconds without anything that bears him, as between two steps up a rock.</summary>
    private const float Patience = 0.1f;

    /// <summary>Metres a second.</summary>
    private const float ClimbSpeed = 2f;

    /// <summary>Metres over the rim, or over his hold, up to which hands and feet help.</summary>
    private const float Reach = 0.6f;

    /// <summary>Metres up to which a shaft is none: a jump is enough.</summary>
    private const float Jump = 1.2f;

    /// <summary>Metres around a place within which its height counts as that of the rim from which he fell.</summary>
    private const float Near = 6f;

    /// <summary>
    /// Who has walked no further since he came into the level, which may be a saved game, may have fallen so deep before.
    /// </summary>
    private const float Strange = 1.5f;
    private const float Deepest = 6f;

    /// <summary>Seconds in which the ground below a climber is none.</summary>
    private const float SecondsToLeave = 0.3f;

    /// <summary>Seconds until he tries a gap again that didn't let him up, or he would hop before it.</summary>
    private const float Pause = 4f;

    private Vector3 place;
    private double lastMoved;
    private double lastBorne = double.NegativeInfinity;
    private double lastFree;
    private double lastBegun = double.NegativeInfinity;
    private (Vector3 Place, Vector3 Way) tried;
    private Vector3? stretch;
    private Vector3 lastStood;
    private float rim;
    private bool isNew;

    internal bool isHanging { get; private set; }

    /// <summary>At the bottom of a shaft, and it gets narrow where he wants to go: he leaves the ground.</summary>
    internal bool climbsFromGround(bool isOnGround)
    {
        if (isOnGround && !isHanging)
        {
            bool isStuck = Owner.heading.isMoving && rim > height + Jump
                && Owner.ride.ownVelocity.Length() < 0.2f && body.FindSupport().IsSqueezed && !hasTried();
            lastFree = isStuck ? lastFree : Time.Now;
            if (Time.Now > lastFree + SecondsToSettle)
            {
                isHanging = true;
                place = Transform.Position;
                tried = (place, Owner.heading.moveInput.Normalized());
                lastBegun = lastBorne = lastFree = Time.Now;
            }
        }

        return isHanging && Time.Now < lastBegun + SecondsToLeave;
    }

    /// <summary>For who has no ground under his feet: whether he hangs. What bears him may move, and takes him along.</summary>
    internal bool find()
    {
        Support support = body.FindSupport();
        if (support.IsBorne && (isHanging || support.IsSqueezed))
        {
            lastBorne = Time.Now;
        }

        place += support.Motion * stepTime;
        bool isBorne = Time.Now <= lastBorne + Patience;
        if (!isHanging && (Vector3.Distance(place, Transform.Position) > Sway || !isBorne))
        {
            place = Transform.Position;
            lastMoved = Time.Now;
        }

        if (stretch == null)
        {
            remember();
        }

        float highest = MathF.Max(rim, Vector3.Dot(place, Transform.Up)) + Reach;
        isHanging = isBorne && (isHanging ? height < highest : Time.Now > lastMoved + SecondsToSettle);
        if (isHanging)
        {
            Owner.ride.hangOn(support.Motion + (Owner.heading.isMoving ? Transform.Up * ClimbSpeed : Vector3.Zero));
            body.AddForce(Transform.Up * (Owner.fall.gravityForce * body.Mass));
        }

        return isHanging;
    }

    /// <summary>He has ground under his feet.</summary>
    internal void stand()
    {
        isHanging = false;
        remember();
    }

    private bool hasTried() => Time.Now < lastBegun + Pause && Vector3.Distance(tried.Place, Transform.Position) < Sway
        && Vector3.Dot(tried.Way, Owner.heading.moveInput.Normalized()) > 0.7f;

    private float height => Vector3.Dot(Transform.Position, Transform.Up);

    private void remember()
    {
        float way = stretch is { } begin ? (Transform.Position - begin).OnPlane(Transform.Up).Length() : float.PositiveInfinity;
        if (way < (isNew ? Strange : Near))
        {
            rim = MathF.Max(rim, height);
        }
        else
        {
            // Whoever falls into a hole just then still comes from where he stood before.
            isNew = stretch == null;
            bool cameOnFoot = !isNew && (Transform.Position - lastStood).OnPlane(Transform.Up).Length() < Near;
            stretch = cameOnFoot ? lastStood : Transform.Position;
            rim = isNew ? height + Deepest : MathF.Max(height, Vector3.Dot(stretch.Value, Transform.Up));
        }

        lastStood = Transform.Position;
    }
}
