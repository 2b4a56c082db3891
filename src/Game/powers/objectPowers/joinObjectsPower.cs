namespace Tarnwick.Game;

/// <summary>
/// Marks two things, one after the other, which then fly together. A wall or a lift stays where it is and draws the other.
/// </summary>
public sealed class joinObjectsPower : aimedPower, ISavedProgress
{
    private joinEnd? first;
    private joinEnd? second;
    private double lastTimeJoined;

    /// <summary>For each kilogram.</summary>
    public float joinObjectsForce = 40f;

    /// <summary>Seconds after which they are let go if they haven't met.</summary>
    public float timeToRemoveJoin = 5f;
    public float extraForceOnVehicles = 1f;
    public bool useForceMode;
    public ForceMode forceModeObject1 = ForceMode.Force;
    public ForceMode forceModeObject2 = ForceMode.Force;

    /// <summary>Shines on what is marked, and reaches for the other.</summary>
    public SceneObject? impactParticles;
    public AudioClip? markSound;

    /// <summary>They are on their way to each other.</summary>
    public bool joinObjects => second != null;

    /// <summary>What is marked waits for the other. What flew has arrived in a loaded game, or fallen.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (!joinObjects)
        {
            first?.write(kept);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => first = joinEnd.read(kept, Scene, impactParticles);

    protected override void OnCreate() => savedProgress.restore(this);

    private protected override bool cast()
    {
        forgetLost();
        if (joinObjects)
        {
            lastTimeJoined = Time.Now;
            return true;
        }

        if (!aim(out RayHit hit) || first?.contains(hit.Object) == true)
        {
            return false;
        }

        flash();
        var marked = new joinEnd(hit, impactParticles);
        Get<AudioSource>()?.PlayOnce(markSound);
        if (first == null)
        {
            first = marked;
            return true;
        }

        (second, lastTimeJoined) = (marked, Time.Now);
        first.begin(Object, second.thing);
        second.begin(Object, first.thing);
        return true;
    }

    protected override void OnStep()
    {
        if (!joinObjects)
        {
            return;
        }

        forgetLost();
        if (first == null || second == null || Time.Now > lastTimeJoined + timeToRemoveJoin || !(first.isLoose || second.isLoose)
            || first.hasTouched || second.hasTouched || first.hasDied || second.hasDied)
        {
            end();
            return;
        }

        Vector3 one = first.target, other = second.target;
        first.pull(other, forceOn(first), useForceMode ? forceModeObject1 : ForceMode.Force);
        second.pull(one, forceOn(second), useForceMode ? forceModeObject2 : ForceMode.Force);
    }

    protected override void OnDisable() => end();

    private float forceOn(joinEnd thing) => joinObjectsForce * (thing.isVehicle ? extraForceOnVehicles : 1f);

    /// <summary>What broke or vanished joins nothing.</summary>
    private void forgetLost()
    {
        if (first?.isAlive == false || second?.isAlive == false)
        {
            end();
        }
    }

    private void end()
    {
        first?.end();
        second?.end();
        (first, second) = (null, null);
    }
}
