/*
 * Passes key operations on to the table that was last set as current, and does nothing if there is
 * none. When a use starts, puzzleSystem first sets itself here, then reports the state through
 * setUsingPuzzleState; at the end it reports only the state. The table checks for itself whether
 * it is in use before it acts on an input.
 */
namespace Tarnwick.Game;

/// <summary>Hands the player's keys to the puzzle in use.</summary>
[ActsOnce]
public sealed class puzzleSystemPlayerManagement : Component, IAnswersKeys
{
    public bool useEventsOnStateChange;
    [SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent evenOnStateEnabled = new();
    [SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent eventOnStateDisabled = new();

    public bool usingPuzzle { get; private set; }

    /// <summary>
    /// Ending the use does not clear this, so usingPuzzle and not this tells whether a puzzle is in
    /// use.
    /// </summary>
    [BeginsAnew("the last one")] public puzzleSystem? currentPuzzleSystem { get; private set; }

    /// <summary>
    /// The turning key counts only if the table lets pieces be turned; without a table the
    /// comparison with true fails.
    /// </summary>
    bool IAnswersKeys.answers(string operation) => usingPuzzle
        && (operation != nameof(puzzleObjectInputSetRotateObjectState) || currentPuzzleSystem.OrNull()?.objectCanBeRotated == true);

    public void puzzleObjectInputSetRotateObjectState(bool state) => currentPuzzleSystem.OrNull()?.inputSetRotateObjectState(state);

    public void puzzleObjectInputIncreaseObjectHolDistanceByButton(bool state) =>
        currentPuzzleSystem.OrNull()?.inputIncreaseObjectHolDistanceByButton(state);

    public void puzzleObjectInputDecreaseObjectHolDistanceByButton(bool state) =>
        currentPuzzleSystem.OrNull()?.inputDecreaseObjectHolDistanceByButton(state);

    public void puzzleObjectInputSetObjectHolDistanceByMouseWheel(bool state) =>
        currentPuzzleSystem.OrNull()?.inputSetObjectHolDistanceByMouseWheel(state);

    public void puzzleObjectInputResetPuzzle() => currentPuzzleSystem.OrNull()?.inputResetPuzzle();

    public void setUsingPuzzleState(bool state)
    {
        // Set before the events, so that their listeners see the new state.
        usingPuzzle = state;
        checkEventsOnStateChange(state);
    }

    public void setcurrentPuzzleSystem(puzzleSystem newPuzzleSystem) => currentPuzzleSystem = newPuzzleSystem;

    public void checkEventsOnStateChange(bool state)
    {
        if (useEventsOnStateChange)
        {
            (state ? evenOnStateEnabled : eventOnStateDisabled).Raise();
        }
    }
}
