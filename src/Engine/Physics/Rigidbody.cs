using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Moves its object by the laws of physics, with all colliders on it and below it down to the next body.
/// Writing the object's transform moves the body at once and keeps its velocity.
/// </summary>
[Order(-1001)]
public sealed partial class Rigidbody : Component
{
    private Vector3 velocity;
    private Vector3 angularVelocity;
    private Vector3 pressure;
    private double pressedAt = double.NegativeInfinity;

    /// <summary>Kilograms.</summary>
    public float Mass
    {
        get;
        set
        {
            if (Accept(value is > 0f and < float.PositiveInfinity, "mass", value) && field != value)
            {
                field = value;
                Sim?.MassChanged();
                Sim?.Wake();
            }
        }
    } = 1f;

    /// <summary>Falls by the gravity of the world.</summary>
    public bool UseGravity { get; set => Set(ref field, value); } = true;

    /// <summary>
    /// Moved only by its transform and its parents. Its velocity reads 0; forces and velocities given to it are ignored.
    /// </summary>
    public bool IsKinematic
    {
        get;
        set
        {
            if (field != value)
            {
                if (Sim != null)
                {
                    Physics.CatchUp();
                }

                field = value;
                velocity = angularVelocity = Vector3.Zero;
                ForgetPushes();
                Sim?.ApplyKind();
                Sim?.LetGo();
            }
        }
    }

    /// <summary>
    /// For bodies that keep their own height over the ground: others can push them aside, but neither press them down nor lift them.
    /// </summary>
    [NotLevelData]
    public bool StandsFirm { get; set; }

    /// <summary>
    /// Where something that moves wants to push this body in the coming step, and can't, for there is no room. Whoever can make itself
    /// small gets out of the way.
    /// </summary>
    [NotLevelData]
    public Vector3 Pressure => pressedAt > Time.Elapsed - (Time.StepLength * 1.5) ? pressure : Vector3.Zero;

    public BodyConstraints Constraints { get; set => Set(ref field, value); }

    /// <summary>Metres a second, in the world. Forces given before the write still count in the next simulation.</summary>
    [BeginsAnew("what moves comes to rest")]
    public Vector3 Velocity
    {
        get => Sim is { IsFree: true } sim ? sim.Velocity : velocity;
        set
        {
            if (!Accept(Maths.IsFinite(value), "velocity", value) || IsKinematic)
            {
                return;
            }

            if (Sim is { } sim)
            {
                sim.Velocity = value;
            }
            else
            {
                velocity = value;
            }
        }
    }

    /// <summary>Radians a second about each axis of the world.</summary>
    [BeginsAnew("what moves comes to rest")]
    public Vector3 AngularVelocity
    {
        get => Sim is { IsFree: true } sim ? sim.AngularVelocity : angularVelocity;
        set
        {
            if (!Accept(Maths.IsFinite(value), "angular velocity", value) || IsKinematic)
            {
                return;
            }

            if (Sim is { } sim)
            {
                sim.AngularVelocity = value;
            }
            else
            {
                angularVelocity = value;
            }
        }
    }

    /// <summary>
    /// Small, and there are many of them, as empty shells: it doesn't roll about, passes through its like, and costs hardly anything from
    /// the moment it lies.
    /// </summary>
    public bool IsLitter { get; set => Set(ref field, value); }

    /// <summary>The part of the velocity that is lost in a second.</summary>
    public float Damping { get; set => field = Accept(value >= 0f, "damping", value) ? value : field; }

    /// <summary>The part of the turning speed that is lost in a second.</summary>
    public float AngularDamping { get; set => field = Accept(value >= 0f, "damping", value) ? value : field; } = 0.05f;

    /// <summary>Radians a second.</summary>
    public float MaxAngularSpeed { get; set => field = Accept(value >= 0f, "greatest angular speed", value) ? value : field; } = 7f;

    /// <summary>Seen from the object, in metres. Follows from the colliders until it is written.</summary>
    [CopiedInCode]
    public Vector3 CentreOfMass
    {
        get
        {
            Physics.CatchUp();
            return Sim?.Centre ?? OwnCentreOfMass ?? Vector3.Zero;
        }

        set
        {
            if (Accept(Maths.IsFinite(value), "centre of mass", value))
            {
                OwnCentreOfMass = value;
                if (Sim is { IsFree: true } sim)
                {
                    sim.MoveCentre(value);
                }
            }
        }
    }

