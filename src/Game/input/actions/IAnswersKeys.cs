namespace Tarnwick.Game;

/// <summary>
/// Tells fingers about the keys that it hears: there is no button for what nobody answers, and the button of what is switched on glows.
/// Only who says so here is left out.
/// </summary>
public interface IAnswersKeys
{
    /// <summary>Has a use for that key now.</summary>
    /// <param name="operation">What the key calls.</param>
    bool answers(string operation) => true;

    /// <summary>What a press of that key began still lasts, and the next press ends it.</summary>
    /// <param name="operation">What the key calls.</param>
    bool isOn(string operation) => false;

    /// <summary>The press that it just heard did what the key is for. One that only begins something hasn't yet.</summary>
    /// <param name="operation">What the key calls.</param>
    bool hasActed(string operation) => true;

    internal static bool isAnyOn(SceneEvent buttonEvent) =>
        doesAny(buttonEvent, static (one, operation) => one.isOn(operation), whoDoesntTell: false);

    /// <summary>Whether the question is true for one of those whom this event calls.</summary>
    /// <param name="whoDoesntTell">The answer for everybody else.</param>
    internal static bool doesAny(SceneEvent buttonEvent, Func<IAnswersKeys, string, bool> question, bool whoDoesntTell)
    {
        IReadOnlyList<EventListener> called = buttonEvent.Listeners;
        for (int i = 0; i < called.Count; i++)
        {
            if (called[i].Target is IAnswersKeys one ? question(one, called[i].Operation) : whoDoesntTell)
            {
                return true;
            }
        }

        return false;
    }
}
