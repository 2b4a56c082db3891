namespace Tarnwick.Game;

/// <summary>Who stands around the weapon: its character, camera and hands.</summary>
public sealed class weaponCompanions : ComponentPart<playerWeaponSystem>
{
    public playerWeaponsManager? weaponsManager { get; private set; }

    public IKWeaponSystem? IKWeaponManager { get; private set; }

    public playerCamera? playerCameraManager { get; private set; }

    public headBob? headBobManager { get; private set; }

    public Collider? playerCollider { get; private set; }

    /// <summary>Plays the weapon's own clips.</summary>
    public ClipPlayer? weaponAnimation { get; private set; }

    public AudioSource? weaponEffectsSource { get; private set; }

    /// <summary>The preview of a throw.</summary>
    public launchTrayectory? parable { get; private set; }

    internal bool areKnown { get; private set; }

    /// <summary>What its shots hurt. Weapons leave this to the weapons manager, powers have their own.</summary>
    internal LayerMask targets
    {
        get => field != LayerMask.Nothing ? field : weaponsManager.OrNull()?.targetToDamageLayer ?? Owner.layer;
        set;
    }

    /// <summary>What its shots leave marks on, by the same rule.</summary>
    internal LayerMask marked
    {
        get => field != LayerMask.Nothing ? field : weaponsManager.OrNull()?.targetForScorchLayer ?? Owner.layer;
        set;
    }

    /// <summary>The weapon hangs on another weapon, which stays in the hands when this one is empty.</summary>
    public bool isMounted => IKWeaponManager.IsAlive() && IKWeaponManager.getWeaponSystemManager() != Owner;

    /// <summary>Along the player's aim.</summary>
    internal Transform? mainCameraTransform => playerCameraManager.OrNull()?.aiming.eye;

    /// <summary>Shots go along it: the player's aim, or the eyes of a character without a camera.</summary>
    internal Transform? sight =>
        mainCameraTransform ?? weaponsManager.OrNull()?.playerManager?.playerCameraGameObject.OrNull()?.Transform;

    /// <summary>The first thing on the way of a shot that is no part of whoever holds the weapon.</summary>
    internal bool look(out RayHit hit, LayerMask layers)
    {
        if (playerCameraManager.OrNull() is { } rig)
        {
            return rig.aiming.find(out hit, layers: layers);
        }

        hit = default;
        return sight is { } eye
            && Physics.LookPast(Owner.playerControllerGameObject.OrNull()?.Transform, eye.Position, eye.Forward, out hit, layers: layers);
    }

    internal Camera? mainCamera => playerCameraManager.OrNull()?.mainCamera.OrNull();

    internal bool isFirstPerson => playerCameraManager.OrNull()?.firstPersonActive ?? false;

    /// <summary>
    /// In first person and in corners a camera of its own draws the weapon, and sees it at another angle. What the world's camera draws,
    /// such as fire at the muzzle, must stand here to be seen there.
    /// </summary>
    internal Vector3 findSeenPlace(Vector3 place)
    {
        weaponLikeness? seen = weaponsManager.OrNull()?.corner.of(IKWeaponManager);
        place = seen?.placeOf(place) ?? place;
        if (!(isFirstPerson || seen != null)
            || mainCamera is not { } world || weaponsManager.OrNull()?.weaponsCamera.OrNull() is not { IsRunning: true } own)
        {
            return place;
        }

        float wider = MathF.Tan(world.FieldOfView * Maths.DegreesToRadians * 0.5f)
            / MathF.Tan(own.FieldOfView * Maths.DegreesToRadians * 0.5f);
        return world.Transform.ToWorldPoint(world.Transform.ToLocalPoint(place) * new Vector3(wider, wider, 1f));
    }

    public void setCharacter(SceneObject? newPlayerControllerGameObject, SceneObject? newPlayerCameraGameObject)
    {
        Owner.playerControllerGameObject = newPlayerControllerGameObject;
        Owner.playerCameraGameObject = newPlayerCameraGameObject;
    }

    /// <summary>Finds them anew.</summary>
    public void getWeaponComponents()
    {
        areKnown = true;
        SceneObject? character = Owner.playerControllerGameObject.OrNull();
        weaponsManager = character?.Get<playerWeaponsManager>();
        playerCollider = character?.Get<Collider>();
        playerCameraManager = Owner.playerCameraGameObject.OrNull()?.Get<playerCamera>();
        headBobManager = weaponsManager.OrNull()?.headBobManager;
        weaponEffectsSource = Owner.Get<AudioSource>();
        weaponAnimation = Owner.Get<ClipPlayer>();
        parable = Object.GetInChildren<launchTrayectory>();
        IKWeaponManager = Object.GetInParents<IKWeaponSystem>();
        if (parable.IsAlive())
        {
            parable.character = parable.character.OrNull() ?? character;
            parable.characterCamera = parable.characterCamera.OrNull() ?? Owner.playerCameraGameObject;
        }
    }

    public IKWeaponSystem? getIKWeaponSystem() => IKWeaponManager.OrNull();

    /// <summary>Ask anew each time: another view aims from elsewhere.</summary>
    public Transform? getMainCameraTransform() => mainCameraTransform;

    public bool weaponIsMoving() => IKWeaponManager.OrNull()?.moving ?? false;

    public bool isWeaponOnRecoil() => IKWeaponManager.OrNull()?.weaponOnRecoil ?? false;
}
