namespace Tarnwick.Game;

/// <summary>
/// A floor plate that sinks under what lies on it. The plate is a body of its own, kept up by its own joint; players are too light for it.
/// The trigger on this object lies above the plate.
/// </summary>
public sealed class pressurePlate : Component
{
    private const float SecondsToForget = 1f;

    private readonly List<Rigidbody> objects = [];
    private Routine? switching;
    private bool usingPlate;
    private bool activeFunctionCalled;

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

    protected override void OnStart()
    {
        if (!plate.IsAlive() || !finalPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: pressurePlate needs `plate` and `finalPosition`");
            Enabled = false;
            return;
        }

        List<Collider> all = [], own = [];
        Object.GetInChildren(all);
        plate.GetInChildren(own);
        foreach (Collider frame in all.Except(own))
        {
            own.ForEach(part => part.Ignore(frame, true));
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (findWeight(other) is { } weight)
        {
            if (!objects.Contains(weight))
            {
                objects.Add(weight);
            }

            StopRoutine(switching);
            usingPlate = true;
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (findWeight(other) is { } weight)
        {
            objects.Remove(weight);
        }
    }

    protected override void OnFrame()
    {
        if (!usingPlate)
        {
            return;
        }

        // What vanishes on the plate never leaves it.
        objects.RemoveAll(static weight => !weight.IsAlive() || !weight.IsRunning);
        if (objects.Count == 0 && switching is not { IsRunning: true })
        {
            switching = StartRoutine(forget());
        }

        float height = plate.OrNull()?.Transform.Position.Y ?? float.PositiveInfinity;
        bool isPressed = finalPosition.IsAlive() && height < finalPosition.Position.Y + minDistance;
        if (isPressed != activeFunctionCalled)
        {
            activeFunctionCalled = isPressed;
            (isPressed ? unlockFunctionCall : lockFunctionCall).Raise();
        }
    }

    private Rigidbody? findWeight(Collider other) =>
        other.Body is { } body && body.Object.Tag != "Player" && body.Object != plate ? body : null;

    private IEnumerator<Wait> forget()
    {
        yield return Wait.Seconds(SecondsToForget);
        usingPlate = objects.Count > 0;
    }
}
