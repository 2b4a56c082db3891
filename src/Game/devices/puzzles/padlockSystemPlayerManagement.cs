/*
 * Passes turns of the wheel on to one current padlock, and only while the use flag is set; flag
 * and padlock are set separately, and changing one leaves the other as it was.
 */
namespace Tarnwick.Game;

/// <summary>Hands the player's mouse wheel to the padlock in use.</summary>
[ActsOnce]
public sealed class padlockSystemPlayerManagement : Component, IAnswersKeys
{
    public bool usingPadlock { get; private set; }

    [BeginsAnew("the last one")] public padlockSystem? currentPadlockSystem { get; private set; }

    bool IAnswersKeys.answers(string operation) => usingPadlock;

    public void inputRotateWheel(bool directionUp)
    {
        if (usingPadlock)
        {
            // With no padlock set, the turn is dropped without a word.
            currentPadlockSystem.OrNull()?.inputRotateWheel(directionUp);
        }
    }

    public void setCurrentPadlockSystem(padlockSystem newPadlockSystem) => currentPadlockSystem = newPadlockSystem;

    public void setUsingPadlockState(bool state) => usingPadlock = state;
}
