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
    /// <param name="isAtEnemies">What is in the hands is meant for them.</param>
    internal void help(playerCamera? camera, Element? cursor, bool isAiming, bool isAtEnemies)
    {
        if (!camera.IsAlive())
        {
            return;
        }

        // Views that stand in the level have no other way to aim.
        camera.setCurrentLockedCameraCursor(isAiming ? cursor : null);
        if (camera.showsCharacter)
        {
            helpFreely(camera, isAiming && isAtEnemies && useAimAssistInThirdPerson);
            return;
        }

        camera.setMaxDistanceToCameraCenter(useMaxDistanceToCameraCenterAimAssist, maxDistanceToCameraCenterAimAssist);
        if (useAimAssistInLockedCamera && isAtEnemies)
        {
            camera.setLookAtTargetOnLockedCameraState();
        }

        camera.setLookAtTargetState(isAiming, null);
    }

    /// <summary>
    /// The next shot of somebody who only pressed fire: his enemy hasn't stood still since the last. Whoever turns the view knows better.
    /// </summary>
    internal void helpAgain(playerCamera? camera, bool isAtEnemies)
    {
        if (camera is { showsCharacter: true, targets.isHandAtRest: true })
        {
            helpFreely(camera, isAtEnemies && useAimAssistInThirdPerson);
        }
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
            camera.setMaxDistanceToCameraCenter(useMaxDistanceToCameraCenterAimAssist, maxDistanceToCameraCenterAimAssist);
            camera.targets.help(aimAssistLookAtTargetSpeed);
        }
    }
}
