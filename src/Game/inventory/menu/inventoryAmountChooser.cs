namespace Tarnwick.Game;

/// <summary>How many units of the selected slot are used or dropped.</summary>
[ActsOnce]
public sealed class inventoryAmountChooser : amountChooser<inventoryManager>
{
    /// <summary>Use and drop ask how many.</summary>
    public bool activeNumberOfObjectsToUseMenu;
    public SceneObject? numberOfObjectsToUseMenu;
    public Element? numberOfObjectsToUseMenuRectTransform;

    /// <summary>Where it stands for use.</summary>
    public Element? numberOfObjectsToUseMenuPosition;

    /// <summary>Where it stands for drop.</summary>
    public Element? numberOfObjectsToDropMenuPosition;

    private Element? askedFor;

    protected override int most => Owner.selection.currentInventoryObject?.amount ?? 1;

    public void enableNumberOfObjectsToUseMenu(Element menuPosition)
    {
        bool isWanted = Owner.selection.currentInventoryObject is { } selected
            && ((selected.canBeUsed && menuPosition == numberOfObjectsToUseMenuPosition)
                || (selected.canBeDropped && menuPosition == numberOfObjectsToDropMenuPosition));
        if (activeNumberOfObjectsToUseMenu && isWanted)
        {
            askedFor = menuPosition;
            numberOfObjectsToUseMenu.OrNull()?.SetActive(true);
            numberOfObjectsToUseMenuRectTransform.OrNull()?.Offset = menuPosition.Offset;
            resetNumberOfObjectsToUse();
        }
    }

    public void disableNumberOfObjectsToUseMenu()
    {
        askedFor = null;
        stopCounting();
        numberOfObjectsToUseMenu.OrNull()?.SetActive(false);
    }

    public void resetAndDisableNumberOfObjectsToUseMenu()
    {
        disableNumberOfObjectsToUseMenu();
        resetNumberOfObjectsToUse();
    }

    /// <summary>The player has said how many, and goes on with what was asked for.</summary>
    public void confirmNumberOfObjectsToUse()
    {
        if (askedFor.IsAlive() && askedFor == numberOfObjectsToUseMenuPosition)
        {
            Owner.usingObjects.useCurrentObjectByButton(askedFor);
        }
        else if (askedFor.IsAlive())
        {
            Owner.dropping.dropCurrentObject(askedFor);
        }
    }

    /// <summary>Asks for a number, unless the player has just given it or there is nothing to choose.</summary>
    internal bool asks(Element menuPosition)
    {
        if (!activeNumberOfObjectsToUseMenu || askedFor == menuPosition || Owner.selection.currentInventoryObject is { amount: 1 })
        {
            return false;
        }

        enableNumberOfObjectsToUseMenu(menuPosition);
        return true;
    }
}
