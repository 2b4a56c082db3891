/*
 * Sends an ejected shell on its way with a push, a random spin and a sound clip. OnCreate finds
 * the parts that were not assigned, so it has to run before setShellValues, which skips whatever
 * part is still missing.
 */
namespace Tarnwick.Game;

/// <summary>An empty shell that a weapon throws out.</summary>
public sealed class weaponShellSystem : Component
{
    public Rigidbody? mainRigidbody;
    public Collider? mainCollider;

    /// <summary>Gets the sound that the shell makes when it falls.</summary>
    public AudioSource? mainAudioSource;
    public bool addRandomRotationToShells = true;

    /// <summary>From and to, for each axis.</summary>
    public Vector2 randomRotationXRange = new(-20f, 20f);
    public Vector2 randomRotationYRange = new(-20f, 20f);
    public Vector2 randomRotationZRange = new(-20f, 20f);

    /// <summary>0 gives no spin.</summary>
    public float randomRotationMultiplier;

    public void setShellValues(Vector3 forceDirection, Collider? playerCollider, AudioClip? clipToUse)
    {
        if (mainRigidbody.IsAlive())
        {
            // Motion left from before would add to the push.
            mainRigidbody.Velocity = mainRigidbody.AngularVelocity = Vector3.Zero;
            mainRigidbody.ComeOff(playerCollider.OrNull()?.Object);
            mainRigidbody.AddPush(forceDirection);
            if (addRandomRotationToShells)
            {
                // Each axis draws its own value: a range of -20 to 20 with a multiplier of 2 gives
                // a torque between -40 and 40.
                var spin = new Vector3(choose(randomRotationXRange), choose(randomRotationYRange), choose(randomRotationZRange));
                mainRigidbody.AddTorque(spin * randomRotationMultiplier);
            }
        }

        if (mainCollider.IsAlive() && playerCollider.IsAlive())
        {
            // Keeps the shell from bouncing off its bearer.
            mainCollider.Ignore(playerCollider);
        }

        if (clipToUse != null)
        {
            // Only sets the clip and starts nothing; a null clip leaves the source's own in place.
            mainAudioSource.OrNull()?.Clip = clipToUse;
        }
    }

    protected override void OnCreate()
    {
        // Parts that were assigned by hand win over those found on the object.
        mainRigidbody = mainRigidbody.OrNull() ?? Get<Rigidbody>();
        mainCollider = mainCollider.OrNull() ?? Get<Collider>();
        mainAudioSource = mainAudioSource.OrNull() ?? Get<AudioSource>();
    }

    private float choose(Vector2 range) => Scene.Random.Range(range.X, range.Y);
}
