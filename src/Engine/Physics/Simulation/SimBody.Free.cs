using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>How a free body moves, and how its object shows it.</summary>
internal sealed partial class SimBody
{
    /// <summary>A write inside a step that goes further than this is a jump, which must not be smoothed.</summary>
    private const float Jump = 1f;

    /// <summary>Metres and radians a second: no limb that merely quivers is faster.</summary>
    private const float Quivering = 20f;

    /// <summary>Metres a second; beyond it there is only numerical noise.</summary>
    private const float HighestSpeed = 2000f;

    /// <summary>Metres and radians a second: more than gravity adds in a step.</summary>
    private const float Resting = 0.3f;

    /// <summary>Two things that meet in a corner don't press a body from opposite sides.</summary>
    private const float Opposite = -0.1f;
    private const int MostSides = 8;

    /// <summary>How long a body must have been still to fall asleep.</summary>
    private static readonly TimeSpan BodiesRest = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LitterRests = TimeSpan.FromSeconds(0.2);

    private Vector3 moveFreedom = Vector3.One;
    private Vector3 spinFreedom = Vector3.One;
    private bool wasLost;
    private bool wasSunk;
    private bool isPushed;
    private bool isRestless;
    private bool isFirm;
    private bool isLimb;
    private bool isMoving;
    private bool isLetGo;
    private float hopeless;
    private Quiver quiver;

    /// <summary>Poses at the end of the last two steps; what is shown lies between them.</summary>
    private RigidPose end;
    private RigidPose endBefore;

    /// <summary>What the transform was given last, to tell a write by code from a parent that moved.</summary>
    private RigidPose shown;
    private Vector3 shownLocalPosition;
    private Quaternion shownLocalRotation;
    private RigidPose shownParent;
    private Vector3 shownParentScale;

    /// <summary>Part of a body that hangs together by its joints, and that nobody moves any more.</summary>
    public bool IsLimb => isLimb && IsFree;

    /// <summary>A wedged limb, whose speed says nothing.</summary>
    public bool IsQuivering => isLimb && quiver.IsIdle;

    /// <summary>The body hits something at full speed in the coming step.</summary>
    public bool HasLanded { get; private set; }

    public Vector3 Velocity
    {
        get => Inner.Data.Velocity;
        set
        {
            value *= moveFreedom;
            if (Inner.IsActive)
            {
                Inner.Data.Velocity = value;
            }
            else
            {
                Inner.Velocity = value;
                world.Stir();
            }
        }
    }

    public Vector3 AngularVelocity
    {
        get => Inner.Data.AngularVelocity;
        set
        {
            value *= spinFreedom;
            if (Inner.IsActive)
            {
                Inner.Data.AngularVelocity = value;
            }
            else
            {
                Inner.AngularVelocity = value;
                world.Stir();
            }
        }
    }

    /// <summary>Takes over what the body's constraints leave free.</summary>
    public void ApplyFreedom()
    {
        if (!IsFree)
        {
            return;
        }

        // The bits stand in the same order, but say what is free instead of what is frozen.
        BodyConstraints frozen = Owner!.Constraints;
        Inner.AllowedMotion = (MotionAxes)((int)~frozen & (int)MotionAxes.All);
        moveFreedom = new Vector3(
            Free(frozen, BodyConstraints.FreezePositionX),
            Free(frozen, BodyConstraints.FreezePositionY),
            Free(frozen, BodyConstraints.FreezePositionZ));
        spinFreedom = new Vector3(
            Free(frozen, BodyConstraints.FreezeRotationX),
            Free(frozen, BodyConstraints.FreezeRotationY),
            Free(frozen, BodyConstraints.FreezeRotationZ));

        ApplyRestlessness();

        static float Free(BodyConstraints frozen, BodyConstraints axis) => (frozen & axis) == 0 ? 1f : 0f;
    }

