/*
 * Turns a platform through an angle, waits, and begins again from where it ended. OnStep counts
 * down `rest`, then advances `turned`, and turnAt makes the rotation from `start` and that share.
 * When a turn is complete another follows only if rotationActive is set, so with it off
 * rotatePlatform gives a single turn. A saved state is restored before OnStart, which then begins
 * no turn of its own.
 */
namespace Tarnwick.Game;

/// <summary>Turns by an angle, rests, and turns again.</summary>
[Order(-30)]
public sealed class rotatingPlatform : Component, ISavedProgress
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
    /// <summary>
    /// Share of the present turn that is done, from 0 to 1.
    /// </summary>
    private float turned;
    private float rest;
    private bool turns;
    private bool isLoaded;

    /// <summary>Perhaps while it slept.</summary>
    private bool wasTold;

    /// <summary>Begins a turn from here.</summary>
    [ActsOnce]
    public void rotatePlatform()
    {
        start = Transform.LocalRotation;
        turned = rest = 0f;
        turns = wasTold = true;
    }

    /// <summary>
    /// Switching off stops in mid-turn, and switching on begins a whole new one: a turn of 90
    /// degrees stopped at 30 then ends at 120.
    /// </summary>
    [ActsOnce]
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

    [ActsOnce]
    public void stopRotation() => (turns, wasTold) = (false, true);

    void ISavedProgress.write(savedValues kept)
    {
        if (mover != null || wasTold)
        {
            kept.put("start", mover != null ? start : Transform.LocalRotation);
            kept.put("turned", turned);
            kept.put("rest", rest);
            kept.put("turns", turns);
            kept.put("active", rotationActive);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        isLoaded = true;
        (start, turned, rest) = (kept.turn("start"), Maths.Clamp01(kept.number("turned")), kept.number("rest"));
        (turns, rotationActive) = (kept.isTrue("turns"), kept.isTrue("active"));
        Transform.LocalRotation = turnAt(turned);
    }

    protected override void OnCreate()
    {
        start = Transform.LocalRotation;
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        mover = Mover.Of(Object);
        if (rotationActive && !isLoaded)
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

        // Half a step of slack keeps a rounding remainder from costing one more step: 0.1 seconds
        // in steps of 0.02 waits five.
        if (rest > Time.Delta * 0.5f)
        {
            rest -= Time.Delta;
            return;
        }

        float next = rotationSpeed > 0f ? turned + (Time.Delta / rotationSpeed) : 1f;
        next = next > 0.9999f ? 1f : next;
        Quaternion turn = turnAt(next);
        // A refused turn leaves `turned` as it was, so the next step tries from the same share.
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

    /// <summary>
    /// Reckoned from `start` each time, so rounding doesn't add up within a turn; 90 degrees at a
    /// share of 0.5 gives 45.
    /// </summary>
    private Quaternion turnAt(float share) =>
        Rotation.Normalize(start * Rotation.AngleAxis(rotationAmount * share, rotationAxis.Normalized()));
}
