namespace Tarnwick.Engine;

/// <summary>
/// Poses the humanoid skeleton below this object by a state machine that is kept as data.
/// While it is switched off, the bones belong to code and physics.
/// </summary>
[BeginsAnew("bones follow the animation", Reach = AnewReach.PlacesBelow)]
public sealed partial class Animator : Component, IAnimated
{
    private HumanSkeleton? skeleton;
    private bool hasLookedForSkeleton;

    /// <summary>The state machine: a file in content/animators, named without its ending.</summary>
    [NameOf<AnimatorName>]
    public string Controller
    {
        get;
        set
        {
            field = value;
            Forget();
        }
    } = "character";

    /// <summary>How fast all animation runs; 1 is as made.</summary>
    public float Speed { get; set => field = value > 0f ? value : 0f; } = 1f;

    /// <summary>
    /// While off, root motion is still handed over, but its rotation is the object's own. The animator itself never moves the object.
    /// </summary>
    public bool ApplyRootMotion { get; set; } = true;

    /// <summary>
    /// The bones that are posed: found below this object by name. Set it to another animator's to pose the model that hangs there.
    /// </summary>
    public HumanSkeleton? Skeleton
    {
        get
        {
            if (skeleton is { IsGone: true })
            {
                // Another model was built in its place.
                skeleton = null;
                hasLookedForSkeleton = false;
            }

            if (skeleton == null && !hasLookedForSkeleton)
            {
                hasLookedForSkeleton = true;
                skeleton = HumanSkeleton.Find(Transform);
            }

            return skeleton;
        }

        set
        {
            skeleton = value;
            hasLookedForSkeleton = value != null;
        }
    }

    /// <summary>There are hips and more below this object.</summary>
    public bool IsHumanoid => Skeleton != null;

    bool IAnimated.IsListed { get; set; }

    /// <summary>The bone's object, or null when the model has none.</summary>
    public Transform? Bone(HumanBone bone) => Skeleton?.Bone(bone);

    protected internal override void OnEnable()
    {
        hasLookedForSkeleton = skeleton != null;
        Scene.Animation.Add(this);
    }
}
