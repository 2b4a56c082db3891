namespace Tarnwick.Game;

/// <summary>
/// Is always where the nearest player drives or flies; as long as nobody does, where it was at first. Whatever falls toward it hunts that
/// player. Where several hunt the same one, they come one after the other: else they meet on the way, or strike him all at once.
/// </summary>
[BeginsAnew("is where somebody drives now", Reach = AnewReach.Place)]
public sealed class nearestDriver : Component
{
    /// <summary>Metres between two of them.</summary>
    private const float Room = 9f;

    /// <summary>How much more it wants to keep away from one that it touches than to go on.</summary>
    private const float Avoidance = 3f;

    /// <summary>Metres from him at which the others wait until the first is done. Its blast doesn't reach them there.</summary>
    private const float Patience = 24f;

    private readonly List<nearestDriver> pack = [];
    private Vector3 home;
    private bool wasHunting;
    private playerController? hunted;

    /// <summary>Whoever is farther away than this, in metres, has got away.</summary>
    public float reach = 90f;

    /// <summary>Somebody drives within reach: he has to know from where it comes.</summary>
    public SceneEvent onFound = new();
    public SceneEvent onLost = new();

    /// <summary>Metres from the parent to him; without end while nobody drives, and once it exploded.</summary>
    public float distance { get; private set; } = float.PositiveInfinity;

    internal bool isHunting => distance < reach;

    protected override void OnStart() => home = Transform.Position;

    protected override void OnFrame()
    {
        Vector3 from = Transform.Parent.OrNull()?.Position ?? home, nearest = home;
        float shortest = float.PositiveInfinity;
        hunted = null;
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.driving && Vector3.DistanceSquared(player.Transform.Position, from) is var square && square < shortest)
            {
                (hunted, nearest, shortest) = (player, player.Transform.Position, square);
            }
        }

        bool isSpent = Transform.Parent.OrNull()?.Object.Get<explosiveBarrel>() is { exploded: true };
        distance = isSpent ? float.PositiveInfinity : MathF.Sqrt(shortest);
        Transform.Position = isHunting ? giveWay(from, nearest) : nearest;
        if (isHunting != wasHunting)
        {
            wasHunting = isHunting;
            (isHunting ? onFound : onLost).Raise();
        }
    }

    private Vector3 giveWay(Vector3 from, Vector3 prey)
    {
        bool isFirst = true;
        Vector3 aside = Vector3.Zero;
        pack.Clear();
        Scene.FindAll(pack);
        foreach (nearestDriver other in pack)
        {
            if (other == this || other.hunted != hunted || other.Transform.Parent.OrNull() is not { } hunter)
            {
                continue;
            }

            isFirst &= distance < other.distance;
            Vector3 away = from - hunter.Position;
            aside += away.Normalized() * MathF.Max(0f, 1f - (away.Length() / Room));
        }

        Vector3 way = (prey - from).Normalized();
        return isFirst ? prey
            : from + (((distance < Patience ? -way : way) + (aside * Avoidance)).Normalized() * distance);
    }
}
