/*
 * Carries a rider on a carriage from initialPosition to finalPosition and sends the carriage back
 * empty. Every start and stop ends in the private changeZiplineState, which sets usingZipline,
 * attaches or releases the rider, resets the speed and restarts moveCarriage. That routine picks
 * its end by usingZipline, and on arrival it calls changeZiplineState(false), which begins the way
 * back. Meanwhile OnFrame alters speed by the rider's push, and the routine reads it at its next
 * step.
 */
namespace Tarnwick.Game;

/// <summary>
/// A cable with a carriage that takes a character along. Using it once more on the way lets go with a leap. Tell it first who rides, by
/// <see cref="setCurrentPlayer"/>.
/// </summary>
public sealed partial class zipline : Component, ISavedProgress
{
    public IKZiplineInfo IKZipline = new();
    public Transform? initialPosition;
    public Transform? finalPosition;

    /// <summary>The carriage; the rider hangs on it.</summary>
    public Transform? movingTransform;

    /// <summary>Heard during the ride.</summary>
    public AudioSource? rideSound;
    /// <summary>
    /// Both the level's setting and the speed of the moment; originalSpeed keeps the setting.
    /// </summary>
    public float speed;
    public float minSpeed;

    /// <summary>Left out, nobody gets faster than at the start.</summary>
    public float maxSpeed;

    /// <summary>Metres a second, and by how many it slows down each second, before its end.</summary>
    private const float ArrivalSpeed = 2f;
    private const float Brake = 24f;

    [Part] internal readonly ziplineCable cable = new();
    [Part] internal readonly ziplineRider rider = new();

    private Routine? movement;
    private float originalSpeed;
    /// <summary>
    /// Set by the first start or stop, and never cleared; until then OnEnable leaves the carriage
    /// where the level put it.
    /// </summary>
    private bool hasLeft;
    private savedValues? loaded;

    public bool usingZipline { get; private set; }

    /// <summary>The field that the level left out, if any: then nobody can ride.</summary>
    internal string? missing => !initialPosition.IsAlive() ? nameof(initialPosition) : !finalPosition.IsAlive() ? nameof(finalPosition)
        : !movingTransform.IsAlive() ? nameof(movingTransform) : null;

    /// <summary>Begins the ride, or ends it on the way.</summary>
    [ActsOnce]
    public void activateZipLine()
    {
        // A ride under way gets past this, so that the rider can still get off when an end or the
        // carriage has gone.
        if (missing != null && !usingZipline)
        {
            return;
        }

        if (!rider.isThere)
        {
            Scene.Log.Error($"{Object.Path}: zipline has no rider; call setCurrentPlayer first");
            return;
        }

        // During a ride somebody else's request is refused; before it, an unconnected cable is.
        if (usingZipline ? rider.isAskedByOther : !cable.ziplineConnected)
        {
            return;
        }

        bool isStoppedByPlayer = usingZipline;
        changeZiplineState(!usingZipline, isStoppedByPlayer);
    }

    /// <summary>
    /// A stop through here gives the rider no leap.
    /// </summary>
    [ActsOnce]
    public void changeZiplineState(bool state) => changeZiplineState(state, isStoppedByPlayer: false);

    [ActsOnce]
    public void checkZiplineMovement()
    {
        // The old routine must end first, or two would pull the carriage, perhaps towards
        // different ends.
        StopRoutine(movement);
        movement = missing == null ? StartRoutine(moveCarriage()) : null;
    }

