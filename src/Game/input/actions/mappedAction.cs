namespace Tarnwick.Game;

/// <summary>An action of a component, and what it calls.</summary>
public class mappedAction
{
    public string actionName = "New Action";

    /// <summary>The action's name in the scene's table.</summary>
    [NameOf<inputManager.Axes>] public string Name = "";
    public bool actionEnabled = true;

    /// <summary>
    /// What players read of it here, where the words of the scene's table do not fit: the same keys turn one machine and roll another.
    /// </summary>
    public string words = "";
    public bool canBeUsedOnPausedGame;
    public inputManager.buttonType buttonPressType;
    public SceneEvent buttonEvent = new();

    /// <summary>
    /// For what is called as the key comes up: a finger's tap holds the button until the next tap, as long as those who are called say that
    /// it is on.
    /// </summary>
    public bool tapLasts;

    /// <summary>The action's place in its group of the scene's table; found by <see cref="Name"/> where the group has it.</summary>
    public int axesStringIndex;
    public int multiAxesStringIndex;

    /// <summary>Held when it was last asked for: who lets go while nobody asks is heard later.</summary>
    internal bool wasHeld;

    /// <summary>Nobody will hear it when he lets go: he does so now, or would run or aim for ever.</summary>
    internal void letGo()
    {
        if (wasHeld)
        {
            wasHeld = false;
            buttonEvent.Raise();
        }
    }

    internal lastingTap tap { get; } = new();

    /// <summary>Who owns the map has no use for it now: neither its key does anything nor is there a button for it.</summary>
    internal bool isRefused;

    /// <summary>Its button presses what is under the pointer.</summary>
    internal bool isPointing;

    internal bool isAwake => actionEnabled && !isRefused && !isPointing;

    /// <summary>Somebody whom it calls has a use for it now. Whoever doesn't tell always has.</summary>
    internal bool isAnswered => buttonEvent.Listeners.Count == 0
        || IAnswersKeys.doesAny(buttonEvent, static (one, operation) => one.answers(operation), whoDoesntTell: true);

    /// <summary>Asked right after the press: somebody whom it called did what the key is for.</summary>
    internal bool hasActed =>
        IAnswersKeys.doesAny(buttonEvent, static (one, operation) => one.hasActed(operation), whoDoesntTell: true);

    /// <summary>Whoever looks at its button sees that it is on.</summary>
    internal bool isOn => IAnswersKeys.isAnyOn(buttonEvent);
}
