namespace Tarnwick.Game;

/// <summary>What a friend says who rides along with somebody: when they leap, when they are attacked, and when he falls out.</summary>
public sealed class passengerWords : ComponentPart<complaints>
{
    /// <summary>Seconds in the air, which is more than a hump in the road.</summary>
    private const float Leap = 0.65f;

    /// <summary>Seconds between two leaps that are worth a word.</summary>
    private const float Patience = 30f;

    /// <summary>The same for blows and shots at the car.</summary>
    private const float Composure = 12f;

    /// <summary>Seconds after he left his seat in which a fall has to do with that.</summary>
    private const float Fall = 0.5f;

    /// <summary>He says them in turn.</summary>
    public List<string> wordsInLeap = ["We're flying!", "Not again!", "Hold on to something!"];
    public List<string> wordsWhenAttacked = ["They're after us! Drive!", "Mind the car! Get us away!", "Go, go, before it bursts!"];
    public List<string> wordsWhenThrownOut = ["Next time, brake first!", "A word before you jump, please!", "I liked that seat."];

    private bool rides;
    private double leftAt = double.NegativeInfinity;
    private double leaptAt = double.NegativeInfinity;
    private double attackedAt = double.NegativeInfinity;

    /// <summary>Somebody is at the vehicle in which he sits.</summary>
    internal void feelAttack()
    {
        if (Time.Now > attackedAt + Composure)
        {
            attackedAt = Time.Now;
            Owner.say(wordsWhenAttacked);
        }
    }

    /// <summary>In each frame.</summary>
    internal void watch(playerController body)
    {
        bool rode = rides;
        rides = body.occupation.isInVehicle;
        leftAt = rode && !rides ? Time.Now : leftAt;
        if (rides && Time.Now > leaptAt + Patience
            && body.getCurrentVehicle().OrNull()?.Get<wheeledVehicle>() is { leap.secondsInAir: > Leap, driving: true })
        {
            leaptAt = Time.Now;
            Owner.say(wordsInLeap, waits: true);
        }
        else if (!rides && Time.Now < leftAt + Fall && body.isDown)
        {
            leftAt = double.NegativeInfinity;
            Owner.say(wordsWhenThrownOut);
        }
    }
}
