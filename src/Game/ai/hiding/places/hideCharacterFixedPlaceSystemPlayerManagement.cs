namespace Tarnwick.Game;

/// <summary>Hands a player's keys on to the place in which he hides.</summary>
public sealed class hideCharacterFixedPlaceSystemPlayerManagement : Component
{
    public bool useEventsOnStateChange;
    public SceneEvent evenOnStateEnabled = new();
    public SceneEvent eventOnStateDisabled = new();

    private hideCharacterFixedPlaceSystem? currentFixedHideSystem;

    public bool playerHiding { get; private set; }

    public void setPlayerHidingState(bool state)
    {
        playerHiding = state;
        checkEventsOnStateChange(state);
    }

    public void checkEventsOnStateChange(bool state)
    {
        if (useEventsOnStateChange)
        {
            (state ? evenOnStateEnabled : eventOnStateDisabled).Raise();
        }
    }

    public void setcurrentFixedHideSystem(hideCharacterFixedPlaceSystem? system) => currentFixedHideSystem = system;

    public void hideInputResetCameraTransform() => currentFixedHideSystem.OrNull()?.inputResetCameraTransform();

    public void hideInputSetIncreaseZoomStateByButton(bool state) => currentFixedHideSystem.OrNull()?.inputSetIncreaseZoomStateByButton(state);

    public void hideInputSetDecreaseZoomStateByButton(bool state) => currentFixedHideSystem.OrNull()?.inputSetDecreaseZoomStateByButton(state);

    public void hideInputSetZoomValueByMouseWheel(bool state) => currentFixedHideSystem.OrNull()?.inputSetZoomValueByMouseWheel(state);
}
