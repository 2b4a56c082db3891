namespace Tarnwick.Game;

/// <summary>Turns by an angle, rests, and turns again.</summary>
[Order(-30)]
public sealed class rotatingPlatform : Component
{
    public bool rotationActive = true;

    /// <summary>Seconds that a turn takes.</summary>
    public float rotationSpeed;

    /// <summary>Seconds between two turns.</summary>
    public float rotationDelay;

    /// <summary>Degrees.</summary>
    public float rotationAmount;

    /// <summary>As the platform sees it.</summary>
    public Vector3 rotationAxis;

    private Mover? mover;
    private Quaternion start;
    private float turned;
    private float rest;
    private bool turns;

    /// <summary>Begins a turn from here.</summary>
    public void rotatePlatform()
    {
        start = Transform.LocalRotation;
        turned = rest = 0f;
        turns = true;
    }

    public void setRotationActiveState(bool state)
    {
        rotationActive = state;
        if (state)
        {
            rotatePlatform();
        }
        else
        {
            stopRotation();
        }
    }

    public void stopRotation() => turns = false;

    protected override void OnStart()
    {
        mover = Mover.Of(Object);
        if (rotationActive)
        {
            rotatePlatform();
        }
    }

    protected override void OnStep()
    {
        if (!turns)
        {
            return;
        }

        if (rest > Time.Delta * 0.5f)
        {
            rest -= Time.Delta;
            return;
        }

        float next = rotationSpeed > 0f ? turned + (Time.Delta / rotationSpeed) : 1f;
        next = next > 0.9999f ? 1f : next;
        Quaternion turn = Rotation.Normalize(start * Rotation.AngleAxis(rotationAmount * next, rotationAxis.Normalized()));
        if (!mover!.TurnTo(turn))
        {
            return;
        }

        turned = next;
        if (turned >= 1f)
        {
            (start, turned, rest, turns) = (turn, 0f, rotationDelay, rotationActive);
        }
    }
}
