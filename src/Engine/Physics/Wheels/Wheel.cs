using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A sprung wheel of the body at or above it. Its object stands where the hub is when the spring is pressed together; from there the wheel
/// hangs down along the object's own up and rolls along its forward. It needs no collider.
/// </summary>
[Order(-999)]
public sealed class Wheel : Component
{
    /// <summary>Of a vehicle that was flattened or shrunk away: no wheel can roll on nothing.</summary>
    private const float SmallestSize = 0.01f;

    private float shownDrop;
    private float shownTurn;
    private float size = 1f;

    public float Radius { get; set => Set(ref field, value, value > 0f, "radius"); } = 0.35f;

    public float Width { get; set => Set(ref field, value, value > 0f, "width"); } = 0.2f;

    /// <summary>Kilograms. A heavier wheel takes longer to spin and to lock.</summary>
    public float Mass { get; set => Set(ref field, value, value > 0f, "mass"); } = 25f;

    /// <summary>So many metres lower the wheel hangs in the air.</summary>
    public float Travel { get; set => Set(ref field, value, value > 0f, "travel"); } = 0.25f;

    /// <summary><see cref="Radius"/> as it stands in the world: wheels grow with their vehicle.</summary>
    public float WorldRadius => Radius * size;

    public float WorldTravel => Travel * size;

    /// <summary>Newtons for each metre that the wheel is pressed in.</summary>
    public float Spring { get; set => Set(ref field, value, value >= 0f, "spring"); } = 35000f;

    /// <summary>Newtons against each metre a second.</summary>
    public float SpringDamping { get; set => Set(ref field, value, value >= 0f, "spring damping"); } = 4000f;

    /// <summary>
    /// Newtons for each metre that this wheel is pressed in further than its <see cref="Opposite"/>: keeps a car from rolling over.
    /// </summary>
    public float AntiRoll { get; set => Set(ref field, value, value >= 0f, "anti-roll"); }

    /// <summary>The wheel at the other end of the axle.</summary>
    public Wheel? Opposite { get; set; }

    public WheelGrip ForwardGrip { get; set; } = new();

    public WheelGrip SideGrip { get; set; } = new() { PeakSlip = 0.15f };

    /// <summary>What it can stand on.</summary>
    public LayerMask Layers { get; set; } = LayerMask.Everything;

    /// <summary>Newton metres that turn the wheel forward.</summary>
    [NotLevelData]
    public float MotorTorque { get; set => Ask(ref field, value); }

    /// <summary>Newton metres that hold the wheel.</summary>
    [BeginsAnew("its vehicle brakes or rolls"), NotLevelData]
    public float BrakeTorque { get; set => Ask(ref field, value); }

    /// <summary>Degrees to the right.</summary>
    [NotLevelData]
    public float SteerAngle { get; set => Ask(ref field, value); }

    [BeginsAnew("springs play")] public bool IsGrounded => Ground != null;

    /// <summary>What it stands on; null in the air.</summary>
    [BeginsAnew("springs play")] public Collider? Ground { get; internal set; }

    /// <summary>Where it touches the ground.</summary>
    [BeginsAnew("springs play")] public Vector3 ContactPoint { get; internal set; }

    [BeginsAnew("springs play")] public Vector3 ContactNormal { get; internal set; }

    /// <summary>Newtons with which it presses on the ground.</summary>
    [BeginsAnew("springs play")] public float Load { get; internal set; }

    /// <summary>How much faster it turns (above 0) or slower (below) than it rolls, as a part of its speed.</summary>
    [BeginsAnew("springs play")] public float ForwardSlip { get; internal set; }

    /// <summary>How fast it goes to its right, as a part of its speed forward.</summary>
    [BeginsAnew("springs play")] public float SideSlip { get; internal set; }

    /// <summary>Radians a second, above 0 forward.</summary>
    [NotLevelData]
    public float Spin { get; set; }

    public float Rpm => Spin * 60f / (2f * MathF.PI);

    /// <summary>How far the hub is below the object, in metres: 0 is pressed in, <see cref="Travel"/> hangs free.</summary>
    [BeginsAnew("springs play")] public float Drop { get; internal set; }

    /// <summary>As <see cref="Drop"/>, between the last two steps: where the wheel is to be drawn.</summary>
    [BeginsAnew("springs play")] public float ShownDrop => float.Lerp(shownDrop, Drop, Fraction);

    /// <summary>Degrees by which the wheel has turned, between the last two steps.</summary>
    [BeginsAnew("wheels roll")] public float ShownTurn => float.Lerp(shownTurn, Turned, Fraction) * Maths.RadiansToDegrees;

    /// <summary>The body that it carries.</summary>
    public Rigidbody? Body { get; internal set; }

    internal WheelTouch Touch { get; } = new();

    /// <summary>Of a full disc about its axle.</summary>
    internal float Inertia => 0.5f * Mass * WorldRadius * WorldRadius;

    internal float WorldWidth => Width * size;

    private float Turned { get; set; }

    private float Fraction => Time.IsInStep ? 1f : Time.StepFraction;

    protected internal override void OnEnable()
    {
        size = FindSize();
        Drop = shownDrop = WorldTravel;
        Physics.Wheels.Enter(this);
    }

    protected internal override void OnDisable() => Physics.Wheels.Leave(this);

    internal override void OnLeaving() => Physics.Wheels.Leave(this);

    internal override void OnStaying() => Physics.Wheels.Enter(this);

    /// <summary>A step begins: what was last is what is shown first now.</summary>
    internal void BeginStep()
    {
        size = FindSize();
        shownDrop = Drop;
        shownTurn = Turned;
    }

    internal void EndStep(float step)
    {
        Turned += Spin * step;
        if (MathF.Abs(Turned) > 1000f)
        {
            // Whole turns that nobody sees would cost precision.
            float turns = MathF.Truncate(Turned / (2f * MathF.PI)) * 2f * MathF.PI;
            Turned -= turns;
            shownTurn -= turns;
        }
    }

    private float FindSize() => MathF.Max(MathF.Abs(Transform.Scale.Y), SmallestSize);

    private void Set(ref float present, float value, bool isGood, string what)
    {
        if (!isGood || !float.IsFinite(value))
        {
            Scene.Log.Error($"{Object.Path}: Wheel refused the {what} {value}");
        }
        else
        {
            present = value;
            Body?.Sim?.Wake();
        }
    }

    /// <summary>A parked car sleeps until somebody asks something else of its wheels.</summary>
    private void Ask(ref float present, float value)
    {
        if (present != value && float.IsFinite(value))
        {
            present = value;
            Body?.Sim?.StayAwake();
        }
    }
}
