/*
 * Gathers a character's model, bones, limb colliders and rigidbodies into lists that the limb and
 * switching code works from. prepare widens the ignored objects to what lies below them, so it has
 * to run before collect, which reads that list while it picks the bones. collect finds the hips
 * through the animator, derives the model and its anchors from them, fills the lists and then
 * hands the limbs to the animation. The ragdoll's rigidbodies must exist by then, or the lists
 * stay empty and ragdollAdded stays false.
 */
namespace Tarnwick.Game;

/// <summary>The bones, bodies and colliders of the model.</summary>
public sealed class ragdollBody : ComponentPart<ragdollActivator>
{
    /// <summary>These and all below them are no parts of the body.</summary>
    public List<SceneObject> objectsToIgnore = [];

    /// <summary>The model, whose bones are the ragdoll. Without one, the model that the animator poses.</summary>
    public SceneObject? characterBody;

    /// <summary>What carries the model while it is animated.</summary>
    public Transform? playerCOM;

    /// <summary>
    /// collect only appends here, so a second run without emptying the list would enter each bone
    /// twice.
    /// </summary>
    [BeginsAnew("tells of the last fall"), NotLevelData] public List<bodyPart> bodyParts = [];
    [NotLevelData] public List<Collider> colliderBodyParts = [];
    [NotLevelData] public List<Rigidbody> rigidbodyBodyParts = [];
    [NotLevelData] public List<Transform> objectsToIgnoreChildren = [];
    [NotLevelData] public Transform? rootMotion;
    [NotLevelData] public Transform? headTransform;
    [NotLevelData] public Transform? leftFootTransform;
    [NotLevelData] public Transform? rightFootTransform;
    [NotLevelData] public SceneObject? skeleton;
    [NotLevelData] public Rigidbody? hipsRigidbody;
    [NotLevelData] public bool ragdollAdded;

    /// <summary>
    /// Turns true as collect begins, even if no model is found. ragdollBuilder.createRagdoll reads
    /// it and then leaves existing limbs alone.
    /// </summary>
    internal bool isCollected { get; private set; }

    /// <summary>One bone, and where it lay.</summary>
    public sealed class bodyPart
    {
        public string name = "";
        public Transform transform = null!;
        public Vector3 storedPosition;

        /// <summary>Relative to the bone above it.</summary>
        public Quaternion storedRotation;
    }

    /// <summary>
    /// Hands out the live list, not a copy: setBodyColliderList empties and refills the same one.
    /// </summary>
    public List<Collider> getBodyColliderList() => colliderBodyParts;

    public List<Rigidbody> getBodyRigidbodyList() => rigidbodyBodyParts;

    public List<bodyPart> getBodyPartsList() => bodyParts;

    public Transform? getRootMotion() => rootMotion.OrNull();

    /// <summary>
    /// Call it before collect, which keeps a living model given here and otherwise searches upwards
    /// from the hips. The lists aren't refreshed by this.
    /// </summary>
    public void setCharacterBody(SceneObject newCharacterBody) => characterBody = newCharacterBody;

    public bool checkChildsObjectsToIgnore(SceneObject objectToCheck) =>
        objectsToIgnore.Contains(objectToCheck)
        || objectsToIgnoreChildren.Exists(ignored => ignored.IsAlive() && objectToCheck.Transform.IsAtOrBelow(ignored));

    public void setBodyColliderList()
    {
        colliderBodyParts.Clear();
        characterBody.OrNull()?.GetInChildren(colliderBodyParts, includeInactive: true);
        // Triggers stay out, so setKinematic neither switches them off nor on with the limbs.
        colliderBodyParts.RemoveAll(static part => part.IsTrigger);
    }

    public void setBodyRigidbodyList()
    {
        rigidbodyBodyParts.Clear();
        characterBody.OrNull()?.GetInChildren(rigidbodyBodyParts, includeInactive: true);
    }

    /// <summary>Vehicles drive through those whom they carry.</summary>
    public void ignoreCollisionWithBodyColliderList(List<Collider> colliderList)
    {
        foreach (Collider part in colliderBodyParts)
        {
            // Every limb is paired with every other collider: 11 limbs and 4 colliders make 44
            // pairs. Destroyed ones are skipped.
            foreach (Collider other in colliderList)
            {
                if (part.IsAlive() && other.IsAlive())
                {
                    part.Ignore(other);
                }
            }
        }
    }

    internal void prepare()
    {
        foreach (SceneObject ignored in objectsToIgnore)
        {
            if (ignored.IsAlive())
            {
                ignored.GetInChildren(objectsToIgnoreChildren, includeInactive: true);
            }
        }
    }

    internal void collect()
    {
        isCollected = true;
        Animator? animator = Owner.mainAnimator;
        Transform? hips = animator?.Bone(HumanBone.Hips);
        rootMotion = hips;
        headTransform = animator?.Bone(HumanBone.Head);
        leftFootTransform = animator?.Bone(HumanBone.LeftFoot);
        rightFootTransform = animator?.Bone(HumanBone.RightFoot);
        characterBody = characterBody.OrNull() ?? hips?.Object.GetInParents<ModelInstance>()?.Object;
        if (characterBody == null)
        {
            return;
        }

        // Read while the model still hangs on the character. A fall detaches it, and putTogether
        // hangs it back here.
        playerCOM = playerCOM.OrNull() ?? Owner.IKSystemManager?.getIKBodyCOM() ?? characterBody.Transform.Parent;
        skeleton = hips?.Parent?.Object;
        hipsRigidbody = hips?.Get<Rigidbody>();
        setBodyRigidbodyList();
        setBodyColliderList();
        ragdollAdded = rigidbodyBodyParts.Count > 0;
        if (ragdollAdded)
        {
            // Who lies is hit on the bones.
            Owner.healthManager?.addDamageReceiversToRagdoll();
        }

        // This comes before the bones are picked, because it moves the limbs of a character that
        // isn't used by AI to the "Default" layer; those still on "Ignore Rays" would be left out
        // below.
        Owner.limbs.setKinematic(true);
        int? ignoredLayer = Scene.Project.FindLayer("Ignore Rays");
        var bones = new List<Transform>();
        characterBody.GetInChildren(bones, includeInactive: true);
        foreach (Transform bone in bones)
        {
            // If no such layer is found, ignoredLayer is null, the comparison is true for each
            // bone, and only the ignore lists filter.
            if (bone.Object.Layer != ignoredLayer && !checkChildsObjectsToIgnore(bone.Object))
            {
                bodyParts.Add(new bodyPart { name = bone.Name, transform = bone });
            }
        }
    }
}
