namespace Tarnwick.Game;

/// <summary>What cars and motorbikes share: gears, the sound of the engine, and what tyres leave on the ground.</summary>
public abstract partial class wheeledVehicle : motorVehicle
{
    [Part] internal readonly gearBox gears = new();
    [Part] internal readonly engineVoice engine = new();
    [Part] internal readonly tyreTraces traces = new();

    /// <summary>Any wheel stands on something.</summary>
    public bool anyOnGround { get; protected set; }

    /// <summary>The throttle that reaches the engine.</summary>
    public float motorInput { get; protected set; }

    internal abstract IReadOnlyList<vehicleWheel> wheels { get; }

    internal abstract wheeledParts bodyParts { get; }

    internal sealed override vehicleParts parts => bodyParts;

    protected override void OnStart()
    {
        bodyParts.boostParticles.OrNull()?.GetInChildren(boostingParticles, includeInactive: true);
        base.OnStart();
        if (bodyParts.COM.IsAlive() && mainRigidbody.IsAlive())
        {
            mainRigidbody.CentreOfMass = mainRigidbody.Transform.ToLocalPoint(bodyParts.COM.Position) * mainRigidbody.Transform.Scale;
        }

        foreach (vehicleWheel wheel in wheels)
        {
            if (!wheel.wheelCollider.IsAlive())
            {
                Scene.Log.Error($"{Object.Path}: the wheel \"{wheel.Name}\" has no Wheel");
                Enabled = false;
                return;
            }

            wheel.prepare();
        }

        traces.prepare();
    }

    internal override void OnEngineStarted()
    {
        base.OnEngineStarted();
        voices.begin(ref bodyParts.skidAudio, bodyParts.skidClip);
    }

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        motorInput = 0f;
    }

    public override void disableVehicle()
    {
        base.disableVehicle();
        traces.end();
    }

    protected override void OnGravityControl(bool isActive)
    {
        if (isActive)
        {
            changeGear(0);
        }
    }

    /// <summary>Throttle, without a forward one while shifting or without fuel.</summary>
    protected void Accelerate()
    {
        axes.moving = axes.verticalAxis != 0f;
        motorInput = ignition.burn() ? changingGear ? MathF.Min(axes.verticalAxis, 0f) : axes.verticalAxis : 0f;
    }
}
