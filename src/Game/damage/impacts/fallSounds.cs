namespace Tarnwick.Game;

/// <summary>Whatever falls or is thrown sounds like what it is made of, the harder the louder, and lower when it is heavy.</summary>
public sealed class fallSounds : ComponentPart<decalManager>
{
    /// <summary>Seconds in which all that one thing touches is one sound.</summary>
    private const double Pause = 0.15;

    /// <summary>Seconds in which things come to rest that a level put a little above their place.</summary>
    private const double Settling = 0.7;

    /// <summary>Metres a second: after a fall of a metre and a half.</summary>
    private const float LeastDustSpeed = 5f;

    /// <summary>In kilograms.</summary>
    private const float LeastDustMass = 6f;

    /// <summary>What was heard in this time; more at once is noise.</summary>
    private readonly (SceneObject? Thing, double Time)[] heard = new (SceneObject?, double)[8];
    private int next;
    private double settled;

    /// <summary>Metres a second; what lands more softly is silent.</summary>
    public float leastFallSpeed = 1.2f;

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst rises where heavy things land that a blast threw up.</summary>
    public SceneObject? fallDust;

    /// <summary>From this on it is as loud as it gets.</summary>
    public float loudestFallSpeed = 8f;

    internal void begin()
    {
        Physics.LeastKnock = leastFallSpeed;
        settled = Time.Now + Settling;
    }

    internal void listen()
    {
        if (Time.Now < settled)
        {
            return;
        }

        foreach (Knock knock in Physics.Knocks)
        {
            sound(knock, knock.One, knock.Other);
            sound(knock, knock.Other, knock.One);
        }
    }

    private static bool canBeHeard(Collider collider) =>
        collider.IsAlive() && collider.Body is { IsKinematic: false } body && body.Get<playSoundOnCollision>() == null
        && body.Get<playerController>() == null && body.Get<vehicleHUDManager>() == null
        && body.Get<projectileSystem>()?.currentProjectileInfo.launchProjectile != false;

    private void sound(Knock knock, Collider falling, Collider ground)
    {
        if (!canBeHeard(falling) || !ground.IsAlive() || Owner.find(falling.Object, knock.Place) is not { } surface)
        {
            return;
        }

        SceneObject thing = applyDamage.getCharacterOrVehicle(falling.Object) ?? falling.Body!.Object;
        if (!isNew(thing))
        {
            return;
        }

        if (fallDust.IsAlive() && knock.Speed > LeastDustSpeed && falling.Body!.Mass > LeastDustMass && ground.Body == null
            && !shallows.IsSurface(ground.Object))
        {
            particleEmitters.Emit(fallDust, decalManager.decalParent(), knock.Place, Physics.UpOf(thing), thing);
        }

        float loudness = Maths.Clamp01(knock.Speed / loudestFallSpeed), mass = falling.Body!.Mass;
        bool isSoft = Owner.find(ground.Object, knock.Place) is { useNoise: false };
        Owner.sounds.play(
            surface, knock.Place, isSoft ? loudness * 0.4f : loudness, Maths.Clamp(1.2f - (0.12f * MathF.Log2(1f + mass)), 0.5f, 1.2f));
    }

    private bool isNew(SceneObject thing)
    {
        foreach ((SceneObject? known, double time) in heard)
        {
            if (known == thing && Time.Now < time + Pause)
            {
                return false;
            }
        }

        // The oldest of them: nobody tells one crate from the next when a whole wall of them comes down.
        if (heard[next].Thing != null && Time.Now < heard[next].Time + Pause)
        {
            return false;
        }

        heard[next] = (thing, Time.Now);
        next = (next + 1) % heard.Length;
        return true;
    }
}
