namespace Tarnwick.Game;

/// <summary>Gives the bones of a humanoid model bodies, colliders and joints, so that it can fall.</summary>
[BeginsAnew("bones are measured when they are needed")]
public sealed partial class ragdollBuilder : Component, ISavedProgress
{
    [Part] internal readonly boneFinder finder = new();
    [Part] internal readonly boneAxes axes = new();
    [Part] internal readonly limbPlan plan = new();
    [Part] internal readonly limbBuilder limbs = new();

    [Partner] public Animator? animator { get => field.OrNull(); set; }

    /// <summary>How a figure without life lay when the game was saved.</summary>
    private savedValues? lay;

    /// <summary>Kilograms of the whole ragdoll.</summary>
    public float totalMass = 80f;
    public bonesConfiguration bonesSettings = new();
    public bool ragdollAdded;

    /// <summary>How thick the limbs are, as parts of their length, and their shares of the mass in percent.</summary>
    public sealed class bonesConfiguration
    {
        [Within(0, 10)] public float hipsScale = 1f;
        [Within(0, 10)] public float upperLegsScale = 0.2f;
        [Within(0, 10)] public float lowerLegsScale = 0.2f;
        [Within(0, 10)] public float upperArmsScale = 0.25f;
        [Within(0, 10)] public float lowerArmsScale = 0.2f;
        [Within(0, 10)] public float spineScale = 1f;
        [Within(0, 10)] public float headScale = 1f;
        public float hipsMassPercentage = 20f;
        public float upperLegsMassPercentage = 9f;
        public float lowerLegsMassPercentage = 8f;
        public float upperArmsMassPercentage = 7f;
        public float lowerArmsMassPercentage = 6f;
        public float spineMassPercentage = 10f;
        public float headMassPercentage = 10f;
    }

    /// <summary>One bone of the ragdoll.</summary>
    public sealed class boneParts
    {
        public string name = "";
        public Transform? boneTransform;
        public CharacterJoint? joint;
        public boneParts? parent;

        /// <summary>"capsule", or empty for bones that get a box or ball.</summary>
        public string colliderType = "";

        /// <summary>In the world, as the model stands.</summary>
        public Vector3 axis;
        public Vector3 swingAxis;

        /// <summary>Lowest and highest twist, in degrees.</summary>
        public Vector2 limits;
        public float swingLimit;
        public float scale;

        /// <summary>The bone's share in percent until the ragdoll stands, then kilograms.</summary>
        public float mass;
        public float childrenMass;
        public List<boneParts> children = [];
    }

    public void getAnimator(Animator? newAnimator) => animator = newAnimator;

    /// <summary>False when the model lacks a bone.</summary>
    public bool createRagdoll()
    {
        if (ragdollAdded && Object.GetInParents<ragdollActivator>() is { body.isCollected: true })
        {
            // New limbs would only push him away from where he stands.
            return true;
        }

        axes.forget();
        finder.bonesTransforms.Clear();
        if (!animator.IsAlive() || !finder.find())
        {
            return false;
        }

        axes.measure(finder);
        plan.make();
        limbs.buildRagdollComponents();
        if (lay != null)
        {
            lyingPose.read(lay, animator);
            lay = null;
        }

        return true;
    }

    public bool removeRagdoll()
    {
        if (!animator.IsAlive())
        {
            return false;
        }

        limbs.clear();
        ragdollAdded = false;
        return true;
    }

    /// <summary>Whoever lives knows by himself how he lies.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (ragdollAdded && Object.GetInParents<ragdollActivator>() == null)
        {
            lyingPose.write(kept, animator);
        }
    }

    void ISavedProgress.read(savedValues kept) => lay = kept;

    protected override void OnCreate() => savedProgress.restore(this);

    public void enableRagdollColliders() => setRagdollCollidersState(true);

    public void disableRagdollColliders() => setRagdollCollidersState(false);

    public void setRagdollCollidersState(bool state)
    {
        if (animator.IsAlive())
        {
            limbs.switchColliders(state);
        }
    }
}
