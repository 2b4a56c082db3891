/*
 * Draws up the list of bones from which the ragdoll is built. Making the plan starts with the
 * pelvis and adds limb after limb, each looking up its parent by name among those already listed.
 * A parent therefore has to be created before its children, and the builder relies on the same
 * order for its joints.
 */
using static Tarnwick.Game.ragdollBuilder;

namespace Tarnwick.Game;

/// <summary>Which bones a ragdoll has, what they hang on, and how far they turn.</summary>
public sealed class limbPlan : ComponentPart<ragdollBuilder>
{
    /// <summary>
    /// Parents stand before their children. Masses are percentages until the builder replaces them.
    /// </summary>
    [NotLevelData] public List<boneParts> bones = [];
    [NotLevelData] public boneParts? pelvisBone;

    /// <summary>Adds one bone below the one of that name.</summary>
    public void createLimb(
        string name, Transform limb, string parentName, string colliderType,
        Vector3 axis, Vector3 swingAxis, Vector2 limits, float swingLimit,
        float scale, float massPercentage)
    {
        // The plain name is tried first, then the one of the same side: "left knee" below "hips"
        // finds "left hips", while "left arm" finds "middle Spine" directly. If nothing fits, the
        // parent stays null and the bone gets no joint.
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
        // The builder counts these children: a capsule with exactly one planned child ends at that
        // child.
        parent?.children.Add(bone);
        bones.Add(bone);
    }

    /// <summary>Adds a bone to either side. The right one moves as the left one does in a mirror.</summary>
    public void createDoubleLimb(
        string name, Transform left, Transform right, string parentName,
        string colliderType, Vector3 axis, Vector3 swingAxis, Vector2 limits,
        float swingLimit, float scale, float massPercentage)
    {
        createLimb("left " + name, left, parentName, colliderType, axis, swingAxis, limits, swingLimit, scale, massPercentage);
        // A mirror leaves a turn about the right axis as it is, but reverses one about up or
        // forward. The limits then change sign and places, so that the lowest stays first: -70 to
        // 10 becomes -10 to 70.
        Vector2 mirrored = axis == Owner.axes.worldRight ? limits : new Vector2(-limits.Y, -limits.X);
        createLimb("right " + name, right, parentName, colliderType, axis, swingAxis, mirrored, swingLimit, scale, massPercentage);
    }

    /// <summary>
    /// Upper and lower case count, and the first match wins. Null if there is none.
    /// </summary>
    public boneParts? getBoneParent(string boneName) => bones.Find(bone => bone.name == boneName);

    internal void make()
    {
        boneFinder found = Owner.finder;
        (Vector3 right, Vector3 up, Vector3 forward) = (Owner.axes.worldRight, Owner.axes.worldUp, Owner.axes.worldForward);
        bonesConfiguration settings = Owner.bonesSettings;
        pelvisBone = new boneParts { name = "pelvis", boneTransform = found.pelvis, mass = settings.hipsMassPercentage };
        // A new list with new bones, so making the plan again neither doubles limbs nor keeps
        // masses already worked out.
        bones = [pelvisBone];
        // These "hips" are the upper legs, as their settings show; the root is the pelvis.
        createDoubleLimb(
            "hips", found.leftHips!, found.rightHips!, "pelvis", "capsule", right, forward, new Vector2(-20f, 70f), 30f,
            settings.upperLegsScale, settings.upperLegsMassPercentage);
        // No swing is allowed, so the knee only bends about its one axis.
        createDoubleLimb(
            "knee", found.leftKnee!, found.rightKnee!, "hips", "capsule", right, forward, new Vector2(-80f, 0f), 0f,
            settings.lowerLegsScale, settings.lowerLegsMassPercentage);
        // Has to stand before arms and head, which hang on it. Its empty collider type keeps it
        // from getting a capsule; the builder gives it a box.
        createLimb(
            "middle Spine", found.middleSpine!, "pelvis", "", right, forward, new Vector2(-20f, 20f), 10f,
            settings.spineScale, settings.spineMassPercentage);
        createDoubleLimb(
            "arm", found.leftArm!, found.rightArm!, "middle Spine", "capsule", up, forward, new Vector2(-70f, 10f), 50f,
            settings.upperArmsScale, settings.upperArmsMassPercentage);
        // Twists about forward, so the right side gets 0 to 90 instead of -90 to 0.
        createDoubleLimb(
            "elbow", found.leftElbow!, found.rightElbow!, "arm", "capsule", forward, up, new Vector2(-90f, 0f), 0f,
            settings.lowerArmsScale, settings.lowerArmsMassPercentage);
        createLimb(
            "head", found.head!, "middle Spine", "", right, forward, new Vector2(-40f, 25f), 25f,
            settings.headScale, settings.headMassPercentage);
    }
}
