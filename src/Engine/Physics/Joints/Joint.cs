using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Holds the body of its object to another one, or to the world. As the two stand when the joint begins, or when it gets its
/// <see cref="ConnectedBody"/>, is its rest, from which limits count. The two pass through each other.
/// </summary>
[Order(-999)]
public abstract class Joint : Component
{
    private readonly List<Constraint> ties = [];
    private RigidPose rest;
    private bool hasRest;

    /// <summary>From where a copy stands to its rest, as long as it has none of its own.</summary>
    private RigidPose lean = RigidPose.Still;

    /// <summary>From the centres of both bodies to where they meet.</summary>
    private Vector3 arm;
    private Vector3 otherArm;

    /// <summary>Null holds it to the world. While the other body is switched off or gone, nothing holds.</summary>
    public Rigidbody? ConnectedBody
    {
        get;
        set
        {
            if (field != value)
            {
                Physics.Joints.Leave(this);
                field = value;
                hasRest = false;
                if (IsRunning)
                {
                    Begin();
                }
            }
        }
    }

    /// <summary>Where the two meet, as seen from this object.</summary>
    public Vector3 Anchor
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value), "anchor");
    }

    /// <summary>The body that it holds; null while the joint is off.</summary>
    internal Rigidbody? Owner { get; set; }

    /// <summary>Waits for its constraints to be made anew.</summary>
    internal bool IsStale { get; set; }

    internal bool IsTied => ties.Count > 0;

    /// <summary>Both bodies always meet at the anchor.</summary>
    private protected virtual bool HasSocket => true;

    protected internal override void OnEnable() => Begin();

    protected internal override void OnDisable() => Physics.Joints.Leave(this);

    internal override void OnAttaching() => Object.GetOrAdd<Rigidbody>();

    internal override void OnLeaving() => Physics.Joints.Leave(this);

    internal override void OnStaying() => Begin();

    /// <summary>What hangs on nothing but its place hangs where the copy is put, and not where the original does.</summary>
    internal override void OnCopied(Component original)
    {
        var other = (Joint)original;
        bool isInWorld = other.hasRest && other.ConnectedBody is null;
        (rest, hasRest) = (other.rest, other.hasRest && !isInWorld);
        lean = isInWorld ? RigidPose.Of(other.Transform).Inverse() * other.rest : other.lean;
    }

    /// <summary>From now on steps are shorter or longer, as slow motion begins or ends.</summary>
    internal virtual void StepChanged() { }

    /// <summary>Makes the constraints between the two, or to the world.</summary>
    internal void Tie(SimBody own, SimBody? other)
    {
        // The library takes the pose in which a constraint is made for its rest.
        ref RigidBodyData data = ref own.Inner.Data;
        (JVector position, JQuaternion rotation) = (data.Position, data.Orientation);
        RigidPose pose = other == null ? rest : other.Pose * rest;
        data.Position = pose.ToWorld(own.Centre);
        data.Orientation = pose.Rotation;
        Vector3 anchor = pose.ToWorld(Anchor * Transform.Scale);
        arm = (Anchor * Transform.Scale) - own.Centre;
        otherArm = other == null ? anchor : other.Pose.Inverse().ToWorld(anchor) - other.Centre;
        Make(anchor, pose.Rotation);
        Physics.Joints.TiedCount++;
        data.Position = position;
        data.Orientation = rotation;
        own.ApplyFreedom();
        own.Wake();
        other?.ApplyFreedom();
        other?.Wake();
    }

    /// <summary>
    /// Draws the two together where a step tore them apart, the lighter one more. False if there was nothing to do.
    /// </summary>
    internal bool Tighten(float most)
    {
        ref RigidBodyData own = ref ties[0].Body2.Data;
        ref RigidBodyData other = ref ties[0].Body1.Data;
        Vector3 gap = (Vector3)other.Position + Vector3.Transform(otherArm, other.Orientation)
            - own.Position - Vector3.Transform(arm, own.Orientation);
        Vector3 ease = own.InverseMassVector, otherEase = other.InverseMassVector;
        float length = gap.Length();
        if (length <= most || !HasSocket || ease + otherEase is not { X: > 0f, Y: > 0f, Z: > 0f } both)
        {
            return false;
        }

        gap *= 1f - (most / length);
        own.Position += (JVector)(gap * ease / both);
        other.Position -= (JVector)(gap * otherEase / both);
        return true;
    }

    internal void Untie()
    {
        if (!IsTied)
        {
            return;
        }

        Physics.Joints.TiedCount--;
        foreach (Constraint tie in ties)
        {
            if (tie.IsValid)
            {
                Physics.Library.Remove(tie);
            }
        }

        ties.Clear();
    }

    /// <summary>Adds the constraints with both bodies at rest: where they meet in the world, and how this object is turned.</summary>
    private protected abstract void Make(Vector3 anchor, Quaternion rotation);

    /// <summary>A constraint between the other body, which comes first, and this one.</summary>
    private protected T Add<T>()
        where T : Constraint, new()
    {
        T tie = Physics.Library.CreateConstraint<T>(ConnectedBody?.Sim!.Inner ?? Physics.Library.NullBody, Owner!.Sim!.Inner);
        ties.Add(tie);
        return tie;
    }

    /// <summary>Sets a value if it is good.</summary>
    private protected void Change<T>(ref T present, T value, bool isGood, string what)
    {
        if (!isGood)
        {
            Scene.Log.Error($"{Object.Path}: {GetType().Name} refused the {what} {value}");
        }
        else if (!EqualityComparer<T>.Default.Equals(present, value))
        {
            present = value;
            Physics.Joints.TieLater(this);
        }
    }

    /// <summary>As the two stand now is their rest, wherever they are put before the joint begins.</summary>
    public void TakeRest()
    {
        if (!hasRest)
        {
            hasRest = true;
            RigidPose own = RigidPose.Of(Transform) * lean;
            lean = RigidPose.Still;
            rest = ConnectedBody.IsAlive() ? RigidPose.Of(ConnectedBody.Transform).Inverse() * own : own;
        }
    }

    private void Begin()
    {
        TakeRest();
        Physics.Joints.Enter(this);
    }
}
