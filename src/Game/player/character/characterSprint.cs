namespace Tarnwick.Game;

/// <summary>The fastest run, and how the camera shows it.</summary>
public sealed class characterSprint : characterPart
{
    /// <summary>Running doubles the animation's speed.</summary>
    public bool sprintEnabled = true;
    public bool changeCameraFovOnSprint = true;
    public bool shakeCameraOnSprintThirdPerson = true;
    public string sprintThirdPersonCameraShakeName = "Sprint Shake";

    private bool isSprintShown;

    /// <summary>While true, a shake has the camera and the steps don't ask for head bob.</summary>
    public bool setHeadbodStatesPaused { get; private set; }

    public void changeSprintFovThirdPerson(bool value) => Owner.playerCameraManager?.changeCameraFov(value);

    public void setSprintEnabledState(bool state) => sprintEnabled = state;

    public bool isSprintEnabled() => sprintEnabled;

    internal void resumeHeadBob() => setHeadbodStatesPaused = false;

    /// <summary>
    /// Only a free camera behind the character shows a sprint; it begins and ends with that view, too. At a wall there is nothing to show.
    /// </summary>
    internal void showSprint()
    {
        bool sprints = sprintEnabled && Owner.gait.running && Owner.wayAhead.paceAhead > 0.3f;
        bool isSeenFromBehind = !Owner.perspective.lockedCameraActive && !Owner.perspective.firstPersonActive;
        bool isShown = changeCameraFovOnSprint && sprints && isSeenFromBehind;
        if (isShown == isSprintShown)
        {
            return;
        }

        isSprintShown = isShown;
        changeSprintFovThirdPerson(isShown);
        if (shakeCameraOnSprintThirdPerson)
        {
            setHeadbodStatesPaused = isShown;
            Owner.playerCameraManager?.setShakeCameraState(isShown, sprintThirdPersonCameraShakeName);
        }
    }
}
