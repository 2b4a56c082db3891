using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// The simulation's side of a <see cref="Rigidbody"/>, or of the colliders of one object that belong to no body.
/// A free sim is moved by the simulation and writes its object's transform; the others follow theirs.
/// </summary>
internal sealed partial class SimBody
{
    private readonly PhysicsWorld world;

    /// <summary>Where triggers last looked at it.</summary>
    private RigidPose told = new(new Vector3(float.MaxValue), Quaternion.Identity);

    public SimBody(PhysicsWorld world, PhysicalObject home, Rigidbody? owner)
    {
        this.world = world;
        Home = home;
        Owner = owner;
        Inner = world.Library.CreateRigidBody();
        Inner.Tag = this;
        Inner.AffectedByGravity = false;
        Inner.Damping = (0f, 0f);
        if (owner != null)
        {
            Inner.BeginCollide += world.Contacts.Began;
            Inner.EndCollide += world.Contacts.Ended;
        }

        RigidPose pose = RigidPose.Of(home.Transform);
        Inner.Position = pose.Position;
        Inner.Orientation = pose.Rotation;
        Settle(pose);
        ApplyKind();
    }

    public PhysicalObject Home { get; }

    public Rigidbody? Owner { get; }

    public RigidBody Inner { get; }

    public List<Collider> Colliders { get; } = [];

    public bool IsFree { get; private set; }

    public bool IsGone { get; private set; }

    /// <summary>Part of the world: nothing has ever moved it.</summary>
    public bool IsFixed => Inner.MotionType == MotionType.Static;

    /// <summary>The body's place among the <see cref="Glides"/>; -1 for what is seen where the simulation has it.</summary>
    public int GlideNumber { get; set; } = -1;

    /// <summary>Where the simulation has the object.</summary>
    public RigidPose Pose
    {
        get
        {
            ref RigidBodyData data = ref Inner.Data;
            Quaternion rotation = data.Orientation;
            return new RigidPose(data.Position - Vector3.Transform(Centre, rotation), rotation);
        }
    }

    /// <summary>As <see cref="Pose"/>, but at the centre of mass, from which the simulation's shapes are measured.</summary>
    public RigidPose CentrePose => new(Inner.Data.Position, Inner.Data.Orientation);

    /// <summary>Takes over whether the body is free, and which of its motions are.</summary>
    public void ApplyKind()
    {
        bool isFree = Owner is { IsKinematic: false };
        MotionType type = isFree ? MotionType.Dynamic : Owner != null ? MotionType.Kinematic : MotionType.Static;
        if (Inner.MotionType != type)
        {
            Inner.MotionType = type;
            if (type != MotionType.Static)
            {
                Inner.Velocity = Vector3.Zero;
                Inner.AngularVelocity = Vector3.Zero;
            }
        }

        if (IsFree != isFree)
        {
            // It goes on from where it is seen.
            IsFree = isFree;
            Settle(RigidPose.Of(Home.Transform));
            MoveInner(end);
            TellTriggers();
            MassChanged();
            Owner?.DoubtJoints();
            foreach (Collider collider in Colliders)
            {
                world.Contacts.Doubt(collider);
                (collider as MeshCollider)?.KindChanged();
            }
        }

        ApplyFreedom();
    }

    public void Wake()
    {
        if (!Inner.IsActive)
        {
            Inner.SetActivationState(true);
            world.Stir();
        }
    }

    /// <summary>
    /// A collider changed its size or place on the body: kept contacts no longer hold, and what leaned on it must notice.
    /// </summary>
    public void ShapeChanged()
    {
        Wake();
        ForgetContacts();
        foreach (Arbiter contact in Inner.Contacts)
        {
            (contact.Body1.Tag as SimBody)?.Wake();
            (contact.Body2.Tag as SimBody)?.Wake();
        }
    }

    /// <summary>Kept contacts are looked for anew.</summary>
    public void ForgetContacts() => Inner.ClearContactCache();

    public void Remove()
    {
        IsGone = true;
        world.Library.Remove(Inner);
    }

    /// <summary>Gives its contacts the friction and bounce that its colliders have now.</summary>
    public void RefreshSurfaces()
    {
        Wake();

        // The first touch bounces before the pair of materials can be looked up.
        float bounce = 0f;
        foreach (Collider collider in Colliders)
        {
            bounce = MathF.Max(bounce, collider.IsTrigger ? 0f : collider.Material?.Bounce ?? 0f);
        }

        Inner.Restitution = bounce;
        foreach (Arbiter arbiter in Inner.Contacts)
        {
            world.Contacts.ApplySurfaces(arbiter);
        }
    }

    /// <summary>Which of its colliders a shape of the simulation is part of.</summary>
    public Collider? ColliderOf(ulong shapeId)
    {
        if (Colliders.Count == 1)
        {
            return Colliders[0];
        }

        foreach (Collider collider in Colliders)
        {
            // The parts of one collider are made in a row, so their numbers are too.
            if (collider.Parts is [var first, ..] && shapeId >= first.ShapeId && shapeId <= collider.Parts[^1].ShapeId)
            {
                return collider;
            }
        }

        return null;
    }

    /// <summary>Moves the simulated body without disturbing what it touches, as long as it does not go far.</summary>
    private void MoveInner(in RigidPose pose)
    {
        if (GlideNumber >= 0)
        {
            GlideNumber = -1;
            world.Glides.Doubt(this);
        }

        Vector3 position = pose.ToWorld(Centre);
        ref RigidBodyData data = ref Inner.Data;

        // What glides keeps what lies on it, however fast it is.
        float far = track != null ? MotionTrack.Jump : 0.1f;
        bool isFar = Vector3.DistanceSquared(data.Position, position) > far * far
            || MathF.Abs(Quaternion.Dot(data.Orientation, pose.Rotation)) < 0.999f;
        if (isFar || Inner.MotionType == MotionType.Static)
        {
            Inner.Position = position;
            Inner.Orientation = pose.Rotation;
            return;
        }

        data.Position = position;
        data.Orientation = pose.Rotation;
        UpdateBounds();
        Wake();
    }

    private void UpdateBounds()
    {
        foreach (Jitter2.Collision.Shapes.RigidBodyShape part in Inner.Shapes)
        {
            world.Library.DynamicTree.Follow(part);
        }
    }

    /// <summary>
    /// The body moved: its triggers go with it, and triggers must look where it is now. Who stands still quivers all the same, and a crowd
    /// of them would look at each other for nothing.
    /// </summary>
    private void TellTriggers()
    {
        RigidPose pose = Pose;
        if (pose.IsAbout(told))
        {
            return;
        }

        told = pose;
        world.Triggers.Notice(this);
        foreach (Collider collider in Colliders)
        {
            if (collider.IsZone)
            {
                collider.PlaceLater();
            }
        }
    }
}
