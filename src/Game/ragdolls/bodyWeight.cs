namespace Tarnwick.Game;

/// <summary>
/// What pulls a body that lies or falls: as its character falls now, so do its limbs, but for those that a zone has taken.
/// </summary>
public sealed class bodyWeight : ComponentPart<ragdollActivator>
{
    /// <summary>Metres round the hips.</summary>
    private const float Near = 0.1f;

    /// <summary>Where it began to float. Whoever falls is gone for their triggers, though he is still there.</summary>
    private readonly List<Collider> places = [];
    private readonly List<Collider> found = [];
    private Vector3 felt;

    private Vector3 hips => Owner.body.rootMotion.OrNull()?.Position ?? Transform.Position;

    internal void begin()
    {
        felt = Owner.mainRigidbody.OrNull()?.Gravity ?? Physics.Gravity;
        places.Clear();
        if (felt == Vector3.Zero)
        {
            Family? own = Object.GetInParents<Family>();
            Physics.OverlapSphere(hips, Near, places);
            places.RemoveAll(place => !place.IsTrigger || place.Object.GetInParents<Family>() == own);
        }
    }

    /// <summary>In each step.</summary>
    internal void follow()
    {
        if (Owner.mainRigidbody.OrNull()?.Gravity is not { } gravity || gravity == felt || floatsOn())
        {
            return;
        }

        felt = gravity;
        foreach (Rigidbody limb in Owner.body.rigidbodyBodyParts)
        {
            if (limb.IsAlive() && limb.Get<artificialObjectGravity>() is not { active: true })
            {
                limb.FallLike(Object);
            }
        }
    }

    private bool floatsOn()
    {
        if (felt != Vector3.Zero || places.Count == 0)
        {
            return false;
        }

        Physics.OverlapSphere(hips, Near, found);
        foreach (Collider place in places)
        {
            if (!found.Contains(place))
            {
                return false;
            }
        }

        return true;
    }
}
