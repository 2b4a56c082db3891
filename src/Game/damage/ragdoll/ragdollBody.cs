namespace Tarnwick.Game;

/// <summary>The bones, bodies and colliders of the model, led by the animation or by physics.</summary>
public sealed class ragdollBody : ComponentPart<ragdollActivator>
{
    /// <summary>Metres; bodies that lie farther from the hit aren't hit.</summary>
    private const float Reach = 100f;

    /// <summary>The part of the character's velocity that its limbs begin with.</summary>
    private const float Swing = 1f / 1.75f;

    private bool isLoose;

    /// <summary>These and all below them are no parts of the body.</summary>
    public List<SceneObject> objectsToIgnore = [];

    /// <summary>The model, whose bones are the ragdoll. Without one, the model that the animator poses.</summary>
    public SceneObject? characterBody;

    /// <summary>What carries the model while it is animated.</summary>
    public Transform? playerCOM;

    /// <summary>Metres a second that the hips fall at most. 0 makes the body float.</summary>
    public float maxRagdollVelocity = 15f;

    /// <summary>How much of a hit goes into the part that was struck.</summary>
    public float extraForceOnRagdoll = 5f;

    /// <summary>What a lying enemy's limbs are tagged with.</summary>
    public string tagForColliders = "box";

    [NotLevelData] public List<bodyPart> bodyParts = [];
    [NotLevelData] public List<Collider> colliderBodyParts = [];
    [NotLevelData] public List<Rigidbody> rigidbodyBodyParts = [];
    [NotLevelData] public List<Transform> objectsToIgnoreChildren = [];
    [NotLevelData] public Transform? rootMotion;
    [NotLevelData] public Transform? headTransform;
    [NotLevelData] public Transform? leftFootTransform;
    [NotLevelData] public Transform? rightFootTransform;
    [NotLevelData] public SceneObject? skeleton;
    [NotLevelData] public Rigidbody? hipsRigidbody;
    [NotLevelData] public Rigidbody? closestPart;
    [NotLevelData] public bool ragdollAdded;

    /// <summary>The next fall pushes every part, not only the one that was hit.</summary>
    [NotLevelData] public bool pushAllBodyParts;

    /// <summary>Where the hit landed, and which way it went; zero when there was none.</summary>
    [NotLevelData] public Vector3 damagePos;
    [NotLevelData] public Vector3 damageDirection;
    [NotLevelData] public Vector3 playerVelocity;
    [NotLevelData] public float lastTimeRagdolled;

    /// <summary>The present way to get up follows a fall, not a death by animation.</summary>
    [NotLevelData] public bool previouslyRagdolled;

    /// <summary>One bone, and where it lay.</summary>
    public sealed class bodyPart
    {
        public string name = "";
        public Transform transform = null!;
        public Vector3 storedPosition;
        public Quaternion storedRotation;
    }

    public List<Collider> getBodyColliderList() => colliderBodyParts;

    public List<Rigidbody> getBodyRigidbodyList() => rigidbodyBodyParts;

    public List<bodyPart> getBodyPartsList() => bodyParts;

    public Transform? getRootMotion() => rootMotion.OrNull();

    public void setCharacterBody(SceneObject newCharacterBody) => characterBody = newCharacterBody;

    public bool checkChildsObjectsToIgnore(SceneObject objectToCheck) =>
        objectsToIgnore.Contains(objectToCheck)
        || objectsToIgnoreChildren.Exists(ignored => ignored.IsAlive() && objectToCheck.Transform.IsAtOrBelow(ignored));

