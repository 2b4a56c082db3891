namespace Tarnwick.Game;

/// <summary>What the prompt says while a player stands at a device that wants something.</summary>
public sealed class neededObjectsPrompt : ComponentPart<useInventoryObject>
{
    /// <summary>For players who have something that the device needs.</summary>
    public string inventoryObjectAction = "";

    /// <summary>Once solved, it has no prompt any more.</summary>
    public bool disableObjectActionAfterUse;

    private deviceStringAction? label;
    private string previousAction = "";
    private (int Missing, string Words) refusal;

    /// <summary>What it says to those who have nothing for it, once some of it is there.</summary>
    public void askFor(string words)
    {
        previousAction = words;
        label.OrNull()?.setDeviceAction(words);
    }

    internal void start()
    {
        label = Object.Get<deviceStringAction>();
        previousAction = label.OrNull()?.getDeviceAction() ?? "";
    }

    /// <summary>Nobody is told to use a key that he doesn't have: then it says "Locked", as from afar.</summary>
    internal void tell(inventoryObjectNeededInfo? held, int missing)
    {
        string words = say(held, missing);
        if (words.Length > 0)
        {
            label.OrNull()?.setDeviceAction(words);
        }
    }

    /// <param name="missing">Of a price that he can't pay.</param>
    internal string say(inventoryObjectNeededInfo? held, int missing) => missing > 0 ? refuse(missing)
        : held is { useObjectAction: true } ? held.offer
        : held == null && previousAction.Length > 0 ? previousAction
        : inventoryObjectAction;

    /// <summary>The same text as long as nothing changes: while two stand there, each frame asks for it.</summary>
    private string refuse(int missing)
    {
        if (refusal.Missing != missing)
        {
            refusal = (missing, previousAction.Length > 0 ? $"{previousAction}: {missing} missing" : $"{missing} missing");
        }

        return refusal.Words;
    }

    internal void finish()
    {
        if (disableObjectActionAfterUse)
        {
            label.OrNull()?.showIcon = false;
            Owner.removeDeviceFromList();
        }
        else
        {
            label.OrNull()?.setDeviceAction(previousAction);
        }
    }
}
