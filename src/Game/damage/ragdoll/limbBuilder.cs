/*
 * Turns the bones that Owner.finder holds into a physical ragdoll. plan lists them from the pelvis
 * outwards, each linked to its parent by name, and buildRagdollComponents walks that list to add
 * capsules, bodies and joints, then the boxes and the head's sphere. The build relies on parents
 * standing before their children in the list, and on a fresh plan each time, because it overwrites
 * the planned masses. The collider methods share Owner.axes, whose direction and distance they
 * read right after getOrientation.
 */
using static Tarnwick.Game.ragdollBuilder;

namespace Tarnwick.Game;

/// <summary>Plans the bones of a ragdoll and makes what they consist of.</summary>
public sealed class limbBuilder : ComponentPart<ragdollBuilder>
{
    [NotLevelData] public List<boneParts> bones = [];
    [NotLevelData] public boneParts? pelvisBone;

    /// <summary>Adds one bone below the one of that name.</summary>
    public void createLimb(
        string name, Transform limb, string parentName, string colliderType, Vector3 axis, Vector3 swingAxis, Vector2 limits, float swingLimit,
        float scale, float massPercentage)
    {
        // The plain name is tried first, then the one with the limb's own side. No bone is called
        // "hips", so "left knee" lands below "left hips", while "left arm" finds "middle Spine" at
        // once. Without a match the parent stays null and the bone gets no joint.
        boneParts? parent = getBoneParent(parentName)
            ?? (name.StartsWith("left", StringComparison.Ordinal) ? getBoneParent("left " + parentName) : null)
            ?? (name.StartsWith("right", StringComparison.Ordinal) ? getBoneParent("right " + parentName) : null);
        var bone = new boneParts
        {
            name = name,
            boneTransform = limb,
            parent = parent,
            colliderType = colliderType,
            axis = axis,
            swingAxis = swingAxis,
            limits = limits,
            swingLimit = swingLimit,
            scale = scale,
            mass = massPercentage,
        };
        // addCapsule counts these children to decide where the limb ends.
        parent?.children.Add(bone);
        bones.Add(bone);
    }

    /// <summary>Adds a bone to either side. The right one moves as the left one does in a mirror.</summary>
    public void createDoubleLimb(
        string name, Transform left, Transform right, string parentName, string colliderType, Vector3 axis, Vector3 swingAxis, Vector2 limits,
        float swingLimit, float scale, float massPercentage)
    {
        createLimb("left " + name, left, parentName, colliderType, axis, swingAxis, limits, swingLimit, scale, massPercentage);
        // Turning about the right axis looks the same on both sides, so those limits stay. About
        // any other axis they change sign and swap places, which keeps the lower one first: the
        // arm's -70 to 10 becomes -10 to 70.
        Vector2 mirrored = axis == Owner.axes.worldRight ? limits : new Vector2(-limits.Y, -limits.X);
        createLimb("right " + name, right, parentName, colliderType, axis, swingAxis, mirrored, swingLimit, scale, massPercentage);
    }

    public boneParts? getBoneParent(string boneName) => bones.Find(bone => bone.name == boneName);

    /// <summary>Makes bodies, colliders and joints for the planned bones.</summary>
    public void buildRagdollComponents()
    {
        Owner.removeRagdoll();
        foreach (boneParts bone in bones)
        {
            if (bone.colliderType == "capsule")
            {
                addCapsule(bone);
            }

            // Until here mass is a percentage, from here on it is the real mass: 20 of a total of
            // 80 becomes 16. Building again from the same list would take that 16 for a
            // percentage.
            bone.mass = Owner.totalMass * bone.mass / 100f;
            // The body has to be there before the joints of the children, which look it up on
            // their parent.
            bone.boneTransform!.Object.Add<Rigidbody>().Mass = bone.mass;
            if (bone.parent != null)
            {
                addJoint(bone, bone.parent);
            }
        }

        // The pelvis, the middle spine and the head get their colliders here, as the loop makes
        // nothing but capsules.
        boneFinder found = Owner.finder;
        addBox(found.pelvis!, below: false);
        addBox(found.middleSpine!, below: true);
        addHead(found);
        Owner.ragdollAdded = true;
    }

