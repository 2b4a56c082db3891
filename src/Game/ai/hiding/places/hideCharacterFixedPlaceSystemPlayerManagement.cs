/*
 * Remembers which place the player uses and whether he is in it, and passes his view and zoom keys
 * to that place; hidingCharacterHold sets the place first and the hiding state afterwards.
 */
namespace Tarnwick.Game;

/// <summary>Hands a player's keys on to the place in which he hides.</summary>
[ActsOnce]
public sealed partial class hideCharacterFixedPlaceSystemPlayerManagement : Component, IAnswersKeys
{
    [Part] internal readonly stateChangeEvents changes = new();

    private hideCharacterFixedPlaceSystem? currentFixedHideSystem;

    public bool playerHiding { get; private set; }

    /// <summary>
    /// Every operation gets the same answer, whatever its name: yes while he hides, no otherwise.
    /// </summary>
    bool IAnswersKeys.answers(string operation) => playerHiding;

    public void setPlayerHidingState(bool state)
    {
        playerHiding = state;
        changes.checkEventsOnStateChange(state);
    }

    /// <summary>
    /// Getting out doesn't clear this, so the last place stays set until another is taken; with
    /// none, the key methods do nothing.
    /// </summary>
    public void setcurrentFixedHideSystem(hideCharacterFixedPlaceSystem? system) => currentFixedHideSystem = system;

    public void hideInputResetCameraTransform() => currentFixedHideSystem.OrNull()?.inputResetCameraTransform();

    public void hideInputSetIncreaseZoomStateByButton(bool state) =>
        currentFixedHideSystem.OrNull()?.inputSetIncreaseZoomStateByButton(state);

    public void hideInputSetDecreaseZoomStateByButton(bool state) =>
        currentFixedHideSystem.OrNull()?.inputSetDecreaseZoomStateByButton(state);

    public void hideInputSetZoomValueByMouseWheel(bool state) => currentFixedHideSystem.OrNull()?.inputSetZoomValueByMouseWheel(state);
}
