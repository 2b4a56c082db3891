/*
 * Moves the camera nearer or farther by changing Z of camPositionOffset, which is negative while
 * the camera stands behind. Each step of the wheel is clamped first; then, with
 * useCameraMouseWheelStates, the distance range that holds is looked up and entered, and otherwise
 * the step may switch between first and third person. The index and the isCurrentCameraState marks
 * share the memory of the current range: begin reads the index from the marks, and noticeNewState
 * sets both from the distance without raising events.
 */
namespace Tarnwick.Game;

/// <summary>The mouse wheel brings the camera closer or farther.</summary>
[ActsOnce]
public sealed class cameraWheel : ComponentPart<playerCamera>
{
    public bool moveCameraPositionWithMouseWheelActive;
    public float moveCameraPositionBackwardWithMouseWheelSpeed = 0.3f;
    public float moveCameraPositionForwardWithMouseWheelSpeed = 0.3f;
    public float minDistanceToChangeToFirstPerson = 0.1f;
    public float maxExtraDistanceOnThirdPerson = 1f;
    public bool useCameraMouseWheelStates;
    public List<playerCamera.cameraMouseWheelStates> cameraMouseWheelStatesList = [];

    private int currentMouseWheelStateIndex;

    /// <summary>Metres by which he has brought this view closer; below zero, farther.</summary>
    internal float nearer => Owner.states.lerpState.camPositionOffset.Z - Owner.states.lerpState.originalCamPositionOffset.Z;

    /// <summary>True moves the camera farther.</summary>
    public void inputMoveCameraCloserOrFartherFromPlayer(bool movingDirection)
    {
        if (!moveCameraPositionWithMouseWheelActive || !Owner.modes.isCameraTypeFree() || !Owner.modes.cameraCanBeUsed)
        {
            return;
        }

        float usual = Owner.states.lerpState.originalCamPositionOffset.Z;
        // Without ranges, a step forward takes back the whole extra distance at once: with usual
        // -3 and an extra of 1, steps back of 0.3 lead down to -4, and the next step forward gives
        // -3.7, clamped to -3.
        float farthest = useCameraMouseWheelStates || movingDirection ? usual - maxExtraDistanceOnThirdPerson : usual;
        float change = movingDirection ? -moveCameraPositionBackwardWithMouseWheelSpeed : moveCameraPositionForwardWithMouseWheelSpeed;
        float z = Maths.Clamp(Owner.states.lerpState.camPositionOffset.Z + change, farthest, 0f);
        // A step back leaves first person, and a step forward enters it once little distance
        // remains. If the view may not change, the method returns before the offset is written, so
        // the camera stays put.
        bool changesView = !useCameraMouseWheelStates
            && (movingDirection ? Owner.firstPersonActive : !Owner.firstPersonActive && -z <= minDistanceToChangeToFirstPerson);
        if (changesView && (!Owner.views.canPlayerChangeView || Owner.views.aimingInThirdPerson))
        {
            return;
        }

        Owner.states.lerpState.camPositionOffset = Owner.states.lerpState.camPositionOffset with { Z = z };
        if (useCameraMouseWheelStates)
        {
            findWheelState(-z);
        }
        else if (changesView)
        {
            Owner.views.changeCameraToThirdOrFirstView();
            Owner.views.keepChoice();
        }
    }

    /// <summary>
    /// Counts from the usual offset, not the present one, so repeated calls don't add up: with
    /// usual -3 and an extra of 1, 1 metre gives -2 and -5 metres give -4.
    /// </summary>
    internal void comeNearer(float metres)
    {
        Vector3 usual = Owner.states.lerpState.originalCamPositionOffset;
        Owner.states.lerpState.camPositionOffset =
            usual with { Z = Maths.Clamp(usual.Z + metres, usual.Z - maxExtraDistanceOnThirdPerson, MathF.Max(usual.Z, 0f)) };
        noticeNewState();
    }

    /// <summary>Enters a range, with its events and its view.</summary>
    public void updateCurrentMousWheelCameraState(int newIndex)
    {
        playerCamera.cameraMouseWheelStates entered = cameraMouseWheelStatesList[newIndex];
        // Compares with the old index, which is therefore replaced only at the end: going from 2
        // to 1 is from below, and the same index counts as from above.
        bool fromBelow = newIndex < currentMouseWheelStateIndex;
        (fromBelow ? entered.eventFromBelowCameraState : entered.eventFromAboveCameraState).Raise();
        if (fromBelow ? entered.changeCameraFromBelowStateWithName : entered.changeCameraFromAboveStateWithName)
        {
            Owner.states.setCameraState(entered.Name);
        }

        entered.isCurrentCameraState = true;
        currentMouseWheelStateIndex = newIndex;
    }

    public void updateCurrentMouseWheelCameraStateByDistance()
    {
        float distance = MathF.Abs(Owner.states.lerpState.camPositionOffset.Z);
        for (int i = 0; i < cameraMouseWheelStatesList.Count; i++)
        {
            playerCamera.cameraMouseWheelStates state = cameraMouseWheelStatesList[i];
            state.isCurrentCameraState = holds(state, distance);
            // If no range holds, the old index stays; where ranges overlap, the last that holds
            // gives it.
            currentMouseWheelStateIndex = state.isCurrentCameraState ? i : currentMouseWheelStateIndex;
        }
    }

    private static bool holds(playerCamera.cameraMouseWheelStates state, float distance) =>
        distance >= state.cameraDistanceRange.X && distance <= state.cameraDistanceRange.Y;

    internal void noticeNewState()
    {
        if (moveCameraPositionWithMouseWheelActive && useCameraMouseWheelStates)
        {
            updateCurrentMouseWheelCameraStateByDistance();
        }
    }

    internal void begin()
    {
        if (moveCameraPositionWithMouseWheelActive)
        {
            // FindLastIndex gives -1 when nothing is marked, which becomes 0.
            currentMouseWheelStateIndex = Math.Max(0, cameraMouseWheelStatesList.FindLastIndex(static state => state.isCurrentCameraState));
        }
    }

    private void findWheelState(float distance)
    {
        for (int i = 0; i < cameraMouseWheelStatesList.Count; i++)
        {
            playerCamera.cameraMouseWheelStates state = cameraMouseWheelStatesList[i];
            int entered = i;
            if (!holds(state, distance))
            {
                state.isCurrentCameraState = false;
                continue;
            }

            if (state.isCurrentCameraState)
            {
                // The range is current already, so only its neighbour can be entered, if the range
                // asks for it, the distance has reached its minimum and the neighbour exists.
                // Otherwise the search goes on, since a later range may overlap this one.
                entered = state.changeToAboveCameraState ? i - 1 : i + 1;
                if (!state.changeCameraIfDistanceChanged || distance < state.minCameraDistanceToChange
                    || entered < 0 || entered >= cameraMouseWheelStatesList.Count)
                {
                    continue;
                }

                state.isCurrentCameraState = false;
            }

            // Choosing a view marks ranges by its own distance; the one that was entered counts.
            updateCurrentMousWheelCameraState(entered);
            cameraMouseWheelStatesList[entered].isCurrentCameraState = true;
            return;
        }
    }
}
