namespace Tarnwick.Game;

/// <summary>
/// Beside the wheel lies a list of all powers that the player has. What he drags onto the wheel is at hand, what he drags off it isn't.
/// </summary>
public sealed class powerEditor : ComponentPart<powersListManager>
{
    /// <summary>A line of the list, of which all others are copies.</summary>
    public SceneObject? powersListElement;
    public SceneObject? powersListContent;

    /// <summary>Shown while powers are arranged.</summary>
    public SceneObject? completePowersList;
    public ScrollBar? powerListScrollBar;

    /// <summary>Follows the pointer with the picture of what it drags.</summary>
    public SceneObject? draggedPower;

    /// <summary>How many powers the player has, on the wheel or not.</summary>
    [NotLevelData] public int numberOfEnabledPowers;

    private readonly pointedWidget pointed = new();
    private readonly draggedPicture picture = new();
    private readonly List<powerRing.powerSlotInfo> lines = [];
    private otherPowers.Powers? dragged;
    private powerRing.powerSlotInfo? source;
    private int finger;
    private bool isArranging;

    /// <summary>The player arranges his powers.</summary>
    public bool editingPowers { get; private set; }

    public void inputEditPowerSlots()
    {
        if (Owner.powerListManagerEnabled)
        {
            editPowersSlots();
        }
    }

    /// <summary>
    /// Opens the list, or closes it. With an empty wheel it stays open. Whoever was called away from that can open it again.
    /// </summary>
    public void editPowersSlots()
    {
        bool hasAnyAtHand = Owner.powers.getNumberOfPowersAvailable() > 0;
        if (!Owner.isOpen && (editingPowers ? hasAnyAtHand : (hasAnyAtHand || Owner.powers.choice.hasPutAside) && Owner.canBeOpened()))
        {
            turn(!editingPowers);
        }
    }

    /// <summary>The player got that power, or lost it.</summary>
    public void enableOrDisablePowerSlot(string powerName, bool state)
    {
        foreach (powerRing.powerSlotInfo line in lines)
        {
            if (line.Name == powerName && line.slotActive != state)
            {
                line.slotActive = state;
                line.slot.OrNull()?.SetActive(state);
                numberOfEnabledPowers += state ? 1 : -1;
            }
        }
    }

    internal void make()
    {
        foreach (otherPowers.Powers power in Owner.powers.shootsettings.powersList)
        {
            if (!powersListElement.IsAlive())
            {
                break;
            }

            SceneObject line = Scene.Copy(powersListElement, powersListContent.OrNull()?.Transform ?? powersListElement.Transform.Parent);
            line.Name = power.Name;
            if (line.Get<powerSlotElement>() is { } element)
            {
                element.slotInfo.fill(power);
                element.slotInfo.slotActive = power.powerEnabled || power.isPutAside;
                lines.Add(element.slotInfo);
            }

            line.SetActive(power.powerEnabled || power.isPutAside);
            numberOfEnabledPowers += power.powerEnabled || power.isPutAside ? 1 : 0;
        }

        powersListElement.OrNull()?.SetActive(false);
        completePowersList.OrNull()?.SetActive(false);
        if (powerListScrollBar.IsAlive())
        {
            powerListScrollBar.Value = 1f;
        }
    }

    /// <summary>Others gave or took a power. What the player puts aside himself stays in the list.</summary>
    internal void learn(otherPowers.Powers power)
    {
        if (!isArranging)
        {
            enableOrDisablePowerSlot(power.Name, power.powerEnabled);
        }
    }

    /// <summary>Whatever speaks against it.</summary>
    internal void close()
    {
        if (editingPowers)
        {
            turn(false);
        }
    }

    internal void follow()
    {
        if (!editingPowers)
        {
            return;
        }

        foreach (Touch touch in fingers.of(Owner.powers.playerInput, Scene))
        {
            if (touch.Phase == TouchPhase.Began && dragged == null)
            {
                take(touch);
            }
            else if (dragged != null && touch.FingerId == finger)
            {
                drag(touch);
            }
        }
    }

