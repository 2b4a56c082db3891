/*
 * Answers questions about the weapon's camera, movement and rounds, and changes the rounds on
 * request. The count lives in weaponSettings.clipSize, and both methods that change it tell the
 * bearer's weapons manager afterwards. Without a bearer the count still changes and nobody is
 * told.
 */
namespace Tarnwick.Game;

/// <summary>What lamps, beams and attachments ask the weapon that carries them.</summary>
public sealed partial class playerWeaponSystem
{
    /// <summary>
    /// Looked up anew on each use, so it follows a change of playerControllerGameObject.
    /// </summary>
    private playerWeaponsManager? bearer => playerControllerGameObject.OrNull()?.Get<playerWeaponsManager>();

    public Transform? getMainCameraTransform() => playerCameraGameObject.OrNull()?.Get<playerCamera>()?.getCameraTransform();

    /// <summary>In the hands, in either view.</summary>
    public bool carryingWeapon() => carryingWeaponInFirstPerson || carryingWeaponInThirdPerson;

    public bool weaponIsMoving() => Object.GetInParents<IKWeaponSystem>()?.isWeaponMoving() ?? false;

    public bool isWeaponOnRecoil() => false;

    public bool remainAmmoInClip() => weaponSettings.clipSize > 0;

    /// <summary>Never more than the magazine holds.</summary>
    public void useAmmo(int amount)
    {
        // clipSize is what is left, not the capacity: asked for 5 with 3 left, it takes 3 and
        // stops at 0.
        weaponSettings.clipSize -= Math.Min(amount, weaponSettings.clipSize);
        bearer.OrNull()?.updateAmmo();
    }

    public void getAndUpdateAmmo(int amount)
    {
        getAmmo(amount);
        bearer.OrNull()?.updateAmmo();
    }

    private void useAbility(bool isPressed)
    {
        // isPressed lets at most one of these two through, and each also needs its own switch
        // besides weaponWithAbility.
        raise(isPressed && weaponSettings.weaponWithAbility && weaponSettings.useDownButton, weaponSettings.downButtonAction);
        raise(!isPressed && weaponSettings.weaponWithAbility && weaponSettings.useUpButton, weaponSettings.upButtonAction);
    }

    private static void raise(bool isUsed, SceneEvent action)
    {
        if (isUsed)
        {
            action.Raise();
        }
    }
}
