/*
 * Holds one pending move while the player chooses how many units it takes. ask stores it and shows
 * the window, a confirmation runs it, and cancelling forgets it. The limit is the amount of the
 * slot selected in moves, so select must come before ask.
 */
namespace Tarnwick.Game;

/// <summary>Asks how many units change sides.</summary>
[ActsOnce]
public sealed class bankAmount : amountChooser<inventoryBankManager>
{
    public SceneObject? numberOfElementsWindow;

    /// <summary>Nobody is asked: a move takes all.</summary>
    public bool dropFullObjectsAmount = true;

    private Action<int>? answered;

    public bool settingAmountObjectsToMove => answered != null;

    protected override int most => Owner.moves.currentInventoryObject?.amount ?? 1;

    public void confirmMoveObjects() => answer(numberOfObjectsToUse);

    public void confirmMoveAllObjects() => answer(most);

    public void cancelMoveObjects() => resetAndDisableNumberOfObjectsToUseMenu();

    public void resetAndDisableNumberOfObjectsToUseMenu()
    {
        answered = null;
        stopCounting();
        numberOfElementsWindow.OrNull()?.SetActive(false);
        resetNumberOfObjectsToUse();
    }

    internal void ask(Action<int> move)
    {
        resetNumberOfObjectsToUse();
        answered = move;
        if (numberOfElementsWindow.IsAlive())
        {
            numberOfElementsWindow.SetActive();
        }
        else
        {
            // The move is already stored, so it runs at once with all units.
            confirmMoveAllObjects();
        }
    }

    private void answer(int units)
    {
        // Copied first, since the reset clears it; a second confirmation then finds null and moves
        // nothing.
        Action<int>? move = answered;
        resetAndDisableNumberOfObjectsToUseMenu();
        move?.Invoke(units);
    }
}
