namespace Tarnwick.Game;

/// <summary>The hands and feet that hurt while a combo runs.</summary>
public sealed class strikingLimbs : ComponentPart<closeCombatSystem>
{
    private const float TrailSeconds = 1f;

    /// <summary>Seconds. The next one is always later.</summary>
    private const float SameBlow = 0.15f;

    /// <summary>Whom the present blow has touched: many colliders of one body are one hit.</summary>
    private readonly List<SceneObject> touched = [];
    private double landedAt = double.NegativeInfinity;
    private float trailTimer;
    private bool canTouch = true;

    /// <summary>What can be hit.</summary>
    public LayerMask layerMaskToDamage;
    public float defaultArmHitDamage;
    public float defaultLegHitDamage;
    public float addForceMultiplier;

    /// <summary>A trigger with a <see cref="hitCombat"/>, for each hand and foot of a character whose level names no limbs.</summary>
    public SceneObject? hitCombatPrefab;
    public List<combatLimbInfo> combatLimbList = [];

    /// <summary>Each blow whistles, whether it lands or not.</summary>
    public AudioClip? swingSound;

    public enum colliderPlace
    {
        leg = 0,
        arm = 1,
        both = 2,
    }

    public void getCombatPrefabs(SceneObject template) => hitCombatPrefab = template;

    /// <summary>Gives each hand and foot its trigger.</summary>
    public void assignBasicCombatTriggers()
    {
        if (!hitCombatPrefab.IsAlive())
        {
            Scene.Log.Error("Assign the hit combat prefab to create the combat limbs");
            return;
        }

        if (Owner.animator is not { IsHumanoid: true } body)
        {
            Scene.Log.Error("Animator not found in character, make sure it has one assigned");
            return;
        }

        combatLimbList.Clear();
        foreach (HumanBone bone in (ReadOnlySpan<HumanBone>)[HumanBone.LeftFoot,
            HumanBone.RightFoot, HumanBone.LeftHand, HumanBone.RightHand])
        {
            if (body.Bone(bone) is { } place)
            {
                bool isFoot = bone is HumanBone.LeftFoot or HumanBone.RightFoot;
                SceneObject limb = Scene.Copy(hitCombatPrefab, place);
                addCombatPlace(
                    place.Name, isFoot ? defaultLegHitDamage : defaultArmHitDamage, limb, isFoot ? colliderPlace.leg : colliderPlace.arm,
                    place.Object.GetInChildren<TrailRenderer>());
            }
        }

        udpateHitCombatInfo();
    }

    public void addCombatPlace(string name, float hitDamage, SceneObject limb, colliderPlace limbType, TrailRenderer? trail) =>
        combatLimbList.Add(new combatLimbInfo { name = name, hitDamage = hitDamage, limb = limb, limbType = limbType, trail = trail });

    public void udpateHitCombatInfo()
    {
        foreach (combatLimbInfo info in combatLimbList)
        {
            if (info.limb.OrNull()?.Get<hitCombat>() is { } hit)
            {
                hit.getOwner(Object);
                hit.layerMask = layerMaskToDamage;
                hit.hitDamage = info.hitDamage;
                hit.addForceMultiplier = addForceMultiplier;
            }
        }
    }

    public void removeLimbParts()
    {
        combatLimbList.Clear();
        List<hitCombat> limbs = [];
        Object.GetInChildren(limbs, includeInactive: true);
        limbs.ForEach(static limb => limb.Object.DestroyNow());
    }

    /// <summary>Arms or disarms limbs, and shows or hides their trails.</summary>
    public void changeCollidersState(bool state, colliderPlace place, bool trail)
    {
        foreach (combatLimbInfo info in combatLimbList)
        {
            if (place == colliderPlace.both || info.limbType == place)
            {
                info.limb.OrNull()?.Get<hitCombat>()?.setCurrentState(state);
                info.isArmed = state;
                switchTrigger(info);
                if (trail && info.trail.IsAlive())
                {
                    info.trail.Enabled = state;
                    info.trail.Lifetime = TrailSeconds;
                }
            }
        }
    }

    /// <summary>Switches the triggers of all limbs: those of the fallen touch nobody.</summary>
    public void enableOrDisableTriggers(bool value)
    {
        canTouch = value;
        combatLimbList.ForEach(switchTrigger);
    }

    internal void prepare()
    {
        if (combatLimbList.Count == 0 && hitCombatPrefab.IsAlive())
        {
            assignBasicCombatTriggers();
        }
        else
        {
            udpateHitCombatInfo();
        }

        combatLimbList.ForEach(switchTrigger);
    }

    /// <summary>Another blow begins.</summary>
    internal void swing()
    {
        Owner.Get<AudioSource>()?.PlayOnce(swingSound, 0.4f);
    }

    /// <summary>True once for each blow, whichever hand comes along with the one that strikes.</summary>
    internal bool touchFirst(SceneObject whole)
    {
        if (Time.Now > landedAt + SameBlow)
        {
            touched.Clear();
        }

        if (touched.Contains(whole))
        {
            return false;
        }

        touched.Add(whole);
        landedAt = Time.Now;
        return true;
    }

    /// <summary>Hits something with this hand or foot, wherever the body has it.</summary>
    internal void land(IkGoal limb, Collider target, Vector3 place) => find(limb)?.strike(target, place);

    /// <summary>It is held back by so much, and hits as if it weren't.</summary>
    internal void holdBack(IkGoal limb, Vector3 way) => find(limb)?.swing = way;

    internal void disarm()
    {
        changeCollidersState(false, colliderPlace.both, trail: false);
        trailTimer = TrailSeconds;
    }

    /// <summary>After a combo the trails grow shorter and go.</summary>
    internal void fadeTrails()
    {
        if (trailTimer <= 0f)
        {
            return;
        }

        trailTimer -= Time.Delta;
        foreach (combatLimbInfo info in combatLimbList)
        {
            if (info.trail.IsAlive())
            {
                info.trail.Lifetime = MathF.Max(trailTimer, 0f);
                info.trail.Enabled &= trailTimer > 0f;
            }
        }
    }

    internal bool isHeldBack(IkGoal limb) => Owner.isStriking && find(limb) is { swing: var way } && way != Vector3.Zero;

    /// <summary>In the order in which the limbs are built.</summary>
    private hitCombat? find(IkGoal limb) =>
        combatLimbList.Count == 0 ? null : combatLimbList[Math.Min((int)limb, combatLimbList.Count - 1)].limb.OrNull()?.Get<hitCombat>();

    /// <summary>Triggers that nobody strikes with would only cost time; one that is switched on hits what it touches already.</summary>
    private void switchTrigger(combatLimbInfo info) => info.limb.OrNull()?.Get<Collider>()?.Enabled = canTouch && info.isArmed;

    /// <summary>One hand or foot.</summary>
    public sealed class combatLimbInfo
    {
        public string name = "";
        public float hitDamage;

        /// <summary>The limb's trigger, with a <see cref="hitCombat"/>.</summary>
        public SceneObject? limb;
        public colliderPlace limbType;
        public TrailRenderer? trail;

        internal bool isArmed { get; set; }
    }
}
