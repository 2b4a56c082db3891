namespace Tarnwick.Game;

/// <summary>The camera helps to aim: it turns to what is nearest to the middle of the picture.</summary>
public sealed class aimAssist : ComponentPart<Component>
{
    public bool useAimAssistInThirdPerson;
    public bool useAimAssistInFirstPerson;
    public bool useAimAssistInLockedCamera = true;
    public float aimAssistLookAtTargetSpeed = 4f;
    public bool useMaxDistanceToCameraCenterAimAssist;
    public float maxDistanceToCameraCenterAimAssist;

    /// <param name="cursor">Shows where the player aims in views that don't turn.</param>
    /// <param name="isAiming">In third person.</param>
    internal void help(playerCamera? camera, Element? cursor, bool isAiming)
    {
        if (!camera.IsAlive())
        {
            return;
        }

        // Views that stand in the level have no other way to aim.
        camera.setCurrentLockedCameraCursor(isAiming ? cursor : null);
        if (!useAimAssistInThirdPerson && camera.isCameraTypeFree())
        {
            return;
        }

        prepare(camera);
        if (!camera.isCameraTypeFree() && useAimAssistInLockedCamera)
        {
            camera.setLookAtTargetOnLockedCameraState();
        }

        camera.setLookAtTargetState(isAiming, null);
    }

    internal void helpInFirstPerson(playerCamera? camera, bool isAiming)
    {
        if (useAimAssistInFirstPerson && camera.IsAlive())
        {
            prepare(camera);
            camera.setLookAtTargetState(isAiming, null);
        }
    }

    private void prepare(playerCamera camera)
    {
        if (camera.isCameraTypeFree())
        {
            camera.setLookAtTargetSpeedValue(aimAssistLookAtTargetSpeed);
            camera.setLookAtTargetEnabledStateDuration(true, camera.timeToStopAimAssist, true);
        }

        camera.setMaxDistanceToCameraCenter(useMaxDistanceToCameraCenterAimAssist, maxDistanceToCameraCenterAimAssist);
    }
}
