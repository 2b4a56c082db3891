namespace Tarnwick.Game;

/// <summary>A friend whom a player shoots, strikes or throws about says what he thinks of it, and of how he drives.</summary>
public sealed partial class complaints : Component, IFeelsHits
{
    /// <summary>Metres from which one hears him.</summary>
    private const float Earshot = 18f;

    /// <summary>Seconds between two of them: nobody answers each bullet.</summary>
    private const float Patience = 5f;

    /// <summary>Of a full life. What flows, as poison does, isn't felt as blows.</summary>
    private const float LeastShare = 0.01f;

    /// <summary>He says them in turn.</summary>
    public List<string> words = ["Hey! What was that for?", "Mind what you do!", "Not again! Leave me alone."];
    public float seconds = 3f;

    [Part] internal readonly passengerWords ride = new();

    private int said;
    private double saidAt = double.NegativeInfinity;
    private playerController? body;

    bool IFeelsHits.feelsHarmlessHits => true;

    public void feelHit(in hitNews hit)
    {
        if (hit.share >= LeastShare && hit.attacker is { } attacker && attacker != Object && isPlayers(attacker))
        {
            speak();
        }
    }

    /// <summary>To all players who are near enough, unless he has just done so.</summary>
    [ActsOnce]
    public void speak() => say(words);

    /// <param name="waits">Until others have finished; else he interrupts them.</param>
    internal void say(List<string> lines, bool waits = false)
    {
        if (lines.Count == 0 || Time.Now < saidAt + Patience || applyDamage.checkIfDead(Object))
        {
            return;
        }

        saidAt = Time.Now;
        speech voice = Object.GetOrAdd<speech>();
        string complaint = lines[said++ % lines.Count], line = $"{voice.speaker}: {complaint}";
        voice.say(complaint);
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (Vector3.Distance(player.Transform.Position, Transform.Position) > Earshot)
            {
                continue;
            }

            if (waits)
            {
                player.Get<usingDevicesSystem>()?.messages.hear(line, seconds);
            }
            else
            {
                player.Get<usingDevicesSystem>()?.checkShowObjectMessage(line, seconds);
            }
        }
    }

    protected override void OnStart() => body = Get<playerController>();

    /// <summary>Whoever is thrown flies, lands hard and gets up by one and the same push: he has said what he thinks of it.</summary>
    protected override void OnFrame()
    {
        if (Time.Now < saidAt + Patience && body is { isDown: true })
        {
            saidAt = Time.Now;
        }

        if (body.IsAlive())
        {
            ride.watch(body);
        }
    }

    /// <summary>Himself, or what he drives.</summary>
    private bool isPlayers(SceneObject attacker)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.Object == attacker || (player.driving && player.getCurrentVehicle() == attacker))
            {
                return true;
            }
        }

        return false;
    }
}
