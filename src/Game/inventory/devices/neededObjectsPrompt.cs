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
    internal void tell(inventoryObjectNeededInfo? held)
    {
        string words = say(held);
        if (words.Length > 0)
        {
            label.OrNull()?.setDeviceAction(words);
        }
    }

    internal string say(inventoryObjectNeededInfo? held) => held is { useObjectAction: true } ? held.offer
        : held == null && previousAction.Length > 0 ? previousAction
        : inventoryObjectAction;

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