    /// <summary>
    /// What hovers on forces never sleeps, for the push that woke it would be more than its weight. What sleeps gets the weight of this
    /// step here, since it isn't awake before the step.
    /// </summary>
    public void ExpectPush(Vector3 gravity, float step)
    {
        isPushed = true;
        if (!Inner.IsActive)
        {
            Wake();
            BeginStep(gravity, step);
        }
    }

    /// <summary>Wakes, or doesn't fall asleep with the coming step.</summary>
    public void StayAwake()
    {
        isPushed = true;
        Inner.SetActivationState(true);
        world.Stir();
    }

    /// <summary>Adds gravity and damping for the coming step.</summary>
    public void BeginStep(Vector3 gravity, float step)
    {
        bool wasQuivering = IsQuivering;
        if (isLimb)
        {
            quiver.Watch(Inner.Data.Position, step);
        }

        if (isRestless != isPushed || IsQuivering != wasQuivering)
        {
            isRestless = isPushed;
            ApplyRestlessness();
        }

        isPushed = false;
        Rigidbody owner = Owner!;
        hopeless = world.Abyss.Watch(this, hopeless, step);
        ref RigidBodyData data = ref Inner.Data;
        Vector3 velocity = data.Velocity;
        velocity *= MathF.Max(0f, 1f - (owner.Damping * step));
        if (owner.UseGravity && !owner.IsBorne)
        {
            velocity += (owner.PresentGravity ?? gravity) * step;
        }

        velocity = velocity.ClampLength(HighestSpeed) * moveFreedom;
        data.Velocity = velocity;
        if (owner.StandsFirm || isFirm)
        {
            isFirm = owner.StandsFirm;
            data.InverseMassVector = (isFirm ? moveFreedom * SidesOf(owner.Transform.Up) : moveFreedom) / owner.Mass;
        }

        if (spinFreedom != Vector3.Zero)
        {
            bool lies = owner.IsLitter && Inner.Contacts.Count > 0;
            Vector3 spin = lies ? Vector3.Zero : (Vector3)data.AngularVelocity * MathF.Max(0f, 1f - (owner.AngularDamping * step));
            data.AngularVelocity = spin.ClampLength(owner.MaxAngularSpeed) * spinFreedom;
        }

        // Only what could jump over something in one step needs the costly search for what lies in between. But when one part of a body
        // touches, its others must not be braked before that counts.
        bool isFast = velocity.Length() * step > SmallestReach * 0.9f && !(HasLanded && Inner.Shapes.Count > 1);
        HasLanded = false;
        if (Inner.EnableCcd != isFast)
        {
            Inner.EnableCcd = isFast;
        }
    }

    /// <summary>Down is elsewhere for it now, or nowhere.</summary>
    public void WeightChanged()
    {
        if (IsFree)
        {
            ApplyRestlessness();
            LetGo();
        }
    }

    /// <summary>For the coming step nothing can move it, and it doesn't go that way itself.</summary>
    public void Hold(Vector3 push)
    {
        isFirm = true;
        Inner.Data.InverseMassVector = default;
        Inner.Data.Velocity = Velocity - (push * Vector3.Dot(Velocity, push));
    }

    /// <summary>Adds what was kept of pushes.</summary>
    public void Push(Vector3 impulse, Vector3 velocityChange, Vector3 angularImpulse, Vector3 spinChange)
    {
        Wake();
        ref RigidBodyData data = ref Inner.Data;
        Vector3 turn = Jitter2.LinearMath.JVector.Transform(angularImpulse, data.InverseInertiaWorld);
        Velocity += (impulse / Owner!.Mass) + velocityChange;
        AngularVelocity = (AngularVelocity + turn + spinChange).ClampLength(Owner.MaxAngularSpeed);
    }

    /// <summary>
    /// Something else moves it from now on. However long it has been still, it doesn't fall asleep with the coming step: it would hang in
    /// the air.
    /// </summary>
    public void LetGo()
    {
        isLetGo = true;
        Wake();
    }

