using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Which objects are the bones of one humanoid, and how they stand in its T-pose. One animator can take it over from another.
/// </summary>
public sealed class HumanSkeleton
{
    /// <summary>Limbs that rest farther than this from the T-pose are lifted into it before clips are carried over.</summary>
    private const float MostDegreesOff = 8f;

    private readonly Transform?[] bones = new Transform?[HumanBones.Count];

    /// <summary>The rotation of each bone in the T-pose, seen from the model.</summary>
    private readonly Quaternion[] stand = new Quaternion[HumanBones.Count];

    /// <summary>Undoes the T-pose's rotation of what the bone hangs on.</summary>
    private readonly Quaternion[] hang = new Quaternion[HumanBones.Count];

    /// <summary>The way to each bone from the nearest present one above it, in the T-pose.</summary>
    private readonly Vector3[] ways = new Vector3[HumanBones.Count];

    private readonly Vector3[] rests = new Vector3[HumanBones.Count];

    /// <summary>Bones whose parent in clips is missing here must take over its rotation.</summary>
    private readonly bool isComplete = true;

    private readonly Vector3 hipsRest;
    private readonly float hipsScale = 1f;
    private readonly HumanPose filled = new();

    private Animator? poser;

    private HumanSkeleton(Transform hips, ModelInstance? model)
    {
        FindBones(hips);
        var rest = new RestPose(model);
        for (int i = 0; i < HumanBones.Count; i++)
        {
            if (bones[i] is not { } bone)
            {
                isComplete &= i > (int)HumanBone.RightHand;
                rests[i] = i > 0 ? rests[(int)HumanBones.Parent((HumanBone)i)] : Vector3.Zero;
                continue;
            }

            Quaternion lift = LiftOf((HumanBone)i, rest);
            stand[i] = lift * rest.Rotation(bone);
            Quaternion liftAbove = LiftAbove((HumanBone)i, rest);
            hang[i] = (bone.Parent is { } above ? liftAbove * rest.Rotation(above) : Quaternion.Identity).Inverse();
            ways[i] = Vector3.Transform(
                rest.Position(bone) - (PresentAbove((HumanBone)i) is { } from ? rest.Position(from) : Vector3.Zero), liftAbove);
            rests[i] = ways[i] + (i > 0 ? rests[(int)HumanBones.Parent((HumanBone)i)] : Vector3.Zero);
        }

        hipsRest = rest.LocalPosition(hips);
        hipsScale = 1f / (hips.Parent is { } parent ? rest.Scale(parent) : 1f);
        HipsHeight = bones[(int)HumanBone.LeftFoot] is { } foot ? (rest.Position(hips) - rest.Position(foot)).Y : 0f;
    }

    internal bool IsGone => bones[(int)HumanBone.Hips] is { IsDestroyed: true };

    /// <summary>How far the hips stand above the ankles; 0 without feet.</summary>
    internal float HipsHeight { get; }

    /// <summary>The humanoid at or below this object, or null when there are no hips.</summary>
    public static HumanSkeleton? Find(Transform top) =>
        FindHips(top) is { } hips ? new HumanSkeleton(hips, hips.Object.GetInParents<ModelInstance>()) : null;

    /// <summary>The bone's object, or null when the model has none.</summary>
    public Transform? Bone(HumanBone bone) => (uint)bone < HumanBones.Count ? bones[(int)bone].OrNull() : null;

    /// <summary>The rotation of a bone in the T-pose, seen from the model.</summary>
    internal Quaternion Stand(HumanBone bone) => stand[(int)bone];

    /// <summary>Where the bones stand is out of date now. The animator will say so when somebody asks.</summary>
    internal void Expect(Animator animator)
    {
        if (poser != animator)
        {
            poser = animator;
            foreach (Transform? bone in bones)
            {
                bone?.Poser = animator;
            }
        }

        Bone(HumanBone.Hips)?.Invalidate();
    }

    /// <summary>Writes a pose into the bones. The hips' way is scaled to this figure's size.</summary>
    internal void Apply(HumanPose pose, float size)
    {
        if (!isComplete)
        {
            pose = TakeOverMissing(pose);
        }

        for (int i = 0; i < HumanBones.Count; i++)
        {
            if (bones[i] is { IsDestroyed: false } bone)
            {
                bone.LocalRotation = hang[i] * pose[(HumanBone)i] * stand[i];
            }
        }

        if (bones[(int)HumanBone.Hips] is { IsDestroyed: false } hips)
        {
            hips.LocalPosition = hipsRest + Vector3.Transform(pose.Hips * (size * hipsScale), hang[(int)HumanBone.Hips]);
        }
    }

    /// <summary>Where a bone stands in the T-pose, seen from the model.</summary>
    internal Vector3 Rest(HumanBone bone) => rests[(int)bone];

    /// <summary>Where a pose would put a bone, seen from the model, and its turn since the T-pose.</summary>
    internal (Vector3 Position, Quaternion Turn) PlaceOf(HumanBone bone, HumanPose pose, float size)
    {
        Quaternion own = pose[bone];
        if (bone == HumanBone.Hips)
        {
            return (ways[0] + (pose.Hips * size), own);
        }

        (Vector3 above, Quaternion turn) = PlaceOf(HumanBones.Parent(bone), pose, size);
        return (bones[(int)bone] == null ? above : above + Vector3.Transform(ways[(int)bone], turn), turn * own);
    }

