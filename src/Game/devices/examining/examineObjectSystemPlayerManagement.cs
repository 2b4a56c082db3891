/*
 * Passes a player's examining keys on to the object being examined, and says which of those
 * operations are available now. The examined object registers itself through
 * setcurrentExanimeObject before it reports the start through setExaminingObjectState. It stays
 * registered after the end, so examiningObject tells whether examining goes on, not the reference.
 */
namespace Tarnwick.Game;

/// <summary>On a player: hands the keys for looking closely to the object before the eyes.</summary>
[ActsOnce]
public sealed partial class examineObjectSystemPlayerManagement : Component, IAnswersKeys
{
    [Part] internal readonly stateChangeEvents changes = new();

    public bool examiningObject { get; private set; }

    [BeginsAnew("the last one")] public examineObjectSystem? currentExanimeObject { get; private set; }

    /// <summary>
    /// Operations are named after the methods below. The message key also needs an object with
    /// useExamineMessage set; with no object the comparison gives false.
    /// </summary>
    bool IAnswersKeys.answers(string operation) => examiningObject
        && (operation != nameof(examineObjectInputCheckIfMessage) || currentExanimeObject.OrNull()?.useExamineMessage == true);

    public void setExaminingObjectState(bool state)
    {
        examiningObject = state;
        changes.checkEventsOnStateChange(state);
    }

    public void setcurrentExanimeObject(examineObjectSystem newExamineObject) => currentExanimeObject = newExamineObject;

    /// <summary>
    /// Like the other forwards, it does nothing without a living object and doesn't check
    /// examiningObject: the object itself ignores input while it isn't in use.
    /// </summary>
    public void examineObjectInputSetZoomValue(bool value) => currentExanimeObject.OrNull()?.inputSetZoomValue(value);

    public void examineObjectInputZoomByWheel(bool value) => currentExanimeObject.OrNull()?.inputZoomByWheel(value);

    public void examineObjectInputResetRotation() => currentExanimeObject.OrNull()?.inputResetRotation();

    public void examineObjectInputResetRotationAndPosition() => currentExanimeObject.OrNull()?.inputResetRotationAndPosition();

    public void examineObjectInputCancelExamine() => currentExanimeObject.OrNull()?.inputCancelExamine();

    public void examineObjectInputCheckIfMessage() => currentExanimeObject.OrNull()?.inputCheckIfMessage();
}
