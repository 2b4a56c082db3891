namespace Tarnwick.Game;

/// <summary>
/// Hides the touch buttons that nothing answers, and shows them as soon as somebody asks for their action, in that action's words. Those of
/// what is switched on glow.
/// </summary>
public sealed class unansweredButtons : ComponentPart<inputManager>
{
    private readonly Dictionary<touchButtonListener, string> answered = [];
    private readonly HashSet<touchButtonListener> hidden = [];
    private readonly HashSet<touchButtonListener> on = [];

    /// <summary>Who asks does so in every frame; the answers of the last frame are complete.</summary>
    internal void refresh()
    {
        answered.Clear();
        on.Clear();
        foreach (inputManager.multiAxes group in Owner.actions.multiAxesList)
        {
            foreach (inputManager.Axes action in group.axes)
            {
                if (action.lastAsked >= Time.FrameCount - 1 && Owner.buttons.of(action) is { } button)
                {
                    answered[button] = action.wordsForNow.Length > 0 ? action.wordsForNow
                        : action.words.Length > 0 ? action.words : answered.GetValueOrDefault(button, "");
                    if (action.lastOn >= Time.FrameCount - 1)
                    {
                        on.Add(button);
                    }
                }
            }
        }

        foreach (touchButtonListener button in Owner.buttons.touchButtonList)
        {
            if (!button.IsAlive() || (!button.Object.IsActiveSelf && !hidden.Contains(button)))
            {
                continue;
            }

            bool isShown = answered.TryGetValue(button, out string? words);
            if (button.Object.IsActiveSelf != isShown)
            {
                button.Object.SetActive(isShown);
            }

            if (isShown)
            {
                button.say(words!);
                button.glow(on.Contains(button));
            }

            _ = isShown ? hidden.Remove(button) : hidden.Add(button);
        }
    }

    /// <summary>Somebody else shows or hides it now.</summary>
    internal void forget(touchButtonListener button) => hidden.Remove(button);

    /// <summary>For those who want to see where all are. In the running game they go again.</summary>
    internal void showAll()
    {
        foreach (touchButtonListener button in hidden)
        {
            button.OrNull()?.Object.SetActive(true);
        }
    }
}
