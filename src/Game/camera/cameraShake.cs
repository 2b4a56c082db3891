/*
 * Stores a shake as flags in Owner.settings and a state name here. Nothing shakes by that alone:
 * ask hands the state to headBobManager on each call while both enableShakeCamera and shake are
 * set. stopShakeCamera clears the flags and puts the head bob back to its default state.
 */
namespace Tarnwick.Game;

/// <summary>Shakes and head bob that others ask the rig for.</summary>
public sealed class cameraShake : ComponentPart<playerCamera>
{
    [BeginsAnew("the last shake")] public string currentCameraShakeStateName { get; private set; } = "";

    public void setShakeCameraState(bool state, string stateName)
    {
        Owner.settings.shake = state;
        currentCameraShakeStateName = stateName;
        // An unknown name is only logged; the flag and the name are already stored by then.
        if (state && Owner.headBobManager.IsAlive() && !Owner.headBobManager.bobStatesList.Exists(bob => bob.Name == stateName))
        {
            Scene.Log.Error($"{Object.Path}: headBob has no state called \"{stateName}\" to shake the camera with");
        }
    }

    [ActsOnce]
    public void shakeCamera() => setShakeCameraState(true, "Shaking");

    /// <summary>Makes the shake a strong one.</summary>
    [ActsOnce]
    public void accelerateShake(bool value) => Owner.settings.accelerateShaking = value;

    [ActsOnce]
    public void stopShakeCamera()
    {
        // With this flag still set, the next ask would replace the default state with the shake
        // again.
        Owner.settings.shake = false;
        Owner.settings.accelerateShaking = false;
        Owner.headBobManager?.setDefaultState();
    }

    public bool isCameraShaking() => Owner.settings.shake;

    public void playOrPauseHeadBob(bool state) => Owner.headBobManager?.playOrPauseHeadBob(state);

    public void setFirstOrThirdHeadBobView(bool state) => Owner.headBobManager?.setFirstOrThirdHeadBobView(state);

    public headBob? getHeadBobManager() => Owner.headBobManager;

    /// <summary>Asks again in every frame: steps and jumps ask for their own states meanwhile.</summary>
    internal void ask()
    {
        if (Owner.settings.enableShakeCamera && Owner.settings.shake)
        {
            // The strong shake goes before the stored name, but accelerateShaking alone starts
            // nothing.
            Owner.headBobManager?.setState(Owner.settings.accelerateShaking ? "High Shaking" : currentCameraShakeStateName);
        }
    }
}
