namespace Tarnwick.Game;

/// <summary>Puts the character's hands and body where weapons, seats and handles want them.</summary>
[Order(40)]
[Outline("arms, body and head on things")]
public sealed class IKSystem : Component
{
    [Partner] public playerWeaponsManager? weaponsManager;

    private Routine? rightHand;
    private Routine? leftHand;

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

    /// <summary>The hands go to a weapon, or let go of it. So far that takes time, but they don't move.</summary>
    public void setIKWeaponState(bool state, IKWeaponSystem.IKWeaponInfo IKPositions, bool useHandToDrawWeapon)
    {
        if (!state)
        {
            stopHands();
            rightHand = StartRoutine(letGo());
        }
        else if (useHandToDrawWeapon && weaponsManager.IsAlive())
        {
            usingWeapons = true;
            if (weaponsManager.usingDualWeapon && !IKPositions.usedOnRightHand)
            {
                StopRoutine(leftHand);
                leftHand = StartRoutine(reach(weaponsManager, IKPositions));
            }
            else
            {
                StopRoutine(rightHand);
                rightHand = StartRoutine(reach(weaponsManager, IKPositions));
            }
        }
    }

    public void quickDrawWeaponState(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        stopHands();
        usingWeapons = true;
    }

    public void quickKeepWeaponState() { }

    public void setDisableWeaponsState(bool state) { }

    public void stopIKWeaponsActions()
    {
        stopHands();
        usingWeapons = false;
    }

    public void setUsingWeaponsState(bool state) => usingWeapons = state;

    public void setUsingDualWeaponState(bool state)
    {
        if (!state)
        {
            setIKWeaponState(false, new IKWeaponSystem.IKWeaponInfo(), false);
        }
    }

    public void setIKWeaponsRightHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions) { }

    public void setIKWeaponsLeftHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions) { }

    public void disableIKWeight() { }

    private void stopHands()
    {
        StopRoutine(rightHand);
        StopRoutine(leftHand);
    }

    private IEnumerator<Wait> reach(playerWeaponsManager weapons, IKWeaponSystem.IKWeaponInfo info)
    {
        yield return Wait.Seconds(0.2f);
        if (weapons.usingDualWeapon)
        {
            weapons.dualWeaponReadyToMove(info.usedOnRightHand);
        }
        else
        {
            weapons.weaponReadyToMove();
        }
    }

    private IEnumerator<Wait> letGo()
    {
        yield return Wait.Seconds(0.2f);
        usingWeapons = false;
    }
}
