using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Finds what bears a body. A figure is borne as a whole, whichever of its limbs touches the ground.</summary>
internal sealed class Bearers
{
    /// <summary>The least upright part of a push that bears somebody who sleeps there, for then nothing pushes any more.</summary>
    private const float Upright = 0.3f;

    private readonly List<SimBody> whole = [];

    public SimBody? Find(SimBody body)
    {
        whole.Clear();
        Add(body.Owner);
        SimBody? found = null;
        float most = 0f;
        for (int i = 0; i < whole.Count; i++)
        {
            foreach (Joint joint in whole[i].Owner!.Joints)
            {
                Add(joint.Owner);
                Add(joint.ConnectedBody);
            }
        }

        foreach (SimBody part in whole)
        {
            Vector3 up = part.Owner!.Up;
            foreach (Arbiter contact in part.Inner.Contacts)
            {
                bool isFirst = contact.Body1 == part.Inner;
                if ((isFirst ? contact.Body2 : contact.Body1).Tag is not SimBody other || whole.Contains(other))
                {
                    continue;
                }

                ref ContactData data = ref contact.Handle.Data;
                float sign = isFirst ? -1f : 1f, upright = Vector3.Dot(ContactWatch.NormalOf(ref data), up) * sign;
                float lift = (Vector3.Dot(ContactWatch.ImpulseOf(data), up) * sign) + (upright > Upright ? upright * 1e-4f : 0f);
                if (data.UsageMask != 0 && lift > most)
                {
                    (most, found) = (lift, other);
                }
            }
        }

        return found;
    }

    public void ForgetFound() => whole.Clear();

    private void Add(Rigidbody? part)
    {
        if (part?.Sim is { IsFree: true } sim && !whole.Contains(sim))
        {
            whole.Add(sim);
        }
    }
}
