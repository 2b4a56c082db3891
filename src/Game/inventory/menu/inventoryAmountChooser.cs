namespace Tarnwick.Game;

/// <summary>How many units of the selected slot are used or dropped.</summary>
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

    protected override int most => Owner.currentInventoryObject?.amount ?? 1;

    public void enableNumberOfObjectsToUseMenu(Element menuPosition)
    {
        bool isWanted = Owner.currentInventoryObject is { } selected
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

    /// <summary>The player was asked here, and answered.</summary>
    internal bool isShownAt(Element menuPosition) => askedFor == menuPosition;
}