    /// <summary>The limb bone whose end tells where it points, or null for bones that rest as they are.</summary>
    private static (HumanBone Next, Vector3 Direction)? TPoseOf(HumanBone bone) => bone switch
    {
        HumanBone.LeftUpperArm => (HumanBone.LeftLowerArm, Vector3.Left),
        HumanBone.LeftLowerArm => (HumanBone.LeftHand, Vector3.Left),
        HumanBone.RightUpperArm => (HumanBone.RightLowerArm, Vector3.Right),
        HumanBone.RightLowerArm => (HumanBone.RightHand, Vector3.Right),
        HumanBone.LeftUpperLeg => (HumanBone.LeftLowerLeg, Vector3.Down),
        HumanBone.LeftLowerLeg => (HumanBone.LeftFoot, Vector3.Down),
        HumanBone.RightUpperLeg => (HumanBone.RightLowerLeg, Vector3.Down),
        HumanBone.RightLowerLeg => (HumanBone.RightFoot, Vector3.Down),
        _ => null,
    };

    private static Transform? FindHips(Transform transform)
    {
        if (BoneNames.Find(transform.Object.Name) == HumanBone.Hips)
        {
            return transform;
        }

        foreach (Transform child in transform.Children)
        {
            if (!child.Object.IsLeaving && FindHips(child) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    private void FindBones(Transform transform)
    {
        if (BoneNames.Find(transform.Object.Name) is { } bone)
        {
            bones[(int)bone] ??= transform;
        }

        foreach (Transform child in transform.Children)
        {
            // What is held in a hand or worn may have bones of its own.
            if (!child.Object.IsLeaving && child.Object.Get<ModelInstance>() == null)
            {
                FindBones(child);
            }
        }
    }

    /// <summary>The turn that brings a bone from its rest into the T-pose. Hands follow their arms; feet stay flat.</summary>
    private Quaternion LiftOf(HumanBone bone, RestPose rest)
    {
        if (TPoseOf(bone) is var (next, direction))
        {
            if (bones[(int)bone] is not { } from || bones[(int)next] is not { } to)
            {
                return Quaternion.Identity;
            }

            Vector3 points = rest.Position(to) - rest.Position(from);
            return Maths.Angle(points, direction) > MostDegreesOff ? Rotation.FromTo(points, direction) : Quaternion.Identity;
        }

        return bone is HumanBone.Hips or HumanBone.LeftFoot or HumanBone.RightFoot or HumanBone.LeftShoulder or HumanBone.RightShoulder
            ? Quaternion.Identity
            : LiftOf(HumanBones.Parent(bone), rest);
    }

    private Quaternion LiftAbove(HumanBone bone, RestPose rest) =>
        bone == HumanBone.Hips ? Quaternion.Identity
        : bones[(int)HumanBones.Parent(bone)] != null ? LiftOf(HumanBones.Parent(bone), rest)
        : LiftAbove(HumanBones.Parent(bone), rest);

    private Transform? PresentAbove(HumanBone bone) =>
        bone == HumanBone.Hips ? null : bones[(int)HumanBones.Parent(bone)] ?? PresentAbove(HumanBones.Parent(bone));

    private HumanPose TakeOverMissing(HumanPose pose)
    {
        for (int i = 0; i < HumanBones.Count; i++)
        {
            int parent = (int)HumanBones.Parent((HumanBone)i);
            Quaternion turn = pose[(HumanBone)i];
            // A missing bone's place in the row holds what its children must turn with it.
            filled[(HumanBone)i] = i > 0 && bones[parent] == null ? filled[(HumanBone)parent] * turn : turn;
        }

        filled.Hips = pose.Hips;
        return filled;
    }

    /// <summary>Where everything stood before any animation: known from the model, or as it stands now for bones made by code.</summary>
    private sealed class RestPose(ModelInstance? model)
    {
        public Vector3 LocalPosition(Transform transform) =>
            model == null ? transform.LocalPosition : model.NodeOf(transform)?.Position ?? Vector3.Zero;

        public Quaternion Rotation(Transform transform) => IsOutside(transform)
            ? Quaternion.Identity
            : Engine.Rotation.Normalize((transform.Parent is { } above ? Rotation(above) : Quaternion.Identity) * LocalRotation(transform));

        public Vector3 Position(Transform transform) => IsOutside(transform)
            ? Vector3.Zero
            : transform.Parent is { } above
                ? Position(above) + Vector3.Transform(LocalPosition(transform) * Scale(above), Rotation(above)) : LocalPosition(transform);

        public float Scale(Transform transform) => IsOutside(transform)
            ? 1f
            : (transform.Parent is { } above ? Scale(above) : 1f) * LocalScale(transform);

        // Places that code put between the nodes count as unturned.
        private Quaternion LocalRotation(Transform transform) =>
            model == null ? transform.LocalRotation : model.NodeOf(transform)?.Rotation ?? Quaternion.Identity;

        private float LocalScale(Transform transform) => model == null ? transform.LocalScale.Y : model.NodeOf(transform)?.Scale.Y ?? 1f;

        private bool IsOutside(Transform transform) =>
            model == null ? transform.Object.Get<Animator>() != null : transform == model.Transform;
    }
}
