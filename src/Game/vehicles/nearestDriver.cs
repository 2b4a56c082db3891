namespace Tarnwick.Game;

/// <summary>
/// Is always where the nearest player drives or flies; as long as nobody does, where it was at first. Whatever falls toward it hunts that
/// player.
/// </summary>
[BeginsAnew("is where somebody drives now", Reach = AnewReach.Place)]
public sealed class nearestDriver : Component
{
    private Vector3 home;
    private bool wasHunting;

    /// <summary>Whoever is farther away than this, in metres, has got away.</summary>
    public float reach = 90f;

    /// <summary>Somebody drives within reach: he has to know from where it comes.</summary>
    public SceneEvent onFound = new();
    public SceneEvent onLost = new();

    /// <summary>Metres from the parent to him; without end while nobody drives.</summary>
    public float distance { get; private set; } = float.PositiveInfinity;

    internal bool isHunting => distance < reach;

    protected override void OnStart() => home = Transform.Position;

    protected override void OnFrame()
    {
        Vector3 from = Transform.Parent.OrNull()?.Position ?? home, nearest = home;
        float shortest = float.PositiveInfinity;
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.driving && Vector3.DistanceSquared(player.Transform.Position, from) is var square && square < shortest)
            {
                (nearest, shortest) = (player.Transform.Position, square);
            }
        }

        Transform.Position = nearest;
        distance = MathF.Sqrt(shortest);
        if (isHunting != wasHunting)
        {
            wasHunting = isHunting;
            (isHunting ? onFound : onLost).Raise();
        }
    }
}
