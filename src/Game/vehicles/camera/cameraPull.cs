namespace Tarnwick.Game;

/// <summary>The faster the vehicle, the wider the view; a boost leaves the camera behind for a while.</summary>
public sealed class cameraPull : ComponentPart<vehicleCameraController>
{
    /// <summary>Metres by which the camera falls back in a boost.</summary>
    public float maximumBoostDistance = 1.5f;

    /// <summary>Metres a second of falling back and catching up.</summary>
    public float cameraBoostSpeed = 4f;

    /// <summary>Degrees by which the view widens at 40 metres a second, and as much again in a boost.</summary>
    public float widerAtSpeed = 9f;

    public bool boosting { get; private set; }

    internal float distance { get; private set; }

    internal float widening { get; private set; }

    internal void boost(bool state) => boosting = state;

    internal void advance()
    {
        distance = Maths.MoveTowards(distance, boosting ? maximumBoostDistance : 0f, cameraBoostSpeed * Time.Delta);
        float speed = Owner.body.OrNull()?.Velocity.Length() ?? 0f;
        float wanted = widerAtSpeed * (Maths.Clamp01(speed / 40f) + (boosting ? 1f : 0f));
        widening = Maths.Lerp(widening, wanted, pace.glide(3f, Time.Delta));
    }
}
