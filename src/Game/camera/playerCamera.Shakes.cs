namespace Tarnwick.Game;

/// <summary>Shakes and head bob that others ask the rig for.</summary>
public sealed partial class playerCamera
{
    public string currentCameraShakeStateName { get; private set; } = "";

    public void setShakeCameraState(bool state, string stateName)
    {
        settings.shake = state;
        currentCameraShakeStateName = stateName;
    }

    public void shakeCamera() => setShakeCameraState(true, "Shaking");

    /// <summary>Makes the shake a strong one.</summary>
    public void accelerateShake(bool value) => settings.accelerateShaking = value;

    public void stopShakeCamera()
    {
        settings.shake = false;
        settings.accelerateShaking = false;
        headBobManager.OrNull()?.setDefaultState();
    }

    public bool isCameraShaking() => settings.shake;

    public void playOrPauseHeadBob(bool state) => headBobManager.OrNull()?.playOrPauseHeadBob(state);

    public void setFirstOrThirdHeadBobView(bool state) => headBobManager.OrNull()?.setFirstOrThirdHeadBobView(state);

    public headBob? getHeadBobManager() => headBobManager;

    /// <summary>Asks again in every frame: steps and jumps ask for their own states meanwhile.</summary>
    private void askForShake()
    {
        if (settings.enableShakeCamera && settings.shake)
        {
            headBobManager.OrNull()?.setState(settings.accelerateShaking ? "High Shaking" : currentCameraShakeStateName);
        }
    }
}
