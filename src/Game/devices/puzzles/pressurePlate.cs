namespace Tarnwick.Game;

/// <summary>
/// A floor plate that sinks under what lies on it. The plate is a body of its own, kept up by its own joint; players are too light for it.
/// The trigger on this object lies above the plate.
/// </summary>
public sealed class pressurePlate : Zone<Rigidbody>, ISavedProgress
{
    private const float SecondsToForget = 1f;

    /// <summary>In a loaded game what lies on it has yet to press it down.</summary>
    private const float SecondsToSink = 2f;

    private readonly List<Collider> frame = [];

    /// <summary>
    /// Metres over the final position at which it is up again. Wheels make it tremble round the height at which it counts as pressed.
    /// </summary>
    private float releaseHeight;
    private double usedUntil = double.NegativeInfinity;
    private bool activeFunctionCalled;
    private double sunkAt = double.NegativeInfinity;

    /// <summary>What sinks.</summary>
    public SceneObject? plate;

    /// <summary>As deep as this it counts as pressed.</summary>
    public Transform? finalPosition;

    /// <summary>Metres above it that count too.</summary>
    public float minDistance;

    /// <summary>Pressed.</summary>
    public SceneEvent unlockFunctionCall = new();

    /// <summary>Up again.</summary>
    public SceneEvent lockFunctionCall = new();

    void ISavedProgress.write(savedValues kept)
    {
        if (activeFunctionCalled)
        {
            kept.put("pressed", true);
        }
    }

    /// <summary>Only what was pressed kept something.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        activeFunctionCalled = true;
        sunkAt = Time.Now + SecondsToSink;
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!plate.IsAlive() || !finalPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: pressurePlate needs `plate` and `finalPosition`");
            Enabled = false;
            return;
        }

        releaseHeight = MathF.Max(minDistance, (minDistance + heightOf(plate.Transform, finalPosition)) * 0.5f);
        List<Collider> own = [];
        plate.GetInChildren(own);
        Object.GetInChildren(frame);
        frame.RemoveAll(part => part.IsTrigger || own.Contains(part));
        own.ForEach(PassFrame);
    }

    protected override void OnFrame()
    {
        if (Inside.Length > 0)
        {
            usedUntil = Time.Now + SecondsToForget;
        }
        else if (!activeFunctionCalled && Time.Now > usedUntil)
        {
            return;
        }

        bool isPressed = plate.IsAlive() && finalPosition.IsAlive()
            && heightOf(plate.Transform, finalPosition) < (activeFunctionCalled ? releaseHeight : minDistance);
        if (isPressed != activeFunctionCalled && (isPressed || Time.Now > sunkAt))
        {
            activeFunctionCalled = isPressed;
            savedDeeds.count(this);
            (isPressed ? unlockFunctionCall : lockFunctionCall).Raise();
        }
    }

    /// <summary>Else a crate that lies half on the frame would rest there instead of pressing.</summary>
    protected override void OnEntered(Rigidbody who)
    {
        List<Collider> parts = [];
        who.Object.GetInChildren(parts);
        parts.ForEach(PassFrame);
    }

    private float heightOf(Transform sinking, Transform end) => Vector3.Dot(sinking.Position - end.Position, Transform.Up);

    private void PassFrame(Collider part) => frame.ForEach(side => part.Ignore(side));

    protected override Rigidbody? Identify(Collider other) =>
        other.Body is { } body && body.Object != plate && (applyDamage.getCharacterOrVehicle(body.Object) ?? body.Object).Tag != "Player"
            ? body : null;
}