    private void turn(bool state)
    {
        editingPowers = state;
        let();
        completePowersList.OrNull()?.SetActive(state);
        Owner.completePowersWheel.OrNull()?.SetActive(state);
        Owner.arrow.slotArrow.OrNull()?.Object.SetActive(false);
        if (state)
        {
            Owner.pauseManager?.hold(
                this.Owner, claims.fullScreenMenu & ~(Owner.useBlurUIPanel ? claims.none : claims.blur),
                Owner.powersSlotsMenu, powersListManager.Menu, close);
        }
        else
        {
            Owner.pauseManager?.letGo(Owner);
        }

        makeRoom(state);
        Owner.slots.updateSlotsInfo(state);
    }

    /// <summary>On half a screen the list would cover a part of the wheel, which gives way and shrinks if it has to.</summary>
    private void makeRoom(bool state)
    {
        if (Owner.completePowersWheel.OrNull()?.Get<Element>() is not { Canvas: { } canvas } wheel
            || completePowersList.OrNull()?.Get<Element>() is not { } list)
        {
            return;
        }

        float room = canvas.Size.X - list.Size.X - (2f * MathF.Abs(list.Offset.X));
        float scale = state ? Math.Clamp(room / wheel.Size.X, 0.3f, 1f) : 1f;
        wheel.Transform.LocalScale = new Vector3(scale);
        wheel.Offset = new Vector2(state ? MathF.Min(0f, room - ((wheel.Size.X * scale) + canvas.Size.X) / 2f) : 0f, wheel.Offset.Y);
    }

    private void take(Touch touch)
    {
        if (pointed.find<powerSlotElement>(Scene, touch.Position)?.slotInfo is { powerInfo: { } power } slot)
        {
            (dragged, source, finger) = (power, slot, touch.FingerId);
            picture.hold(power.texture, Scene.Interface.Now);
            if (!lines.Contains(slot))
            {
                // It is in the hand now, not on the wheel.
                slot.powerIcon.OrNull()?.Texture = null;
            }
        }
    }

    private void drag(Touch touch)
    {
        if (Scene.Interface.IsScrolling(touch.FingerId))
        {
            let();
            return;
        }

        if (touch.Phase != TouchPhase.Ended)
        {
            picture.follow(draggedPower, touch, Scene.Interface.Now, secondsUntilShown: 0f);
            return;
        }

        powerRing.powerSlotInfo? target = pointed.find<powerSlotElement>(Scene, touch.Position)?.slotInfo;
        isArranging = true;
        drop(dragged!, source!, target != null && !lines.Contains(target) ? target : null);
        isArranging = false;
        let();
        Owner.slots.updateSlotsInfo(true);
        Scene.Log.Detail($"Set current power selected {Owner.powers.currentPower?.Name}");
    }

    private void drop(otherPowers.Powers power, powerRing.powerSlotInfo from, powerRing.powerSlotInfo? target)
    {
        bool isFromList = lines.Contains(from);
        if (target == null)
        {
            if (!isFromList)
            {
                Scene.Log.Detail("power removed");
                Owner.powers.choice.putAside(power, from.numberKey);
                Scene.Interface.SoundClick();
            }
        }
        else if (isFromList && Owner.slots.checkDuplicatedSlot(power.Name))
        {
            Scene.Log.Detail("power already added");
            Owner.powers.Get<usingDevicesSystem>()?.messages.soundRefusal();
        }
        else if (target == from)
        {
            Scene.Log.Detail("change to the same");
        }
        else
        {
            bool isEmpty = target.powerInfo == null;
            Scene.Log.Detail(isFromList ? isEmpty ? "set in empty" : "set in occupied"
                : isEmpty ? "changed to empty" : "changed to occupied");
            if (target.powerInfo is { } previous)
            {
                Owner.powers.choice.putAside(previous, target.numberKey);
            }

            Owner.powers.changePowerState(power, target.numberKey, true);
            Scene.Interface.SoundClick();
            Scene.Log.Detail($"{power.Name} has key {target.numberKey}");
        }
    }

    private void let()
    {
        (dragged, source) = (null, null);
        draggedPower.OrNull()?.SetActive(false);
    }
}
