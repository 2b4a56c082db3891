namespace Tarnwick.Game;

/// <summary>What makes a vehicle move, or turn, as its driver wishes. Each vehicle has one, on its topmost object.</summary>
public abstract class vehicleKind : Component
{
    internal const string UsualSteering = "Move and steer", UsualKeys = "Walk";

    [Partner] public vehicleHUDManager? hudManager { get => field.OrNull(); set; }

    /// <summary>The driver's devices.</summary>
    [Partner] public inputActionManager? actionManager { get => field.OrNull(); set; }

    private bool isIncomplete;

    /// <summary>Somebody is at the wheel.</summary>
    public bool driving { get; private set; }

    /// <summary>What its driver reads beside the keys for walking; empty where they do nothing.</summary>
    internal virtual string Steering => UsualSteering;

    /// <summary>Those keys, as a <see cref="keyHint"/> names them.</summary>
    internal virtual string SteeringKeys => UsualKeys;

    /// <summary>It flies, or hangs on a rail: it needs no ground.</summary>
    internal virtual bool IsHeldUp => false;

    /// <summary>Its pilot comes down from the air, and looks for a place to land on.</summary>
    internal virtual bool IsLanding => false;

    /// <summary>What it stands, swims or floats on.</summary>
    internal virtual LayerMask Bearing => hudManager?.layer ?? default;

    /// <summary>Whoever sits in it is only its guest.</summary>
    protected bool drivesItself => hudManager is { usedByAI: true };

    /// <summary>
    /// Somebody got on the driver's seat or left it; to be called once too often does no harm. A vehicle without a hub changes over each
    /// time.
    /// </summary>
    [ActsOnce]
    public void changeVehicleState()
    {
        bool isDriven = hudManager.IsAlive() ? hudManager.usedByAI || hudManager.isVehicleBeingDriven() : !driving;
        if (isDriven != driving && !isIncomplete)
        {
            driving = isDriven;
            OnDriverChanged();
        }
    }

    /// <summary>The vehicle is destroyed: it never moves by itself again.</summary>
    public virtual void disableVehicle() => Enabled = false;

    protected abstract void OnDriverChanged();

    /// <summary>Says what it lacks, and leaves alone whoever sits in it.</summary>
    protected void GiveUp(string lack)
    {
        Scene.Log.Error($"{Object.Path}: {GetType().Name} has no {lack}");
        isIncomplete = true;
        Enabled = false;
    }

    /// <summary>Follows its vehicle, also where the level says nothing.</summary>
    protected override void OnCreate()
    {
        if (hudManager.IsAlive())
        {
            Answer(hudManager.changeVehicleStateEvent, changeVehicleState);
        }
    }

    /// <summary>Listens to an event, unless the level wired the same answer already.</summary>
    protected void Answer(SceneEvent happening, Action answer)
    {
        if (!isWired(happening, answer))
        {
            happening.Add(answer);
        }
    }

    /// <inheritdoc cref="Answer(SceneEvent, Action)"/>
    protected void Answer<T>(SceneEvent<T> happening, Action<T> answer)
    {
        if (!isWired(happening, answer))
        {
            happening.Add(answer);
        }
    }

    private bool isWired(SceneEventBase happening, Delegate answer) =>
        happening.Listeners.Any(wire => (wire.Target == this || wire.Target == Object) && wire.Operation == answer.Method.Name);
}
