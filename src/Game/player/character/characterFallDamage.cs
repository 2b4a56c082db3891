namespace Tarnwick.Game;

/// <summary>Falls that hurt.</summary>
public sealed class characterFallDamage : characterPart
{
    /// <summary>Landing at less than this many metres a second never hurts.</summary>
    private const float HarmlessSpeed = 15f;

    /// <summary>Only an impact takes so much speed in one step.</summary>
    private const float Blow = 4f;

    /// <summary>Seconds in which whoever hits an edge slides off it and finds the ground.</summary>
    private const float SlideSeconds = 0.5f;

    public bool damageFallEnabled;

    /// <summary>Shorter falls don't hurt, in seconds.</summary>
    public float maxTimeInAirDamage;
    public float fallindDamageMultiplier;
    public bool callEventOnFallDamage;
    public float minDamageToCallFunction;
    public SceneEvent eventOnFallDamage = new();

    /// <summary>Metres that anybody may fall unhurt, with some to spare.</summary>
    internal float harmlessHeight => HarmlessSpeed * HarmlessSpeed * 0.45f / MathF.Max(Owner.fall.acceleration, 0.1f);

    private Vector3 landingVelocity;
    private Vector3 lastPlaceInAir;
    private double lastTimeFree;

    /// <summary>The ground, or an edge above it, has stopped the body before the landing is seen.</summary>
    internal void rememberFall(Vector3 velocity)
    {
        bool isStopped = Vector3.Dot(velocity - landingVelocity, Owner.fall.currentNormal) > Blow;
        if (!isStopped || Time.Now > lastTimeFree + SlideSeconds)
        {
            landingVelocity = velocity;
            lastTimeFree = Time.Now;
        }

        lastPlaceInAir = Transform.Position;
    }

    /// <summary>Somebody has put the character at rest: what it fell before is over.</summary>
    internal void forgetFall() => landingVelocity = Vector3.Zero;

    internal void checkFallDamage()
    {
        float timeInAir = MathF.Abs(Time.Since(Owner.fall.lastTimeFalling));
        float speed = findLandingSpeed();

        // Somebody who was caught in the fall and put on the ground elsewhere hasn't hit it.
        bool isPutHere = Vector3.Distance(Transform.Position, lastPlaceInAir) > (landingVelocity.Length() * Time.Delta) + 0.5f;
        bool isHarmless = isPutHere || Owner.floating.gravityPowerActive || timeInAir <= maxTimeInAirDamage || speed <= HarmlessSpeed;
        if (!damageFallEnabled || isHarmless || !Owner.healthManager.IsAlive() || Owner.healthManager.dead)
        {
            return;
        }

        float damage = MathF.Min(timeInAir * speed * fallindDamageMultiplier, Owner.healthManager.healthAmount);
        Owner.healthManager.setDamage(
            damage, -landingVelocity.Normalized(), Transform.Position + Transform.Up, Object, Object,
            damageConstant: false, searchClosestWeakSpot: false);
        if (callEventOnFallDamage && damage >= minDamageToCallFunction)
        {
            eventOnFallDamage.Raise();
        }
    }

    /// <summary>
    /// Whoever was thrown far lands as softly as after a jump from that height: only its own pace along the ground counts.
    /// </summary>
    private float findLandingSpeed()
    {
        Vector3 fall = landingVelocity.Along(Owner.fall.currentNormal);
        float pace = MathF.Min((landingVelocity - fall).Length(), Owner.fall.currentAirSpeed);
        return new Vector2(fall.Length(), pace).Length();
    }
}
