namespace Tarnwick.Game;

/// <summary>Spins.</summary>
[Order(-30)]
public sealed class rotateObjects : Component
{
    /// <summary>Degrees a second about each of its own axes, times <see cref="speed"/>.</summary>
    public Vector3 direccion;
    public float speed = 1f;
    public bool rotationEnabled = true;

    /// <summary>Seconds that <see cref="resetRotation"/> takes.</summary>
    public float resetRotationSpeed = 5f;

    private Mover? mover;
    private Quaternion turn;
    private float reset = 1f;

    public void enableOrDisableRotation() => rotationEnabled = !rotationEnabled;

    public void increaseRotationSpeedTenPercentage() => speed += speed * 0.1f;

    [Lasts]
    public void setRotationEnabledState(bool state)
    {
        stopRotation();
        rotationEnabled = state;
    }

    public void enableRotation() => setRotationEnabledState(true);

    public void disableRotation() => setRotationEnabledState(false);

    /// <summary>Ends only the way back of <see cref="resetRotation"/>.</summary>
    public void stopRotation() => reset = 1f;

    /// <summary>Turns back to where no rotation is.</summary>
    public void resetRotation() => reset = 0f;

    /// <summary>Perhaps the other way round.</summary>
    public void setRandomDirectionToCurrent() => direccion *= Scene.Random.Range(0f, 1f) < 0.5f ? -1f : 1f;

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
            reset = MathF.Min(1f, reset + (Time.Delta / MathF.Max(resetRotationSpeed, 0.02f)));
            next = Rotation.Slerp(next, Quaternion.Identity, reset);
        }

        if (mover!.TurnTo(next))
        {
            turn = next;
        }
    }
}
