/*
 * Lets others replace the list of named shakes that the head bob holds.
 */
namespace Tarnwick.Game;

/// <summary>Shakes by shots, hits and explosions.</summary>
public sealed partial class headBob
{
    public void setShotShakeState(IKWeaponSystem.weaponShotShakeInfo shotShakeInfo) { }

    public void setExternalShakeState(externalShakeInfo shakeInfo) { }

    public void setExternalShakeStateByIndex(int index, bool isFirstPerson) { }

    public void setExternalShakeStateByName(string shakeName, float multiplierValue) { }

    public void setExternalShakeStateToRepeat(externalShakeInfo shakeInfo) { }

    public void setExternalShakeDuration() { }

    public void checkDecreaseShake() { }

    public void stopExternalShake() { }

    /// <summary>Raised when the next shake starts and ends.</summary>
    public void setCurrentExternalCameraShakeSystemEvents(SceneEvent eventAtStart, SceneEvent eventAtEnd) { }

    public void disableUseShakeEventState() { }

    public void setShakeInManagerList(int index) { }

    /// <summary>
    /// Keeps the given list itself, not a copy: whoever changes that list later changes it for this
    /// head bob too, and several head bobs given the same list share its elements. The earlier list
    /// is dropped, not merged.
    /// </summary>
    public void updateExternalShakeInfoList(List<externalShakeInfoListElement> newList) => externalShakeInfoList = newList;
}
