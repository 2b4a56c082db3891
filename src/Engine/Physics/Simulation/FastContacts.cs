using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// The simulation brakes what is fast right before it touches something, so that it doesn't jump through. Left alone, it would then hit
/// with whatever speed is left. This gives the speed back and closes the gap, so that the next step sees the whole impact.
/// </summary>
internal sealed class FastContacts(PhysicsWorld world)
{
    /// <summary>Metres; what is nearer touches.</summary>
    private const float Touch = 0.002f;

    private readonly List<Arbiter> foreseen = [];
    private readonly List<(Arbiter Arbiter, float Way, Vector3 Normal)> gaps = [];

    /// <summary>True if the two don't touch yet. Such a contact is none: it ends with this step.</summary>
    public bool IsForeseen(Arbiter arbiter)
    {
        if (GapOf(arbiter, out _) < Touch)
        {
            return false;
        }

        // Both bodies tell of it.
        if (!foreseen.Contains(arbiter))
        {
            foreseen.Add(arbiter);
        }

        return true;
    }

    /// <summary>The simulation uses its arbiters again.</summary>
    public void Forget(Arbiter arbiter) => foreseen.Remove(arbiter);

    /// <summary>After a step: lets what was braked touch at full speed.</summary>
    public void Close()
    {
        foreach (Arbiter arbiter in foreseen)
        {
            TakeBack(arbiter.Handle.Data);
            gaps.Add((arbiter, GapOf(arbiter, out Vector3 normal) + Touch, normal));
        }

        // What is nearest is hit first; whether the rest is hit at all shows in the next step.
        gaps.Sort(static (one, other) => one.Way.CompareTo(other.Way));
        foreach ((Arbiter arbiter, float way, Vector3 normal) in gaps)
        {
            SimBody? first = Mover(arbiter.Body1), second = Mover(arbiter.Body2);
            if (way > 0f && first is not { HasLanded: true } && second is not { HasLanded: true }
                && Vector3.Dot(arbiter.Body1.Data.Velocity - arbiter.Body2.Data.Velocity, normal) * world.Time.StepLength > way - Touch)
            {
                float share = first != null && second != null ? way * 0.5f : way;
                first?.Land(normal * share);
                second?.Land(normal * -share);
            }
        }

        gaps.Clear();
        while (foreseen is [.., Arbiter arbiter])
        {
            foreseen.RemoveAt(foreseen.Count - 1);
            world.Library.Remove(arbiter);
        }
    }

    /// <summary>Only what the simulation braked goes the rest of the way.</summary>
    private static SimBody? Mover(RigidBody body) =>
        body is { MotionType: MotionType.Dynamic, EnableCcd: true } ? body.Tag as SimBody : null;

    /// <summary>Metres between the surfaces, and the direction from the first to the second body.</summary>
    private static float GapOf(Arbiter arbiter, out Vector3 normal)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        float gap = float.PositiveInfinity;
        normal = data.Contact0.Normal;
        Look(data.Contact0, ContactData.MaskContact0, ref normal);
        Look(data.Contact1, ContactData.MaskContact1, ref normal);
        Look(data.Contact2, ContactData.MaskContact2, ref normal);
        Look(data.Contact3, ContactData.MaskContact3, ref normal);
        return gap;

        void Look(in ContactData.Contact contact, uint mask, ref Vector3 nearest)
        {
            Vector3 first = arbiter.Body1.Data.Position + contact.RelativePosition1;
            Vector3 second = arbiter.Body2.Data.Position + contact.RelativePosition2;
            float distance = Vector3.Dot(second - first, contact.Normal);
            if ((arbiter.Handle.Data.UsageMask & (mask | (mask << 4))) != 0 && distance < gap)
            {
                gap = distance;
                nearest = contact.Normal;
            }
        }
    }

    private static void TakeBack(in ContactData data)
    {
        TakeBack(data, data.Contact0, ContactData.MaskContact0);
        TakeBack(data, data.Contact1, ContactData.MaskContact1);
        TakeBack(data, data.Contact2, ContactData.MaskContact2);
        TakeBack(data, data.Contact3, ContactData.MaskContact3);
    }

    private static void TakeBack(in ContactData data, in ContactData.Contact contact, uint mask)
    {
        if ((data.UsageMask & (mask << 4)) != 0)
        {
            JVector impulse = ContactWatch.ImpulseOf(contact);
            Push(ref data.Body1.Data, impulse, contact.RelativePosition1);
            Push(ref data.Body2.Data, -impulse, contact.RelativePosition2);
        }
    }

    private static void Push(ref RigidBodyData body, JVector impulse, JVector arm)
    {
        body.Velocity += JVector.Multiply(impulse, body.InverseMassVector);
        body.AngularVelocity += JVector.Transform(arm % impulse, body.InverseInertiaWorld);
    }
}