    /// <summary>
    /// Starts a new list, so planning again doesn't double the bones. Each limb must come after the
    /// one it hangs from, and the finder must already have its bones, since they are used without a
    /// check.
    /// </summary>
    internal void plan()
    {
        boneFinder found = Owner.finder;
        (Vector3 right, Vector3 up, Vector3 forward) = (Owner.axes.worldRight, Owner.axes.worldUp, Owner.axes.worldForward);
        bonesConfiguration settings = Owner.bonesSettings;
        pelvisBone = new boneParts { name = "pelvis", boneTransform = found.pelvis, mass = settings.hipsMassPercentage };
        bones = [pelvisBone];
        createDoubleLimb(
            "hips", found.leftHips!, found.rightHips!, "pelvis", "capsule", right, forward, new Vector2(-20f, 70f), 30f,
            settings.upperLegsScale, settings.upperLegsMassPercentage);
        // A swing limit of 0 leaves the knee, like the elbow below, to bend about its twist axis
        // only.
        createDoubleLimb(
            "knee", found.leftKnee!, found.rightKnee!, "hips", "capsule", right, forward, new Vector2(-80f, 0f), 0f,
            settings.lowerLegsScale, settings.lowerLegsMassPercentage);
        createLimb(
            "middle Spine", found.middleSpine!, "pelvis", "", right, forward, new Vector2(-20f, 20f), 10f,
            settings.spineScale, settings.spineMassPercentage);
        createDoubleLimb(
            "arm", found.leftArm!, found.rightArm!, "middle Spine", "capsule", up, forward, new Vector2(-70f, 10f), 50f,
            settings.upperArmsScale, settings.upperArmsMassPercentage);
        createDoubleLimb(
            "elbow", found.leftElbow!, found.rightElbow!, "arm", "capsule", forward, up, new Vector2(-90f, 0f), 0f,
            settings.lowerArmsScale, settings.lowerArmsMassPercentage);
        createLimb(
            "head", found.head!, "middle Spine", "", right, forward, new Vector2(-40f, 25f), 25f,
            settings.headScale, settings.headMassPercentage);
    }

    /// <summary>
    /// Takes the parts off but keeps the list. Bones that were destroyed in the meantime are passed
    /// over.
    /// </summary>
    internal void clear()
    {
        foreach (boneParts bone in bones)
        {
            if (bone.boneTransform.IsAlive())
            {
                // The joint goes before the body it is attached to.
                Scene.DestroyNow(bone.boneTransform.Get<Joint>());
                Scene.DestroyNow(bone.boneTransform.Get<Rigidbody>());
                Scene.DestroyNow(bone.boneTransform.Get<Collider>());
            }
        }
    }

    internal void switchColliders(bool state)
    {
        foreach (boneParts bone in bones)
        {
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
        // The sign of reach picks the side and never changes on the way down. Starting just above
        // 0, places at 0.1, 0.25 and -0.3 give 0.25; starting just below 0, they give -0.3.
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
        // With exactly one planned child the limb ends there. Otherwise it goes on as far as it is
        // from its parent: with the parent at height 1 and the bone at 0.6, the end is at 0.2. A
        // capsule bone without a single child therefore needs a parent.
        Vector3 end = bone.children is [var next]
            ? next.boneTransform!.Position
            : place.Position + (place.Position - bone.parent!.boneTransform!.Position);
        boneAxes axes = Owner.axes;
        axes.getOrientation(place.ToLocalPoint(end));
        float length = axes.distance;
        // The end was only a guess here, so the transforms below the bone, planned or not, give
        // the real length. The tiny start value carries nothing but the side on which to search.
        if (bone.children.Count != 1 && place.ChildCount > 0)
        {
            length = farthest(place, place, axes.direction, MathF.CopySign(float.Epsilon, length));
        }

        Vector3 centre = Vector3.Zero;
        // length keeps its sign, so the capsule lies on the side where the limb runs: -0.4 gives a
        // centre at -0.2 and a height of 0.4.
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
        // The plan gives its axes in world space, but the joint wants them in the bone's own.
        joint.TwistAxis = Owner.axes.getDirectionAxis(place.ToLocalDirection(bone.axis));
        joint.SwingAxis = Owner.axes.getDirectionAxis(place.ToLocalDirection(bone.swingAxis));
        joint.ConnectedBody = parent.boneTransform!.Get<Rigidbody>();
        (joint.LowestTwist, joint.HighestTwist) = (bone.limits.X, bone.limits.Y);
        (joint.Swing, joint.OtherSwing) = (bone.swingLimit, 0f);
        bone.joint = joint;
    }

    private void addBox(Transform bone, bool below)
    {
        Bounds bounds = Owner.axes.adjustColliderScale(Owner.axes.getColliderSize(bone), bone, Owner.finder.middleSpine!, below);
        BoxCollider box = bone.Object.Add<BoxCollider>();
        box.Centre = bounds.Centre;
        // The size may come out negative along an axis, which a box can't have. The pelvis is
        // scaled by spineScale too.
        box.Size = Vector3.Abs(bounds.Size) * Owner.bonesSettings.spineScale;
    }

    private void addHead(boneFinder found)
    {
        SphereCollider ball = found.head!.Object.Add<SphereCollider>();
        // A quarter of the distance between the arms: 0.4 apart gives a radius of 0.1.
        ball.Radius = Vector3.Distance(found.leftArm!.Position, found.rightArm!.Position) * 0.25f;
        Owner.axes.getOrientation(found.head.ToLocalPoint(found.pelvis!.Position));
        Vector3 centre = Vector3.Zero;
        // The pelvis shows which way is down, and the ball is moved one radius the other way, so
        // that it rests on the head bone instead of surrounding it.
        centre[Owner.axes.direction] = Owner.axes.distance > 0f ? -ball.Radius : ball.Radius;
        ball.Centre = centre;
    }
}
