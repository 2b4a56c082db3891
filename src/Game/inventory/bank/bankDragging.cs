/*
 * Turns touches and button presses into calls on moves. follow runs in each frame while the menu
 * is open: take starts with a touch that lands on a filled slot, drag follows that one finger, and
 * drop decides by the place of release between a move, a swap and a question. click serves presses
 * that no pointer made. The fields dragged, isPlayers and finger describe the one drag that can
 * run at a time.
 */
namespace Tarnwick.Game;

/// <summary>Fingers and the mouse drag things from one side to the other. Keys and gamepads press a thing twice.</summary>
public sealed class bankDragging : ComponentPart<inventoryBankManager>
{
    /// <summary>Off, a press moves a thing at once.</summary>
    public bool dragAndDropIcons = true;

    /// <summary>Seconds until a held thing shows under the pointer.</summary>
    public float timeToDrag = 0.5f;

    /// <summary>What shows there.</summary>
    public SceneObject? slotToMove;

    /// <summary>Pressing a stack asks how many of it shall go to the other side. Dragging takes all.</summary>
    public bool useNumberOfElementsOnPressUp;

    private readonly pointedWidget pointed = new();
    private readonly draggedPicture picture = new();
    private inventoryInfo? dragged;
    private bool isPlayers;
    private int finger;

    internal void follow()
    {
        foreach (Touch touch in fingers.of(Owner.visitor.playerInput, Scene))
        {
            if (touch.Phase == TouchPhase.Began && dragged == null)
            {
                take(touch);
            }
            else if (dragged != null && touch.FingerId == finger)
            {
                drag(touch, dragged);
            }
        }
    }

    /// <summary>
    /// The menu calls this too when it opens or closes, so no drag and no question outlives the
    /// window.
    /// </summary>
    internal void stop()
    {
        dragged = null;
        slotToMove.OrNull()?.SetActive(false);
        Owner.amount.resetAndDisableNumberOfObjectsToUseMenu();
    }

    /// <summary>A pointer has done its work by dragging.</summary>
    internal void click(inventoryMenuIconElement icon)
    {
        bool isPointer = false;
        foreach (Touch touch in fingers.of(Owner.visitor.playerInput, Scene))
        {
            // The mouse counts only in the frame of its release, so a key pressed while it rests
            // still gets through.
            isPointer |= touch.FingerId != InputState.MouseFinger || touch.Phase == TouchPhase.Ended;
        }

        if (isPointer || Owner.icons.findSlot(icon, out bool belongsToPlayer) is not { isEmpty: false } slot)
        {
            return;
        }

        if (slot == Owner.moves.currentInventoryObject)
        {
            Owner.moves.move(slot, belongsToPlayer);
        }
        else
        {
            Owner.moves.select(slot);
            askForPart(slot, belongsToPlayer);
        }
    }

    private void askForPart(inventoryInfo slot, bool belongsToPlayer)
    {
        if (useNumberOfElementsOnPressUp && slot.amount > 1 && (!belongsToPlayer || Owner.visitor.canDropObjectsToInventoryBank))
        {
            Owner.moves.askForPart(slot, belongsToPlayer);
        }
    }

    private void take(Touch touch)
    {
        // findSlot writes isPlayers even when it finds nothing. follow calls this only while
        // nothing is dragged, so no running drag changes sides.
        if (pointed.find<inventoryMenuIconElement>(Scene, touch.Position) is not { } icon
            || Owner.icons.findSlot(icon, out isPlayers) is not { isEmpty: false } slot)
        {
            return;
        }

        Owner.amount.resetAndDisableNumberOfObjectsToUseMenu();
        // Selected before the move, because amount reads its upper limit from the selection.
        Owner.moves.select(slot);
        if (!dragAndDropIcons)
        {
            Owner.moves.move(slot, isPlayers);
            return;
        }

        (dragged, finger) = (slot, touch.FingerId);
        Scene.Log.Detail($"dragged from {(isPlayers ? "player" : "bank")} inventory list {Owner.icons.findIndex(icon)}");
        picture.hold(slot.icon, Scene.Interface.Now);
    }

    private void drag(Touch touch, inventoryInfo slot)
    {
        if (Scene.Interface.IsScrolling(touch.FingerId))
        {
            stop();
        }
        else if (touch.Phase == TouchPhase.Ended)
        {
            // Before drop, as drop may open the question for an amount and stop would close it
            // again. The slot comes as a parameter because stop clears dragged.
            stop();
            drop(slot, touch.Position);
        }
        else
        {
            picture.follow(slotToMove, touch, Scene.Interface.Now, timeToDrag);
        }
    }

    private void drop(inventoryInfo slot, Vector2 place)
    {
        bool isOnPlayers = isOver(Owner.icons.playerInventorySlots, place), isOnBank = isOver(Owner.icons.bankInventorySlots, place);
        // Only the other side's list counts: a bank slot released over the bank has isPlayers
        // false and isOnPlayers false, so it is not moved but may bring up the question.
        if (isPlayers ? !isOnBank : !isOnPlayers)
        {
            Scene.Log.Detail("dropped into the same dragged list or outside of the list");
            askForPart(slot, isPlayers);
            return;
        }

        // move checks this again, but here a refusal comes before the click sound.
        if (!Owner.moves.isWelcome(isPlayers))
        {
            return;
        }

        Scene.Interface.SoundClick();
        // Without an icon of the other side under the pointer, as in a free part of its list, the
        // thing is just moved over.
        if (pointed.find<inventoryMenuIconElement>(Scene, place) is { } icon
            && Owner.icons.findSlot(icon, out bool isOtherPlayers) is { } other
            && isOtherPlayers != isPlayers)
        {
            Owner.moves.swap(slot, other, isPlayers);
        }
        else
        {
            Owner.moves.move(slot, isPlayers);
        }
    }

    private static bool isOver(SceneObject? list, Vector2 pixel) => list.OrNull()?.Get<Element>()?.Contains(pixel) == true;
}
