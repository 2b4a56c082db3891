namespace Tarnwick.Game;

/// <summary>
/// The camera helps to aim: it turns to what is nearest to the middle of the picture. In the player's own view only for those who need it:
/// with a gamepad or with fingers.
/// </summary>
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
        if (camera.showsCharacter)
        {
            helpFreely(camera, isAiming && useAimAssistInThirdPerson);
            return;
        }

        camera.setMaxDistanceToCameraCenter(useMaxDistanceToCameraCenterAimAssist, maxDistanceToCameraCenterAimAssist);
        if (useAimAssistInLockedCamera)
        {
            camera.setLookAtTargetOnLockedCameraState();
        }

        camera.setLookAtTargetState(isAiming, null);
    }

    internal void helpInFirstPerson(playerCamera? camera, bool isAiming)
    {
        if (camera.IsAlive())
        {
            helpFreely(camera, isAiming && useAimAssistInFirstPerson);
        }
    }

    /// <summary>
    /// For a moment; then the view is the player's again. Whoever wants no help or looks at somebody already is left alone.
    /// </summary>
    private void helpFreely(playerCamera camera, bool isWanted)
    {
        bool isUseful = isWanted && camera is { lookAtTargetEnabled: true, lookingAtTarget: false } && camera.playerInput is { } hands
            && (hands.hasGamepadInHand || hands.usingTouchControls);
        if (isUseful)
        {
            camera.setLookAtTargetSpeedValue(aimAssistLookAtTargetSpeed);
            camera.setMaxDistanceToCameraCenter(useMaxDistanceToCameraCenterAimAssist, maxDistanceToCameraCenterAimAssist);
            camera.setLookAtTargetState(true, null);
            camera.setLookAtTargetEnabledStateDuration(true, camera.timeToStopAimAssist, true);
        }
    }
}