    /// <summary>Whether it rested in the last step, and somebody has let it go or set it in motion since.</summary>
    public bool Starts()
    {
        ref RigidBodyData data = ref Inner.Data;
        bool moved = isMoving;
        isMoving = data.Velocity.LengthSquared() + data.AngularVelocity.LengthSquared() > Resting * Resting;
        bool falls = isLetGo && !moved;
        isLetGo = false;
        return falls || (isMoving && !moved && !IsQuivering);
    }

    /// <summary>Goes the last bit of its way, so that the coming step sees it touch.</summary>
    public void Land(Vector3 way)
    {
        HasLanded = true;
        Inner.Data.Position += way;
        UpdateBounds();
    }

    /// <param name="least">Metres a second that those must give it who bear it.</param>
    public Support FindSupport(Vector3 up, float least)
    {
        float lift = 0f, most = 0f;
        Vector3 motion = Vector3.Zero;
        Span<Vector3> sides = stackalloc Vector3[MostSides];
        int count = 0;
        bool isSqueezed = false;
        foreach (Arbiter contact in Inner.Contacts)
        {
            ref ContactData data = ref contact.Handle.Data;
            float sign = contact.Body1 == Inner ? -1f : 1f, raise = Vector3.Dot(ContactWatch.ImpulseOf(data), up) * sign / Owner!.Mass;
            lift += raise;
            if (raise > most && (sign < 0f ? contact.Body2 : contact.Body1).Tag is SimBody bearer)
            {
                most = raise;
                motion = bearer.WayInStep(Inner.Data.Position, world.Time.StepLength);
            }

            Vector3 side = ContactWatch.NormalOf(ref data).OnPlane(up).Normalized() * sign;
            foreach (Vector3 other in sides[..count])
            {
                isSqueezed |= Vector3.Dot(side, other) < Opposite;
            }

            if (count < MostSides)
            {
                sides[count++] = side;
            }
        }

        return new Support(lift > least, isSqueezed, motion);
    }

    /// <summary>Writes the new pose to the object.</summary>
    public void EndStep()
    {
        RigidPose pose = Pose;
        ref RigidBodyData data = ref Inner.Data;
        if (!pose.IsFinite() || data.Velocity.LengthSquared() > 4f * HighestSpeed * HighestSpeed
            || data.AngularVelocity.LengthSquared() > 1e8f)
        {
            pose = Rescue();
        }

        if (world.Bedrock.FindWayOut(this, end, pose, out Vector3 way, out Vector3 up))
        {
            pose = ComeUp(way, up);
        }
        else
        {
            wasSunk = false;
        }

        endBefore = end;
        end = pose;
        Write(pose);
        TellTriggers();
    }

    /// <summary>Shows a pose between the last two steps.</summary>
    public void Show(float fraction) => Write(RigidPose.Lerp(endBefore, end, fraction));

    /// <summary>Shows the pose that the simulation has.</summary>
    public void ShowSimulated()
    {
        RigidPose pose = Pose;
        if (pose != shown)
        {
            Write(pose);
        }
    }

    /// <summary>Writes the shown pose again, after something above was moved by the simulation.</summary>
    public void ShowAgain() => Write(shown);

    /// <summary>The object hangs elsewhere now. What rounding changed in its pose is no news; more means that it was moved too.</summary>
    public void Rehang()
    {
        if (!IsFree)
        {
            return;
        }

        var pose = RigidPose.Of(Home.Transform);
        if ((pose.Position - shown.Position).LengthSquared() < 1e-6f
            && MathF.Abs(Quaternion.Dot(pose.Rotation, shown.Rotation)) > 0.999999f)
        {
            StopLeading();
            Remember(shown);
        }
        else
        {
            Settle(pose);
            MoveInner(pose);
            TellTriggers();
        }
    }

    /// <summary>
    /// The axes of the world across a direction; all of them when it lies along none. Never without x: the library reads the whole mass
    /// there, and would let the body through every wall.
    /// </summary>
    private static Vector3 SidesOf(Vector3 up)
    {
        Vector3 along = Vector3.Abs(up);
        return along.Y > 0.99f ? new Vector3(1f, 0f, 1f)
            : along.Z > 0.99f ? new Vector3(1f, 1f, 0f)
            : Vector3.One;
    }

