namespace Tarnwick.Game;

/// <summary>Puts the character's hands and body where weapons, seats and handles want them.</summary>
[Order(40)]
[Outline("arms, body and head on things")]
public sealed class IKSystem : Component
{
    [Partner] public playerWeaponsManager? weaponsManager;

    /// <summary>The hands are on a weapon, or on their way to or from one.</summary>
    public bool usingWeapons { get; private set; }

    /// <summary>Hands and feet hold the jetpack while it burns.</summary>
    public void jetpackState(bool state, jetpackSystem.IKJetpackInfo info) { }

    /// <summary>Hands and feet take the pose of flight.</summary>
    public void flyingModeState(bool state, flySystem.IKFlyInfo info) { }

    /// <summary>Hands hold the carriage, and the body hangs below it.</summary>
    public void ziplineState(bool state, zipline.IKZiplineInfo info) { }

    public void setIKBodyState(bool state, string IKBodyStateName) { }

    /// <summary>What carries the model, so that the body can be moved against the character.</summary>
    public Transform? getIKBodyCOM() => null;

    /// <summary>The hands go to a weapon, or let go of it. So far they have no way to go.</summary>
    public void setIKWeaponState(bool state, IKWeaponSystem.IKWeaponInfo IKPositions, bool useHandToDrawWeapon)
    {
        if (state && useHandToDrawWeapon)
        {
            if (weaponsManager is { usingDualWeapon: true })
            {
                weaponsManager.dualWeaponReadyToMove(IKPositions.usedOnRightHand);
            }
            else
            {
                weaponsManager.OrNull()?.weaponReadyToMove();
            }
        }
    }

    public void quickDrawWeaponState(IKWeaponSystem.IKWeaponInfo IKPositions) { }

    public void quickKeepWeaponState() { }

    public void setDisableWeaponsState(bool state) { }

    public void stopIKWeaponsActions() { }

    public void setUsingWeaponsState(bool state) => usingWeapons = state;

    public void setUsingDualWeaponState(bool state) { }

    public void setIKWeaponsRightHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions) { }

    public void setIKWeaponsLeftHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions) { }

    public void disableIKWeight() { }
}
