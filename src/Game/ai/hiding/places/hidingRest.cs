namespace Tarnwick.Game;

/// <summary>Tells when a view that nobody moves any more goes back to rest.</summary>
internal sealed class hidingRest
{
    private double lastPush;

    public bool isArmed { get; set; } = true;

    public void toggle()
    {
        isArmed = !isArmed;
        lastPush = 0f;
    }

    public bool isDue(Vector2 push, double now, float delay)
    {
        lastPush = push == Vector2.Zero ? lastPush : now;
        return isArmed && now > lastPush + delay;
    }
}
