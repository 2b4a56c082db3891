/*
 * Spins an object a little each step through its Mover, and on request blends it back to the
 * identity rotation. OnCreate restores a saved game into the transform and OnStart then takes
 * `turn` from there, so that order matters. The public methods only change fields, which OnStep
 * reads when it next runs.
 */
namespace Tarnwick.Game;

/// <summary>Spins.</summary>
[Order(-30)]
public sealed class rotateObjects : Component, ISavedProgress
{
    /// <summary>Degrees a second about each of its own axes, times <see cref="speed"/>.</summary>
    public Vector3 direccion;
    public float speed = 1f;
    public bool rotationEnabled = true;

    /// <summary>Seconds that <see cref="resetRotation"/> takes.</summary>
    public float resetRotationSpeed = 5f;

    private Mover? mover;
    /// <summary>
    /// The last rotation that the mover accepted; the next step builds on it, not on the transform.
    /// </summary>
    private Quaternion turn;
    /// <summary>
    /// Share of the way back, from 0 to 1; at 1 none is under way.
    /// </summary>
    private float reset = 1f;

    [ActsOnce]
    public void enableOrDisableRotation() => rotationEnabled = !rotationEnabled;

    /// <summary>
    /// Compounds: 1 becomes 1.1, then 1.21.
    /// </summary>
    [ActsOnce]
    public void increaseRotationSpeedTenPercentage() => speed += speed * 0.1f;

    [ActsOnce]
    public void setRotationEnabledState(bool state)
    {
        // Otherwise a way back would go on pulling the object towards identity, even with the spin
        // off.
        stopRotation();
        rotationEnabled = state;
    }

    [ActsOnce]
    public void enableRotation() => setRotationEnabledState(true);

    [ActsOnce]
    public void disableRotation() => setRotationEnabledState(false);

    /// <summary>Ends only the way back of <see cref="resetRotation"/>.</summary>
    [ActsOnce]
    public void stopRotation() => reset = 1f;

    /// <summary>Turns back to where no rotation is.</summary>
    [ActsOnce]
    public void resetRotation() => reset = 0f;

    /// <summary>Perhaps the other way round.</summary>
    [ActsOnce]
    public void setRandomDirectionToCurrent() => direccion *= Scene.Random.Range(0f, 1f) < 0.5f ? -1f : 1f;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("turn", Transform.LocalRotation);
        kept.put("spins", rotationEnabled);
        kept.put("axes", direccion);
        kept.put("speed", speed);
        kept.put("reset", reset);
    }

    void ISavedProgress.read(savedValues kept)
    {
        Transform.LocalRotation = kept.turn("turn");
        rotationEnabled = kept.isTrue("spins");
        direccion = kept.vector("axes");
        speed = kept.number("speed");
        reset = kept.number("reset");
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        mover = Mover.Of(Object);
        turn = Transform.LocalRotation;
    }

    protected override void OnStep()
    {
        Quaternion next = rotationEnabled ? Rotation.Normalize(turn * Rotation.Euler(direccion * (speed * Time.Delta))) : turn;
        if (reset < 1f)
        {
            // With 5 seconds and steps of 0.02 this grows by 0.004 a step. The lower limit keeps a
            // time of 0 from dividing by zero.
            reset = MathF.Min(1f, reset + (Time.Delta / MathF.Max(resetRotationSpeed, 0.02f)));
            next = Rotation.Slerp(next, Quaternion.Identity, reset);
        }

        if (mover!.TurnTo(next))
        {
            turn = next;
        }
    }
}
