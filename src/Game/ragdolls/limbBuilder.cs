/*
 * Turns the planned bones into physics parts. The build walks the plan once and gives each bone
 * its capsule if planned, its body and its joint, then adds boxes for pelvis and middle spine and
 * a ball for the head. The plan has to list a parent before its children, since a joint looks up
 * the parent's body at once. The helpers share the owner's axes, whose direction and distance are
 * read right after being worked out.
 */
using static Tarnwick.Game.ragdollBuilder;

namespace Tarnwick.Game;

/// <summary>Makes what the planned bones of a ragdoll consist of.</summary>
public sealed class limbBuilder : ComponentPart<ragdollBuilder>
{
    /// <summary>Makes bodies, colliders and joints for the planned bones.</summary>
    public void buildRagdollComponents()
    {
        // Has to come first: each Add below puts a further component on its bone.
        Owner.removeRagdoll();
        foreach (boneParts bone in Owner.plan.bones)
        {
            if (bone.colliderType == "capsule")
            {
                addCapsule(bone);
            }

            // The share in percent gives way to the mass itself: of 80 in total, a share of 20
            // becomes 16. A second build from the same plan would take that 16 for a share.
            bone.mass = Owner.totalMass * bone.mass / 100f;
            bone.boneTransform!.Object.Add<Rigidbody>().Mass = bone.mass;
            // The pelvis has no parent, so it gets a body but no joint, and the other limbs hang
            // on it.
            if (bone.parent != null)
            {
                addJoint(bone, bone.parent);
            }
        }

        boneFinder found = Owner.finder;
        addBox(found.pelvis!, below: false);
        addBox(found.middleSpine!, below: true);
        addHead(found);
        Owner.ragdollAdded = true;
    }

    internal void clear()
    {
        foreach (boneParts bone in Owner.plan.bones)
        {
            if (bone.boneTransform.IsAlive())
            {
                // The joint goes before the body it is fastened to.
                Scene.DestroyNow(bone.boneTransform.Get<Joint>());
                Scene.DestroyNow(bone.boneTransform.Get<Rigidbody>());
                Scene.DestroyNow(bone.boneTransform.Get<Collider>());
            }
        }
    }

    internal void switchColliders(bool state)
    {
        foreach (boneParts bone in Owner.plan.bones)
        {
            // Bones that are gone or have no collider are passed over.
            if (bone.boneTransform.OrNull()?.Get<Collider>() is { } collider)
            {
                collider.Enabled = state;
            }
        }
    }

    /// <summary>The lowest or highest place along an axis that anything below the bone reaches.</summary>
    private static float farthest(Transform bone, Transform below, int axis, float reach)
    {
        float place = bone.ToLocalPoint(below.Position)[axis];
        // The sign of reach picks the side and never flips: starting just below zero, places of
        // -0.2, 0.1 and -0.45 give -0.45.
        reach = reach > 0f ? MathF.Max(reach, place) : MathF.Min(reach, place);
        foreach (Transform child in below.ChildList)
        {
            reach = farthest(bone, child, axis, reach);
        }

        return reach;
    }

    private void addCapsule(boneParts bone)
    {
        Transform place = bone.boneTransform!;

        // A forearm ends at its hand, however the elbow is bent.
        Vector3 end = bone.children is [var next] ? next.boneTransform!.Position
            : place.ChildCount > 0 ? place.ChildList[0].Position
            : place.Position + (place.Position - bone.parent!.boneTransform!.Position);
        boneAxes axes = Owner.axes;
        // For a bone without exactly one planned child, such as a knee, this end mainly settles
        // the axis and the side.
        axes.getOrientation(place.ToLocalPoint(end));
        float length = axes.distance;
        if (bone.children.Count != 1 && place.ChildCount > 0)
        {
            // The tiniest number with the sign of length carries only the side, so the result is
            // measured anew, down to the last descendant.
            length = farthest(place, place, axes.direction, MathF.CopySign(float.Epsilon, length));
        }

        Vector3 centre = Vector3.Zero;
        // The bone sits at one end of its capsule: a length of -0.4 puts the centre at -0.2, with
        // a height of 0.4.
        centre[axes.direction] = length * 0.5f;
        CapsuleCollider capsule = place.Object.Add<CapsuleCollider>();
        capsule.Direction = (CapsuleDirection)axes.direction;
        capsule.Centre = centre;
        capsule.Height = MathF.Abs(length);
        capsule.Radius = MathF.Abs(length * bone.scale);
    }

    private void addJoint(boneParts bone, boneParts parent)
    {
        Transform place = bone.boneTransform!;
        CharacterJoint joint = place.Object.Add<CharacterJoint>();
        // The plan gives its axes in world directions, but the joint wants them in the bone's own
        // space.
        joint.TwistAxis = Owner.axes.getDirectionAxis(place.ToLocalDirection(bone.axis));
        joint.SwingAxis = Owner.axes.getDirectionAxis(place.ToLocalDirection(bone.swingAxis));
        joint.ConnectedBody = parent.boneTransform!.Get<Rigidbody>();
        (joint.LowestTwist, joint.HighestTwist) = (bone.limits.X, bone.limits.Y);
        (joint.Swing, joint.OtherSwing) = (bone.swingLimit, 0f);
        bone.joint = joint;
    }

    private void addBox(Transform bone, bool below)
    {
        // The middle spine is the border for both boxes; the flag tells on which side of it the
        // bone's box is adjusted.
        Bounds bounds = Owner.axes.adjustColliderScale(Owner.axes.getColliderSize(bone), bone, Owner.finder.middleSpine!, below);
        BoxCollider box = bone.Object.Add<BoxCollider>();
        box.Centre = bounds.Centre;
        box.Size = Vector3.Abs(bounds.Size) * Owner.bonesSettings.spineScale;
    }

    private void addHead(boneFinder found)
    {
        SphereCollider ball = found.head!.Object.Add<SphereCollider>();
        // A quarter of the distance between the arms, measured in the head's own space, where the
        // radius counts too: 0.4 gives 0.1.
        ball.Radius = Vector3.Distance(
            found.head.ToLocalPoint(found.leftArm!.Position), found.head.ToLocalPoint(found.rightArm!.Position)) * 0.25f;
        Owner.axes.getOrientation(found.head.ToLocalPoint(found.pelvis!.Position));
        Vector3 centre = Vector3.Zero;
        // Moves the ball one radius away from the pelvis, so that the head bone lies on its
        // surface, at the neck.
        centre[Owner.axes.direction] = Owner.axes.distance > 0f ? -ball.Radius : ball.Radius;
        ball.Centre = centre;
    }
}
