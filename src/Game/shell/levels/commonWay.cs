namespace Tarnwick.Game;

/// <summary>
/// A way on that all who play here take together. Whoever is there first waits for the others and reads so, and they hear where he is.
/// Nobody is taken away from a talk, a menu, a device or a film.
/// </summary>
public sealed class commonWay : Component, ISavedProgress
{
    internal const string Waits = "Waiting for the other player";
    private const string Calls = "The other player waits for you to go on. Your pause menu takes you there.";
    private const float SecondsOfCall = 8f;
    private const string Wanted = "wanted within";
    private const string Warns = "The other player goes on, and you with him";

    /// <summary>Whoever was busy reads what comes, and may still walk away or begin something else.</summary>
    private const float SecondsOfWarning = 4f;

    /// <summary>Metres a second at which he has stopped, and may drive on.</summary>
    private const float Standstill = 1f;

    /// <summary>Metres from here within which somebody has come. Whoever drives need not get out.</summary>
    public float reach = 10f;

    /// <summary>All have come, and one of them wants to go on.</summary>
    public SceneEvent allHere = new();

    private readonly haltingVehicles arriving = new();
    private readonly List<playerController> told = [];

    /// <summary>Those who read that they wait. What they do meanwhile keeps nobody.</summary>
    private readonly List<playerController> waiting = [];

    /// <summary>Those who were busy here. They learn of it before it happens.</summary>
    private readonly List<playerController> kept = [];
    private double earliest;

    /// <summary>Whoever wants to go on is here, however wide the gate is.</summary>
    private float nearness;
    private bool isWanted;
    private bool isTaken;

    /// <summary>Any event: somebody who stands here wants to go on.</summary>
    [ActsOnce, BeginsAnew("whoever waits here still does")]
    public void goOn()
    {
        if (localPlayers.In(Scene).nearestTo(Transform.Position) is not { } first)
        {
            return;
        }

        isWanted = true;
        nearness = MathF.Max(reach, Vector3.Distance(first.Transform.Position, Transform.Position) + 1f);
        if (!Scene.IsBack)
        {
            told.Clear();
        }

        look();
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (isWanted && hasCome(player))
            {
                arriving.add(player);
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (isTaken && savedProgress.isOfLevel(this))
        {
            kept.put("taken", true);
        }
        else if (isWanted)
        {
            kept.put(Wanted, nearness);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.has(Wanted))
        {
            savedDeeds.endAfterLoading(this, () => waitOn(kept.number(Wanted)));
        }
        else
        {
            take();
        }
    }

    protected override string? FindGap(NameScope level) =>
        allHere.Listeners.Count == 0 ? "leads nowhere: its `allHere` calls nobody" : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnFrame()
    {
        if (isWanted)
        {
            look();
        }
    }

    protected override void OnStep() => arriving.brake(Standstill);

    protected override void OnDisable() => giveUp();

    /// <summary>Whoever isn't here knows by now that he is waited for.</summary>
    private void waitOn(float distance)
    {
        (isWanted, nearness) = (true, distance);
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (!hasCome(player))
            {
                told.Add(player);
            }
        }
    }

    private void look()
    {
        int here = 0, missing = 0, playing = 0;
        bool isAnybodyGettingUp = false;
        foreach (playerController player in localPlayers.In(Scene))
        {
            isAnybodyGettingUp |= player is { isDown: true, isDead: false } && isNear(player);
            here += hasCome(player) ? 1 : 0;
            missing += !hasCome(player) && canCome(player) ? 1 : 0;
            playing += canCome(player) ? 1 : 0;
        }

        if (here == 0 && isAnybodyGettingUp)
        {
            return;
        }

        if (here == 0 || (missing == 0 && !(playing > 1 && isAnybodyKept())))
        {
            giveUp();
            if (here > 0)
            {
                savedDeeds.count(this);
                take();
            }

            return;
        }

        foreach (playerController player in localPlayers.In(Scene))
        {
            if (!told.Contains(player) && (hasCome(player) ? !isBusy(player) : canCome(player)))
            {
                told.Add(player);
                tell(player);
            }
        }
    }

    /// <summary>Nobody is taken away from what he does here, nor before he has read that it goes on.</summary>
    private bool isAnybodyKept()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (hasCome(player) && canCome(player) && !waiting.Contains(player) && isBusy(player))
            {
                earliest = Time.Now + SecondsOfWarning;
                told.Remove(player);
                if (!kept.Contains(player))
                {
                    kept.Add(player);
                }
            }
        }

        return Time.Now < earliest;
    }

    private void tell(playerController player)
    {
        (string words, float seconds) = !hasCome(player) ? (Calls, SecondsOfCall)
            : kept.Contains(player) ? (Warns, SecondsOfWarning) : (Waits, 0f);
        if (words == Waits)
        {
            waiting.Add(player);
        }

        player.Get<usingDevicesSystem>()?.checkShowObjectMessage(words, seconds);
    }

    private void take()
    {
        isTaken = true;
        allHere.Raise();
    }

    private void giveUp()
    {
        isWanted = false;
        arriving.clear();
        foreach (playerController player in localPlayers.In(Scene))
        {
            deviceMessage? messages = player.Get<usingDevicesSystem>()?.messages;
            messages?.endObjectMessage(Waits);
            messages?.endObjectMessage(Calls);
            messages?.endObjectMessage(Warns);
        }

        told.Clear();
        waiting.Clear();
        kept.Clear();
        earliest = 0.0;
    }

    private bool hasCome(playerController player) => !player.isDown && isNear(player);

    private bool isNear(playerController player) =>
        Vector3.DistanceSquared(player.Transform.Position, Transform.Position) < nearness * nearness;

    /// <summary>Nobody waits for the dead, who begin the next level alive, nor for somebody who has gone with his gamepad.</summary>
    private static bool canCome(playerController player) =>
        !player.isDead && player.playerInput is not { isInHands: false };

    /// <summary>He talks, reads, watches a film, or has his hands at a device. Whoever drives can go on.</summary>
    private static bool isBusy(playerController player) =>
        player.activity.occupations.isTakenBeside(claims.menus | claims.hud, claims.driving | claims.dead);
}