    /// <summary>Whoever rides it rides on in a loaded game.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (usingZipline && rider.saveID > 0)
        {
            kept.put("rider", rider.saveID);
            kept.put("carriage", movingTransform!.Position);
            kept.put("speed", speed);
        }
    }

    /// <summary>
    /// Only keeps the values; goOn uses them in OnFrame, once OnStart has noted originalSpeed and
    /// turned the carriage.
    /// </summary>
    void ISavedProgress.read(savedValues kept) => loaded = kept;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override string? FindGap(NameScope level) => speed == 0f ? "takes nobody along without a `speed`" : null;

    protected override void OnStart()
    {
        originalSpeed = speed;
        if (missing is { } field)
        {
            Scene.Log.Error($"{Object.Path}: zipline needs `{field}`; it is switched off");
            Enabled = false;
            return;
        }

        Vector3 up = movingTransform!.Up;
        // Turns the carriage about its own up only, so a sloping cable doesn't tilt it. Its
        // forward is later the direction of the leap.
        movingTransform.Rotation = Rotation.Look((finalPosition!.Position - movingTransform.Position).OnPlane(up), up);
        cable.start();
    }

    protected override void OnFrame()
    {
        goOn();
        if (!usingZipline)
        {
            return;
        }

        if (!rider.isThere || missing != null)
        {
            changeZiplineState(false);
            return;
        }

        // The outer Max keeps the limits in order for Clamp: with minSpeed 4 and maxSpeed 3 the
        // top is 4. With maxSpeed 0 and an original speed of 10 it is 10.
        float fastest = MathF.Max(minSpeed, maxSpeed > 0f ? maxSpeed : originalSpeed);
        // The push changes the speed in proportion: at 10 and a frame of 0.02 seconds, forward
        // gives 10.2 and backward 9.8.
        speed = Maths.Clamp(speed * (1f + (MathF.Sign(rider.push) * Time.Delta)), minSpeed, fastest);
    }

    /// <summary>The carriage may have been on its way back.</summary>
    protected override void OnEnable()
    {
        if (hasLeft)
        {
            checkZiplineMovement();
        }
    }

    protected override void OnDisable()
    {
        if (usingZipline)
        {
            changeZiplineState(false);
        }
    }

    private void goOn()
    {
        if (loaded is not { } kept)
        {
            return;
        }

        // Cleared before the search, so the saved ride is tried once, even if its rider isn't
        // found.
        loaded = null;
        if (localPlayers.In(Scene).find(kept.whole("rider")) is { } player)
        {
            rider.setCurrentPlayer(player.Object);
            changeZiplineState(true);
            // Must follow changeZiplineState, which puts the carriage at the start and resets the
            // speed.
            movingTransform!.Position = kept.vector("carriage");
            speed = kept.number("speed");
        }
    }

    private void changeZiplineState(bool state, bool isStoppedByPlayer)
    {
        // Only a start can be refused; a stop must go through even when the rider or a transform
        // has gone.
        if (state && (missing != null || !rider.isThere))
        {
            return;
        }

        usingZipline = state;
        hasLeft = true;
        if (state)
        {
            rideSound.OrNull()?.Play();
            // A new ride begins at the start even if the carriage was still on its way back, and
            // the rider is attached only once it is there.
            movingTransform!.Position = initialPosition!.Position;
            rider.attach(movingTransform);
        }
        else
        {
            rideSound.OrNull()?.Stop();
            // A leap goes at twice the present speed, so 10 gives 20 along the carriage's forward.
            // This has to come before speed is reset below.
            rider.release(isStoppedByPlayer && missing == null ? movingTransform!.Forward * (speed * 2f) : Vector3.Zero, speed);
        }

        // Empty on its way back, it passes over people who want something else.
        cable.setUsable(state || (Enabled && cable.isUsedFromItsStart));
        speed = MathF.Max(originalSpeed, minSpeed);
        checkZiplineMovement();
    }

    private IEnumerator<Wait> moveCarriage()
    {
        // Chosen once for each run, which is why a change of usingZipline has to restart the
        // routine.
        Transform end = usingZipline ? finalPosition! : initialPosition!;
        float left = Vector3.Distance(movingTransform!.Position, end.Position);
        while (left >= 0.1f)
        {
            // The highest speed from which braking still reaches ArrivalSpeed at the end: 2 metres
            // away it is the root of 4 + 96, or 10. A carriage at 10 therefore slows down over its
            // last 2 metres.
            float arriving = MathF.Sqrt((ArrivalSpeed * ArrivalSpeed) + (2f * Brake * left));
            movingTransform.Position = Maths.MoveTowards(movingTransform.Position, end.Position, Time.Delta * MathF.Min(speed, arriving));
            rider.hang();
            yield return Wait.NextFrame;
            left = Vector3.Distance(movingTransform.Position, end.Position);
        }

        if (usingZipline)
        {
            // This stops the very routine that is running and starts another for the way back, so
            // nothing may follow it here.
            changeZiplineState(false);
        }
        else
        {
            cable.setUsable(Enabled);
        }
    }

    /// <summary>
    /// The lists start empty and each position may be null, so whoever reads them has to check.
    /// </summary>
    public sealed class IKZiplineInfo
    {
        public List<IKGoalsZiplinePositions> IKGoals = [];
        public List<IKHintsZiplinePositions> IKHints = [];
        public Transform? bodyPosition;
    }

    public sealed class IKGoalsZiplinePositions
    {
        public string Name = "";
        public IkGoal limb;
        public Transform? position;
    }

    public sealed class IKHintsZiplinePositions
    {
        public string Name = "";
        public IkHint limb;
        public Transform? position;
    }
}