    /// <summary>What floats must not fall asleep in the middle of a slow drift; limbs that lie may quiver a little.</summary>
    private void ApplyRestlessness()
    {
        Rigidbody owner = Owner!;
        bool isHeavy = owner.UseGravity && !owner.IsBorne && !owner.IsWeightless;
        float slowest = isRestless ? 0f : isHeavy ? 0.1f : 0.005f;
        isLimb = owner.Joints.Exists(static joint => joint is CharacterJoint);
        Inner.DeactivationTime = owner.IsLitter ? LitterRests : BodiesRest;
        Inner.DeactivationThreshold = IsQuivering && isHeavy && !isRestless
            ? (Quivering, Quivering) : (isLimb ? slowest * 5f : slowest, slowest);
    }

    private void ReadFreePose()
    {
        Transform transform = Home.Transform;
        RigidPose pose = Pose;
        bool isChanged = false;
        if (transform.Parent is { } parent && RigidPose.Of(parent) is var above && above != shownParent)
        {
            BeLed(shownParent);
            RigidPose carry = above * shownParent.Inverse();
            pose = carry * pose;
            end = carry * end;
            endBefore = carry * endBefore;
            isChanged = true;
        }

        bool isInStep = world.IsInStep;
        if (transform.LocalPosition != shownLocalPosition || (transform.Parent != null && transform.Parent.Scale != shownParentScale))
        {
            pose = pose with { Position = transform.Position };
            isChanged = true;
            if (!isInStep || Vector3.DistanceSquared(pose.Position, end.Position) > Jump * Jump)
            {
                end = end with { Position = pose.Position };
                endBefore = endBefore with { Position = pose.Position };
            }
        }

        if (transform.LocalRotation != shownLocalRotation)
        {
            pose = pose with { Rotation = transform.Rotation };
            isChanged = true;
            if (!isInStep)
            {
                end = end with { Rotation = pose.Rotation };
                endBefore = endBefore with { Rotation = pose.Rotation };
            }
        }

        if (isChanged)
        {
            Remember(RigidPose.Of(transform));
            MoveInner(pose);
            TellTriggers();
        }
    }

    /// <summary>
    /// Goes back to the last good pose and starts from rest. Constraints can leave a body no way out of a contact; the simulation then
    /// divides by almost nothing.
    /// </summary>
    private RigidPose Rescue()
    {
        if (!wasLost)
        {
            wasLost = true;
            world.Scene.Log.Error($"{Home.Transform.Object.Path}: the simulation lost this body; it goes on from where it was");
        }

        Inner.Orientation = end.Rotation;
        Inner.Position = end.ToWorld(Centre);
        Inner.Data.Velocity = Inner.Data.AngularVelocity = Jitter2.LinearMath.JVector.Zero;
        return end;
    }

    /// <summary>
    /// Lies on the ground again, for the coming step to see it hit with all its speed. What is sunk again by then has nothing that stops
    /// it.
    /// </summary>
    private RigidPose ComeUp(Vector3 way, Vector3 up)
    {
        Land(way);
        if (wasSunk)
        {
            Inner.Data.Velocity = Velocity - (up * MathF.Min(0f, Vector3.Dot(Velocity, up)));
        }

        wasSunk = true;
        return Pose;
    }

    /// <summary>Starts anew at this pose.</summary>
    private void Settle(in RigidPose pose)
    {
        end = endBefore = pose;
        StopLeading(pose);
        Remember(pose);
    }

    private void Write(in RigidPose pose)
    {
        Home.Transform.SetPoseQuietly(pose.Position, pose.Rotation);
        Remember(pose);
    }

    private void Remember(in RigidPose pose)
    {
        Transform transform = Home.Transform;
        shown = pose;
        shownLocalPosition = transform.LocalPosition;
        shownLocalRotation = transform.LocalRotation;
        if (transform.Parent is { } parent)
        {
            shownParent = RigidPose.Of(parent);
            shownParentScale = parent.Scale;
        }
    }
}
