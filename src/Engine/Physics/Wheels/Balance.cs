namespace Tarnwick.Engine;

/// <summary>Keeps the body of its object upright to the sides, or leaning as asked: what a rider does on a two-wheeler.</summary>
[Order(-998)]
public sealed class Balance : Component
{
    /// <summary>Degrees to the right.</summary>
    [NotLevelData]
    public float Lean
    {
        get;
        set
        {
            if (field != value && float.IsFinite(value))
            {
                field = value;
                Body?.Sim?.StayAwake();
            }
        }
    }

    /// <summary>Against the pull of gravity, until it is written.</summary>
    [NotLevelData]
    public System.Numerics.Vector3? Up { get; set; }

    /// <summary>How quickly it comes there: 5 takes away two thirds of a wrong lean in a fifth of a second.</summary>
    public float Quickness { get; set; } = 5f;

    /// <summary>Radians a second that it can give or take in a second: what is knocked harder falls over.</summary>
    public float Strength { get; set; } = 200f;

    internal Rigidbody? Body { get; set; }

    protected internal override void OnEnable() => Physics.Wheels.Enter(this);

    protected internal override void OnDisable() => Physics.Wheels.Leave(this);

    internal override void OnLeaving() => Physics.Wheels.Leave(this);

    internal override void OnStaying() => Physics.Wheels.Enter(this);
}