    [BeginsAnew("follows from its place")]
    public Vector3 WorldCentreOfMass => Transform.Position + Vector3.Transform(CentreOfMass, Transform.Rotation);

    /// <summary>Where it came to rest last; null if it never lay still, or somebody has forgotten it since.</summary>
    [BeginsAnew("it lies where it is"), NotLevelData]
    public GroundPlace? LastRest { get; set; }

    internal Vector3? OwnCentreOfMass { get; private set; }

    /// <summary>Null until the simulation catches up with a new body.</summary>
    internal SimBody? Sim { get; set; }

    /// <summary>Those that hold this body, from either side.</summary>
    internal List<Joint> Joints { get; } = [];

    /// <summary>How fast a point of the world moves that is fixed to the body.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCentreOfMass);

    /// <summary>
    /// How fast a point of something else passes this body, or carries it when it stands there; also where code moves the other one. If
    /// both hang on the same moving object, nothing passes.
    /// </summary>
    public Vector3 VelocityOf(Collider other, Vector3 point) =>
        (other.Sim?.WayInStep(point, Time.StepLength) ?? Vector3.Zero) - (Sim?.RideVelocity ?? Vector3.Zero);

    /// <summary>What holds this body up, or in its place.</summary>
    public Support FindSupport() => Sim is { IsFree: true } sim ? sim.FindSupport(Up, Gravity.Length() * Time.StepLength * 0.5f) : default;

    /// <summary>How something else turns in the coming step, seen from this body: what stands on it turns along.</summary>
    public Quaternion TurnOf(Collider other) =>
        other.Sim is not { } carrier || Transform.IsAtOrBelow(carrier.Home.Transform)
            ? Quaternion.Identity : carrier.TurnInStep(Time.StepLength);

    protected internal override void OnEnable() => Physics.Enter(this);

    protected internal override void OnDisable()
    {
        Physics.Leave(this);
        velocity = angularVelocity = Vector3.Zero;
        ForgetPushes();
    }

    internal override void OnCopied(Component original) => OwnCentreOfMass = ((Rigidbody)original).OwnCentreOfMass;

    /// <summary>Until the frame ends, others still ask how fast it was.</summary>
    internal override void OnLeaving()
    {
        (velocity, angularVelocity) = (Velocity, AngularVelocity);
        Physics.Leave(this);
    }

    internal override void OnStaying() => Physics.Enter(this);

    /// <summary>The simulation has caught up with this new body.</summary>
    internal void Begin(SimBody sim)
    {
        Sim = sim;
        DoubtJoints();
        if (sim.IsFree)
        {
            sim.Velocity = velocity;
            sim.AngularVelocity = angularVelocity;
        }
    }

    /// <summary>The constraints of the joints no longer fit this body.</summary>
    internal void DoubtJoints()
    {
        foreach (Joint joint in Joints)
        {
            Physics.Joints.TieLater(joint);
        }
    }

    /// <summary>For whoever has found out that nothing can stay there.</summary>
    public void ForgetRest() => LastRest = null;

    /// <summary>On a ferry it is there, wherever that is by then. What lay on other loose things lay in the world.</summary>
    internal void Rest() => LastRest = FindGround() is { IsLoose: false } ground
        ? ground.Mark(Transform) : new GroundPlace(null, Transform.Position, Transform.Rotation);

    internal void Press(Vector3 push)
    {
        pressure = push;
        pressedAt = Time.Elapsed;
    }

    internal bool IsJoinedTo(Rigidbody other)
    {
        foreach (Joint joint in Joints)
        {
            if (joint.Owner == other || joint.ConnectedBody == other)
            {
                return true;
            }
        }

        return false;
    }

    private void Set<T>(ref T present, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(present, value))
        {
            present = value;
            Sim?.ApplyFreedom();
            Sim?.LetGo();
        }
    }

    private bool Accept<T>(bool isGood, string what, T value)
    {
        if (!isGood)
        {
            Scene.Log.Error($"{Object.Path}: Rigidbody refused the {what} {value}");
        }

        return isGood;
    }
}
