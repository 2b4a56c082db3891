namespace Tarnwick.Game;

/// <summary>
/// Leads its parent, which falls toward it, after the nearest player who drives or flies: round him, and at times right at him. Of several
/// that hunt the same one only one attacks at a time, and leaves him a while until the next does. As soon as nobody drives they wait above
/// where he got out; at first, where they are.
/// </summary>
[BeginsAnew("is after whoever drives now", Reach = AnewReach.Place)]
public sealed partial class nearestDriver : Component, ISavedProgress
{
    /// <summary>Metres above the place where somebody got out: above towers and trees.</summary>
    private const float WaitingHeight = 20f;

    /// <summary>Metres from which it dares to attack.</summary>
    private const float Courage = 45f;

    [Part] internal readonly huntingFlight flight = new();
    private readonly List<nearestDriver> pack = [];
    private Vector3 home, up = Vector3.UnitY;
    private bool wasHunting, isSpent;
    private playerController? hunted;
    private double nextAttack;

    /// <summary>Whoever is farther away than this, in metres, has got away.</summary>
    public float reach = 90f;

    /// <summary>From finding him to the first attack.</summary>
    public float secondsToFirstAttack = 3f;

    /// <summary>From the beginning of one attack to that of the next one, whoever of them flies it.</summary>
    public float secondsBetweenAttacks = 10f;

    /// <summary>Somebody drives within reach: he has to know from where it comes.</summary>
    public SceneEvent onFound = new();
    [Ends(nameof(onFound), isSuccess: true)] public SceneEvent onLost = new();

    /// <summary>Now is the time to turn away, or to shoot.</summary>
    public SceneEvent onAttack = new();
    [Ends(nameof(onAttack), isSuccess: true)] public SceneEvent onAttackOver = new();

    /// <summary>Metres from the parent to him; without end while nobody drives, and once it exploded.</summary>
    public float distance { get; private set; } = float.PositiveInfinity;

    internal bool isHunting => distance < reach;

    void ISavedProgress.write(savedValues kept)
    {
        if (isHunting)
        {
            kept.put("waits for", Time.Until(nextAttack));
            kept.put("attacks for", flight.secondsOfAttack);
        }
    }

    /// <summary>A game that saved itself gives whoever drives the time to look for it first.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (savedProgress.isSameMoment(Scene))
        {
            wasHunting = true;
            onFound.Raise();
            nextAttack = Time.Now + kept.number("waits for");
            if (kept.number("attacks for") is > 0f and var seconds)
            {
                flight.attack(seconds);
                onAttack.Raise();
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => home = Transform.Position;

    protected override void OnFrame()
    {
        if (Transform.Parent.OrNull() is not { } hunter)
        {
            return;
        }

        find(hunter);
        if (isHunting != wasHunting)
        {
            wasHunting = isHunting;
            nextAttack = Math.Max(nextAttack, Time.Now + secondsToFirstAttack);
            (isHunting ? onFound : onLost).Raise();
        }

        bool wasAttacking = flight.isAttacking;
        if (hunted is { } prey)
        {
            up = Physics.UpOf(prey.Object);
            home = prey.Transform.Position + (up * WaitingHeight);
            if (mayAttack(hunter, prey))
            {
                flight.attack();
            }
        }

        Transform.Position = flight.lead(hunter, hunted, home, up, pack);
        if (flight.isAttacking != wasAttacking)
        {
            (wasAttacking ? onAttackOver : onAttack).Raise();
        }
    }

    private void find(Transform hunter)
    {
        float shortest = float.PositiveInfinity;
        hunted = null;
        foreach (playerController player in localPlayers.In(Scene))
        {
            float square = Vector3.DistanceSquared(player.Transform.Position, hunter.Position);
            if (player.occupation.isInVehicle && square < shortest)
            {
                (hunted, shortest) = (player, square);
            }
        }

        isSpent = hunter.Object.Get<explosiveBarrel>() is { exploded: true };
        distance = isSpent ? float.PositiveInfinity : MathF.Sqrt(shortest);
        pack.Clear();
        Scene.FindAll(pack);
        pack.RemoveAll(other => other == this || other.hunted != hunted || other.isSpent);
    }

    /// <summary>The nearest one does, once the last attack is long enough ago, if nothing stands between. Then the others wait.</summary>
    private bool mayAttack(Transform hunter, playerController prey)
    {
        if (Time.Now < nextAttack || distance > Courage || pack.Exists(other => other.distance < distance)
            || !huntingFlight.isWayFree(hunter, prey, prey.Transform.Position - hunter.Position))
        {
            return false;
        }

        nextAttack = Time.Now + secondsBetweenAttacks;
        foreach (nearestDriver other in pack)
        {
            other.nextAttack = nextAttack;
        }

        return true;
    }
}
