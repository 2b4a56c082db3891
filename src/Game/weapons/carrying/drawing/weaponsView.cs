namespace Tarnwick.Game;

/// <summary>First person shows weapons before the camera, third person on the body. What is in the hands goes over with the view.</summary>
public sealed class weaponsView : ComponentPart<playerWeaponsManager>
{
    private readonly List<Transform> parts = [];

    /// <summary>All weapons hang below it.</summary>
    public Transform? weaponsParent;
    public Transform? firstPersonParent;

    /// <summary>Left out, it is the chest: carried weapons move with the body.</summary>
    public Transform? thirdPersonParent;

    /// <summary>Where <see cref="weaponsParent"/> lies below its parent in each view; left out, right on it.</summary>
    public Transform? weaponsTransformInFirstPerson;
    public Transform? weaponsTransformInThirdPerson;

    /// <summary>Draws only the weapon, over everything else.</summary>
    public Camera? weaponsCamera;
    public string weaponsLayer = "Default";

    internal (Vector3 Position, Quaternion Rotation) firstPersonPlace { get; private set; }

    private (Vector3 Position, Quaternion Rotation) thirdPersonPlace = (Vector3.Zero, Quaternion.Identity);

    /// <summary>Nobody else sees what first person holds before the camera: the body of others' pictures has hands of its own.</summary>
    internal Camera? eyes => weaponsCamera.OrNull() ?? Owner.playerCameraManager?.mainCamera.OrNull();

    /// <summary>The weapons hang before the camera, not on the body.</summary>
    private bool hangsBeforeCamera;

    public bool isThirdPersonView => !isFirstPersonActive();

    public bool isFirstPersonActive() => Owner.playerCameraManager?.firstPersonActive ?? false;

    /// <summary>The weapons hang where the present view wants them.</summary>
    public void checkTypeView()
    {
        if (hangsBeforeCamera != isFirstPersonActive())
        {
            setCurrentWeaponsParent(!hangsBeforeCamera);
        }
    }

    public void checkTypeViewBeforeStart() => checkTypeView();

    public void setThirdPersonParent(Transform? newParent) => thirdPersonParent = newParent;

    /// <summary>The weapons hang where a view wants them, all of them put away.</summary>
    public void setWeaponsParent(bool isFirstPerson, bool settingInEditor)
    {
        hangsBeforeCamera = isFirstPerson;
        showBeforeCamera();

        Transform? parent = (isFirstPerson ? firstPersonParent : thirdPersonParent).OrNull();
        if (weaponsParent.IsAlive() && parent != null)
        {
            (Vector3 position, Quaternion rotation) = isFirstPerson ? firstPersonPlace : thirdPersonPlace;
            weaponsParent.SetParent(parent, keepPose: false);
            weaponsParent.LocalPosition = position;
            weaponsParent.LocalRotation = rotation;
        }

        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.IsAlive())
            {
                putAway(weapon, isFirstPerson);
            }
        }

        Owner.IKManager?.stopIKWeaponsActions();
    }

    /// <summary>The weapons' own camera draws as long as there is something before it.</summary>
    internal void showBeforeCamera() => weaponsCamera.OrNull()?.Enabled = hangsBeforeCamera || Owner.corner.isHere;

    /// <summary>The camera goes to first or third person. Whatever the hands were doing is done there.</summary>
    public void setCurrentWeaponsParent(bool isFirstPerson)
    {
        bool wasDrawn = Owner.drawing.isUsingWeapons();
        if (wasDrawn)
        {
            Owner.holstering.leaveView(wasFirstPerson: !isFirstPerson);
        }

        Owner.playerCameraManager?.setOriginalRotationSpeed();
        setWeaponsParent(isFirstPerson, false);
        if (wasDrawn)
        {
            Owner.drawing.takeAlong();
            Owner.aim.aimCurrentWeaponWhenItIsReady(Owner.aim.aimModeInputPressed);
        }
    }

    /// <summary>What is part of a weapon is drawn by the same camera.</summary>
    public void setWeaponPartLayer(SceneObject weaponPart)
    {
        parts.Clear();
        weaponPart.GetInChildren(parts, includeInactive: true);
        foreach (Transform part in parts)
        {
            part.Object.SetLayer(isFirstPersonActive() ? weaponsLayer : "Default");
            part.Object.Get<MeshRenderer>()?.SeenOnlyBy = isFirstPersonActive() ? eyes : null;
        }
    }

    internal void rememberPlaces()
    {
        firstPersonPlace = placeOf(weaponsTransformInFirstPerson);
        if (weaponsTransformInThirdPerson.IsAlive())
        {
            thirdPersonPlace = placeOf(weaponsTransformInThirdPerson);
        }

        hangOnChest();
        if (weaponsCamera.IsAlive() && Owner.playerCameraManager?.mainCamera.OrNull() is { } main)
        {
            main.Layers = ~(~main.Layers | weaponsCamera.Layers);
        }
    }

    /// <summary>Called before the first pose, when the figure still stands upright.</summary>
    private void hangOnChest()
    {
        if (thirdPersonParent.IsAlive() || !weaponsParent.IsAlive() || Owner.Get<Animator>()?.Bone(HumanBone.Chest) is not { } chest)
        {
            return;
        }

        thirdPersonParent = chest;
        thirdPersonPlace.Rotation = chest.Rotation.Inverse() * Transform.Rotation;
        weaponsParent.SetParent(chest, keepPose: false);
        weaponsParent.LocalPosition = thirdPersonPlace.Position;
        weaponsParent.LocalRotation = thirdPersonPlace.Rotation;
    }

    private static (Vector3 Position, Quaternion Rotation) placeOf(Transform? place) =>
        place.IsAlive() ? (place.LocalPosition, place.LocalRotation) : (Vector3.Zero, Quaternion.Identity);

    private void putAway(IKWeaponSystem weapon, bool isFirstPerson)
    {
        playerWeaponSystem? firing = weapon.getWeaponSystemManager();
        weaponsHolstering.keepAtOnce(weapon, wasFirstPerson: !isFirstPerson);
        SceneObject? mesh = firing?.weaponSettings.weaponMesh.OrNull();
        if (mesh != null)
        {
            setWeaponPartLayer(mesh);
            mesh.Transform.LocalPosition = Vector3.Zero;
            mesh.Transform.LocalRotation = Quaternion.Identity;
        }

        // Else the weapon is drawn over its own display.
        if (firing?.weaponSettings.HUD.OrNull() is { } display)
        {
            setWeaponPartLayer(display);
        }

        Transform? keepPosition = (isFirstPerson ? weapon.firstPersonWeaponInfo : weapon.thirdPersonWeaponInfo).keepPosition.OrNull();
        if (keepPosition != null)
        {
            Transform moving = weapon.weaponTransform.OrNull() ?? weapon.Transform;
            moving.SetParent(isFirstPerson ? weapon.Transform : keepPosition.Parent, keepPose: false);
            moving.LocalPosition = keepPosition.LocalPosition;
            moving.LocalRotation = keepPosition.LocalRotation;
        }

        weapon.enableOrDisableFirstPersonArms(false);
        weapon.enableOrDisableWeaponMesh(weapon.weaponEnabled && !isFirstPerson && !weapon.hideWeaponIfKeptInThirdPerson);
        firing?.changeHUDPosition(!isFirstPerson);
        weapon.setCurrentSwayInfo(true);
    }
}
