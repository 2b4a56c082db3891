namespace Tarnwick.Game;

/// <summary>
/// Where a weapon sits on the body and in the hands, and how it moves from pose to pose. The character's weapons manager says what shall
/// happen; its <see cref="IKSystem"/> puts the hands on the grips. Poses are objects that stand where the weapon shall: the weapon takes
/// their place below its own parent.
/// </summary>
public sealed partial class IKWeaponSystem : Component
{
    [Part] internal readonly holdCarry carry = new();
    [Part] internal readonly holdPair pair = new();
    [Part] internal readonly holdPoses poses = new();
    [Part] internal readonly holdMotion motion = new();
    [Part] internal readonly holdHands hands = new();
    [Part] internal readonly holdDrawing drawing = new();
    [Part] internal readonly holdDirectDrawing directDrawing = new();
    [Part] internal readonly holdAtOnce atOnce = new();
    [Part] internal readonly holdAim aim = new();
    [Part] internal readonly holdPointing pointing = new();
    [Part] internal readonly holdInFirstPerson inFirstPerson = new();
    [Part] internal readonly holdStance stance = new();
    [Part] internal readonly holdWall wall = new();
    [Part] internal readonly holdRun run = new();
    [Part] internal readonly holdJump jump = new();
    [Part] internal readonly holdCrouch crouch = new();
    [Part] internal readonly holdBurden burden = new();
    [Part] internal readonly holdCursor cursor = new();
    [Part] internal readonly holdRecoil recoil = new();
    [Part] internal readonly holdNoise noise = new();
    [Part] internal readonly holdSway sway = new();
    [Part] internal readonly holdIdle idle = new();
    [Part] internal readonly holdReload reload = new();
    [Part] internal readonly holdStrike strike = new();
    [Part] internal readonly holdBlow blow = new();
    [Part] internal readonly holdAttachments attachments = new();
    [Part] internal readonly holdEditing editing = new();
    [Part] internal readonly holdSecondGrip secondGrip = new();
    [Part] internal readonly holdWield wield = new();

    public IKWeaponInfo thirdPersonWeaponInfo = new();
    public IKWeaponInfo firstPersonWeaponInfo = new();

    /// <summary>Carries the firing component; this is what moves.</summary>
    [BeginsAnew("hangs where his body is now", Reach = AnewReach.Place)] public SceneObject? weaponGameObject;

    /// <summary>The character that carries the weapon.</summary>
    public SceneObject? player;

    /// <summary>The character owns it.</summary>
    public bool weaponEnabled;

    public float aimFovValue { get; set; } = 45f;
    public float aimFovSpeed = 120f;
    public bool canAimInFirstPerson = true;

    /// <summary>Degrees that the body is turned to the right of the aim, so that the left hand reaches far.</summary>
    public float extraRotation;
    public bool useLowerRotationSpeedAimed { get; set; }
    public float verticalRotationSpeedAimedInFirstPerson = 4f;
    public float horizontalRotationSpeedAimedInFirstPerson = 4f;
    public bool useLowerRotationSpeedAimedThirdPerson;
    public float verticalRotationSpeedAimedInThirdPerson = 4f;
    public float horizontalRotationSpeedAimedInThirdPerson = 4f;
    public bool headLookWhenAiming;
    public float headLookSpeed;
    public Transform? headLookTarget;
    public bool hideWeaponIfKeptInThirdPerson;
    public bool canBeDropped = true;
    public bool canUnlockCursor;

    /// <summary>What lies on the ground after the weapon was dropped.</summary>
    public SceneObject? weaponPrefabModel;

    /// <summary>The same where weapons live in the inventory, if it is to be another one.</summary>
    public SceneObject? inventoryWeaponPrefabObject;

    /// <summary>How a shot shakes the camera.</summary>
    public bool sameValueBothViews;
    public bool useShotShakeInFirstPerson;
    public bool useShotShakeInThirdPerson;
    public weaponShotShakeInfo thirdPersonshotShakeInfo = new();
    public weaponShotShakeInfo firstPersonshotShakeInfo = new();
    public weaponShotShakeInfo firstPersonMeleeAttackShakeInfo = new();
    public weaponShotShakeInfo thirdPersonMeleeAttackShakeInfo = new();

    /// <summary>What is in the way of the barrel, and what a strike hits.</summary>
    public LayerMask layer;

    private bool startInitialized;

    public playerWeaponsManager? weaponsManager { get; private set; }

    /// <summary>The character wants this weapon in the hands, or will when he draws: alone, or as one of a pair.</summary>
    public bool currentWeapon => weaponsManager.OrNull()?.hands.chosen.has(this) ?? false;

    public Transform? currentHeadLookTarget => thirdPersonWeaponInfo.useWeaponRotationPoint
        ? thirdPersonWeaponInfo.weaponRotationPointHeadLookTarget.OrNull() ?? headLookTarget.OrNull()
        : headLookTarget.OrNull();

    public Transform weaponTransform => weaponGameObject.OrNull()?.Transform ?? Transform;

    internal playerWeaponSystem? firing => weaponGameObject.OrNull()?.Get<playerWeaponSystem>();

    /// <summary>The weapon is drawn in both views, but sways by itself.</summary>
    internal Transform? mesh => firing.OrNull()?.weaponSettings.weaponMesh.OrNull()?.Transform;

    public string getWeaponSystemName() => firing.OrNull()?.getWeaponSystemName() ?? "";

    public int getWeaponSystemKeyNumber() => firing.OrNull()?.getWeaponNumberKey() ?? 0;

    public playerWeaponSystem? getWeaponSystemManager() => firing;

    public void setWeaponSystemManager() =>
        weaponsManager = (firing.OrNull()?.playerControllerGameObject.OrNull() ?? player.OrNull())?.Get<playerWeaponsManager>();

    public bool isWeaponEnabled() => weaponEnabled;

    /// <summary>What isn't owned any more leaves the hands.</summary>
    [ActsOnce]
    public void setWeaponEnabledState(bool state)
    {
        weaponEnabled = state;
        if (weaponsManager is { } bearer && bearer.IsAlive())
        {
            if (!state)
            {
                bearer.hands.lose(this);
            }

            bearer.rack.countAgain();
        }
    }

    public bool isCurrentWeapon() => currentWeapon;

    public void enableOrDisableWeaponMesh(bool state)
    {
        mesh.OrNull()?.Object.SetActive(state);
        attachments.getWeaponAttachmentSystem()?.mounts.showWithWeapon(state);
    }

    protected override void OnStart()
    {
        if (!weaponsManager.IsAlive())
        {
            setWeaponSystemManager();
        }

        sway.setCurrentSwayInfo(true);
    }

    protected override void OnStep()
    {
        if (!startInitialized)
        {
            startInitialized = true;
            if (!carry.carrying)
            {
                poses.putAway();
            }

            if (!weaponEnabled || (hideWeaponIfKeptInThirdPerson && !carry.carrying))
            {
                enableOrDisableWeaponMesh(false);
            }
        }

        if (currentWeapon && weaponsManager.IsAlive())
        {
            if (weaponsManager.weaponsAreMoving())
            {
                return;
            }

            stance.follow(weaponsManager);
        }
    }
}
