namespace Tarnwick.Game;

/// <summary>
/// Whoever hangs between things that are all too steep to stand on, and gets no deeper, has found a hold: he stands there as on any ground,
/// so that he can jump, and push himself out.
/// </summary>
public sealed class characterHold : characterPart
{
    /// <summary>Metres and seconds: who stays within so little for so long doesn't fall. At the top of a jump nobody does, and nothing bears him.</summary>
    private const float Sway = 0.05f;
    private const float SecondsToSettle = 0.2f;

    /// <summary>Seconds without anything that bears him, as between two steps up a rock.</summary>
    private const float Patience = 0.1f;

    /// <summary>
    /// Metres from his hold up to which hands and feet help, and how fast they do, in metres a second. Between two sides he finds the next one
    /// there and climbs on; up a single wall he gets no further.
    /// </summary>
    private const float Reach = 3f;
    private const float Climb = 2f;

    private Vector3 place;
    private double lastMoved;
    private double lastBorne = double.NegativeInfinity;

    internal bool isHanging { get; private set; }

    /// <summary>For who has no ground under his feet: whether he hangs. What bears him may move, and takes him along.</summary>
    internal bool find()
    {
        Support support = body.FindSupport();
        if (support.IsBorne)
        {
            lastBorne = Time.Now;
        }

        place = isHanging && support.IsSqueezed ? Transform.Position : place + (support.Motion * stepTime);
        float way = Vector3.Distance(place, Transform.Position);
        bool isBorne = Time.Now <= lastBorne + Patience;
        if (!isHanging && (way > Sway || !isBorne))
        {
            place = Transform.Position;
            lastMoved = Time.Now;
        }

        isHanging = isBorne && (isHanging ? way < Reach : Time.Now > lastMoved + SecondsToSettle);
        if (isHanging)
        {
            Owner.ride.hangOn(support.Motion + (Owner.heading.isMoving ? Transform.Up * Climb : Vector3.Zero));
            body.AddForce(Transform.Up * (Owner.fall.gravityForce * body.Mass));
        }

        return isHanging;
    }

    internal void end() => isHanging = false;
}
