namespace Tarnwick.Game;

/// <summary>
/// A part of a machine that turns. One of type 1 wants a gear first, see <see cref="putGear"/>: after a full turn by hand it runs by
/// itself, and unlocks the <see cref="electronicDevice"/> on this object.
/// </summary>
public sealed class mechanismPart : Component, ISavedProgress
{
    private const float FullTurn = 350f;
    private const float Notch = 60f;

    private Quaternion lastTurn;
    private float turned;

    /// <summary>In a saved game, where somebody had turned the gear by hand.</summary>
    private Quaternion? keptTurn;

    /// <summary>Off, it waits for <see cref="engaged"/>.</summary>
    public bool enableRotation;
    public Transform? rotor;

    /// <summary>0 just turns, 1 wants a gear. An <see cref="AudioSource"/> beside it clicks while somebody turns that.</summary>
    public int mechanimType;
    public Vector3 rotateDirection;

    /// <summary>Degrees a second.</summary>
    public float speed;

    /// <summary>Where players turn the gear with a pointer.</summary>
    public puzzleSystem? puzzleManager;

    /// <summary>The part runs by itself from now on.</summary>
    public SceneEvent onRunning = new();

    public SceneObject? gear { get; private set; }

    public bool gearActivated { get; private set; }

    public bool rotatoryGearEngaged { get; private set; }

    public void engaged() => enableRotation = true;

    public void setVelocity(float v) => speed = v;

    /// <summary>The gear is in its slot, and can be turned.</summary>
    public void gearRotated(SceneObject newGear)
    {
        gear = newGear;
        newGear.Transform.LocalRotation = keptTurn ?? newGear.Transform.LocalRotation;
        keptTurn = null;
        gearActivated = !rotatoryGearEngaged;
        (lastTurn, turned) = (newGear.Transform.LocalRotation, 0f);

        // So that hands which hold things take it again.
        newGear.Name = "rotatoryGear";
        newGear.Tag = "box";
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (rotatoryGearEngaged)
        {
            kept.put("runs", true);
        }
        else if (gear.IsAlive())
        {
            kept.put("gear turn", gear.Transform.LocalRotation);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        rotatoryGearEngaged = kept.isTrue("runs");
        keptTurn = kept.hasPlace("gear turn") ? kept.turn("gear turn") : null;
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (rotatoryGearEngaged)
        {
            enableRotation = true;
            run();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnFrame()
    {
        if (!enableRotation)
        {
            return;
        }

        if (gearActivated && gear.IsAlive())
        {
            watch(gear);
        }

        if (mechanimType == 0 || rotatoryGearEngaged)
        {
            rotor.OrNull()?.LocalRotation *= Rotation.Euler(rotateDirection * (-speed * Time.Delta));
            if (rotatoryGearEngaged && gear.IsAlive())
            {
                gear.Transform.LocalRotation *= Rotation.Euler(0f, 0f, speed * Time.Delta);
            }
        }
    }

    private void watch(SceneObject turning)
    {
        // About its own axle, however it lies.
        Quaternion turn = turning.Transform.LocalRotation, change = lastTurn.Inverse() * turn;
        float step = Maths.AngleDifference(0f, 2f * MathF.Atan2(change.Z, change.W) * Maths.RadiansToDegrees);
        (lastTurn, turned) = (turn, turned + step);

        // Whoever turns it sees and hears that it is the right thing to do, until it runs.
        rotor.OrNull()?.LocalRotation *= Rotation.Euler(rotateDirection * -step);
        if ((int)(turned / Notch) != (int)((turned - step) / Notch))
        {
            Get<AudioSource>()?.Play();
        }

        if (MathF.Abs(turned) < FullTurn)
        {
            return;
        }

        rotatoryGearEngaged = true;
        puzzleSystem.takeFromHands(turning, puzzleManager);
        run();
    }

    private void run()
    {
        savedDeeds.count(this);
        gearActivated = false;
        gear.OrNull()?.Tag = "Untagged";
        Get<electronicDevice>()?.unlockObject();
        onRunning.Raise();
    }
}