    public void setBodyColliderList()
    {
        colliderBodyParts.Clear();
        characterBody.OrNull()?.GetInChildren(colliderBodyParts, includeInactive: true);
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
            foreach (Collider other in colliderList)
            {
                if (part.IsAlive() && other.IsAlive())
                {
                    part.Ignore(other);
                }
            }
        }
    }

    /// <summary>The part that is nearest to the hit.</summary>
    public Rigidbody? searchClosestBodyPart()
    {
        Rigidbody? closest = null;
        float nearest = Reach;
        foreach (Rigidbody part in rigidbodyBodyParts)
        {
            if (part.IsAlive() && Tarnwick_Utils.distance(part.Transform.Position, damagePos) is var distance && distance < nearest)
            {
                (closest, nearest) = (part, distance);
            }
        }

        return closest;
    }

    /// <summary>Gives the limbs to the animation, or to physics.</summary>
    public void setKinematic(bool state)
    {
        if (colliderBodyParts.Count == 0)
        {
            setBodyColliderList();
        }

        Vector3 damageVelocity = damageDirection * extraForceOnRagdoll;
        if (damageVelocity == Vector3.Zero)
        {
            damageVelocity = playerVelocity * Swing;
        }

        closestPart = state ? closestPart : searchClosestBodyPart();
        foreach (Collider part in colliderBodyParts)
        {
            if (!part.IsAlive())
            {
                continue;
            }

            if (part.Get<Rigidbody>() is not { } limb)
            {
                Owner.mainCollider.OrNull()?.Ignore(part);
                continue;
            }

            limb.IsKinematic = state;
            part.Enabled = !state;
            mark(part.Object, state);
            if (!state)
            {
                limb.Velocity = beginWith(limb, damageVelocity);
            }
        }

        pushAllBodyParts = false;
    }

    /// <summary>Lets the body fall, or get up.</summary>
    public void enableOrDisableRagdoll(bool value)
    {
        if (!value)
        {
            if (Owner.currentState == ragdollActivator.ragdollState.ragdolled)
            {
                Owner.blend.setTransitionToAnimation();
            }
        }
        else if (Owner.currentState != ragdollActivator.ragdollState.ragdolled)
        {
            setTransitionToRagdoll();
        }
        else if (Owner.sedateActive || Owner.playerState == ragdollActivator.healthState.dead)
        {
            colliderBodyParts.ForEach(part => part.Object.Tag = tagForColliders);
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
        Animator? animator = Owner.mainAnimator.OrNull();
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

        playerCOM = playerCOM.OrNull() ?? Owner.IKSystemManager.OrNull()?.getIKBodyCOM() ?? characterBody.Transform.Parent;
        skeleton = hips?.Parent?.Object;
        hipsRigidbody = hips?.Get<Rigidbody>();
        setBodyRigidbodyList();
        setBodyColliderList();
        ragdollAdded = rigidbodyBodyParts.Count > 0;
        setKinematic(true);
        int? ignoredLayer = Scene.Project.FindLayer("Ignore Rays");
        var bones = new List<Transform>();
        characterBody.GetInChildren(bones, includeInactive: true);
        foreach (Transform bone in bones)
        {
            if (bone.Object.Layer != ignoredLayer && !checkChildsObjectsToIgnore(bone.Object))
            {
                bodyParts.Add(new bodyPart { name = bone.Name, transform = bone });
            }
        }
    }

    /// <summary>The character goes where its body goes.</summary>
    internal void follow()
    {
        if (!rootMotion.IsAlive())
        {
            return;
        }

        Transform.Position = rootMotion.Position;
        if (Owner.mainRigidbody.IsAlive())
        {
            // It isn't the character that falls; it would land with all that speed when it gets up.
            Owner.mainRigidbody.Velocity = Vector3.Zero;
        }

        if (hipsRigidbody.IsAlive() && hipsRigidbody.Velocity is var velocity && velocity.Y < -maxRagdollVelocity)
        {
            hipsRigidbody.Velocity = velocity with { Y = -maxRagdollVelocity };
        }
    }

    /// <summary>Puts the model back on the character, and the character where the model is.</summary>
    internal void putTogether()
    {
        if (characterBody.IsAlive())
        {
            Transform.SetPose(characterBody.Transform.Position, turnOf(characterBody.Transform));
            characterBody.Transform.SetParent(playerCOM.OrNull() ?? Transform, keepPose: true);
            isLoose = false;
        }
    }

    internal void leave()
    {
        if (isLoose)
        {
            characterBody.OrNull()?.Destroy();
        }
    }

    /// <summary>Only what remains of a rotation when it stands upright.</summary>
    private static Quaternion turnOf(Transform place)
    {
        Quaternion rotation = place.Rotation;
        var turn = new Quaternion(0f, rotation.Y, 0f, rotation.W);
        return turn.LengthSquared() > 1e-6f ? Quaternion.Normalize(turn) : Quaternion.Identity;
    }

    private void setTransitionToRagdoll()
    {
        if (characterBody.IsAlive() && rootMotion.IsAlive())
        {
            characterBody.Transform.SetParent(null, keepPose: true);
            isLoose = true;
            rootMotion.SetParent(null, keepPose: true);
            characterBody.Transform.Rotation = turnOf(characterBody.Transform);
            rootMotion.SetParent(skeleton.OrNull()?.Transform, keepPose: true);
        }

        setKinematic(false);
        if (Owner.mainAnimator.IsAlive())
        {
            Owner.mainAnimator.Enabled = false;
        }

        previouslyRagdolled = true;
        Owner.currentState = ragdollActivator.ragdollState.ragdolled;
        Owner.setDeadState(true, followHips: true);
        if (Owner.mainCollider.IsAlive())
        {
            Owner.mainCollider.Enabled = false;
        }

        Owner.healthManager.OrNull()?.setSliderVisibleState(false);
        lastTimeRagdolled = Time.Now;
    }

    private void mark(SceneObject part, bool state)
    {
        if (!Owner.usedByAI)
        {
            part.SetLayer(state ? "Default" : "Ignore Rays");
        }
        else if (Owner.playerState != ragdollActivator.healthState.fallen)
        {
            part.Tag = state ? "Untagged" : tagForColliders;
        }
    }

    private Vector3 beginWith(Rigidbody limb, Vector3 damageVelocity) =>
        pushAllBodyParts ? damageDirection * (extraForceOnRagdoll * 0.5f)
        : limb == closestPart ? damageVelocity
        : playerVelocity * Swing;
}
