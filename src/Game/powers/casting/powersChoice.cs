namespace Tarnwick.Game;

/// <summary>Which powers the character has, and which of them it would cast.</summary>
[ActsOnce]
public sealed class powersChoice : ComponentPart<otherPowers>
{
    private readonly sideSwipe swipe = new();

    public bool changePowersWithNumberKeysActive = true;
    public bool changePowersWithMouseWheelActive = true;
    public bool changePowersWithKeysActive = true;

    /// <summary>The place of the current power in the list.</summary>
    public int choosedPower;

    /// <summary>A power was switched on or off, or has another key.</summary>
    internal event Action<otherPowers.Powers>? changed;

    /// <summary>None while no power is switched on.</summary>
    public otherPowers.Powers? currentPower =>
        choosedPower >= 0 && choosedPower < list.Count && list[choosedPower].powerEnabled && slots > 0 ? list[choosedPower] : null;

    /// <summary>The player has some that he could put back onto the wheel.</summary>
    internal bool hasPutAside => list.Exists(static power => power.isPutAside);

    /// <summary>How many are switched on. There are no more than slots.</summary>
    public int amountPowersEnabled => Math.Min(getNumberOfPowersAvailable(), slots);

    private List<otherPowers.Powers> list => Owner.shootsettings.powersList;

    private int slots => Owner.shootsettings.powersSlotsAmount;

    public otherPowers.Powers? getCurrentPower() => currentPower;

    public int getNumberOfPowersAvailable()
    {
        int amount = 0;
        foreach (otherPowers.Powers power in list)
        {
            amount += power.powerEnabled ? 1 : 0;
        }

        return amount;
    }

    public void inputNextOrPreviousPowerByButton(bool setNextPower)
    {
        if (changePowersWithKeysActive)
        {
            step(setNextPower);
        }
    }

    public void inputNextOrPreviousPowerByMouse(bool setNextPower)
    {
        if (changePowersWithMouseWheelActive)
        {
            step(setNextPower);
        }
    }

    public void chooseNextPower() => chooseNeighbour(1);

    public void choosePreviousPower() => chooseNeighbour(-1);

    /// <summary>Takes the first power that is switched on. Where none is, the last one comes back with them.</summary>
    public void setFirstPowerAvailable() =>
        choose(list.FindIndex(static power => power.powerEnabled) is >= 0 and var first ? first : Math.Max(choosedPower, 0));

    /// <summary>For wheels and lists: this one from now on.</summary>
    public void setPower(otherPowers.Powers power)
    {
        int index = list.FindIndex(one => one.powerEnabled && one.Name == power.Name);
        if (index >= 0)
        {
            choose(index);
            Owner.display.soundChosen();
        }
    }

    /// <summary>Gives a power to the character, or takes it, and changes its key.</summary>
    public void changePowerState(otherPowers.Powers power, int numberKey, bool value)
    {
        foreach (otherPowers.Powers one in list)
        {
            if (one.Name == power.Name)
            {
                one.numberKey = numberKey;
                one.powerEnabled = value;
                one.isPutAside = false;
                changed?.Invoke(one);
            }
        }

        settle();
    }

    /// <summary>The character learns that power and has it in hand.</summary>
    public void enableRegularPowerListElement([NameOf<otherPowers.Powers>] string powerName)
    {
        int index = list.FindIndex(one => one.Name == powerName && !one.powerEnabled);
        if (index >= 0)
        {
            bool goesOn = Owner.mode.isHeld && currentPower != null;
            list[index].powerEnabled = true;
            list[index].isPutAside = false;
            changed?.Invoke(list[index]);
            if (!goesOn)
            {
                choose(index);
            }
        }
        else if (!list.Exists(one => one.Name == powerName))
        {
            Scene.Log.Error($"{Object.Path}: there is no power \"{powerName}\" in powersList");
        }
    }

    public void disableRegularPowerListElement([NameOf<otherPowers.Powers>] string powerName)
    {
        if (list.Find(one => one.Name == powerName && (one.powerEnabled || one.isPutAside)) is { } power)
        {
            changePowerState(power, power.numberKey, false);
        }
    }

    public void enableOrDisableAllPowers(bool state)
    {
        foreach (otherPowers.Powers power in list)
        {
            power.powerEnabled = state;
            power.isPutAside = false;
            changed?.Invoke(power);
        }

        settle();
    }

    /// <summary>The player takes it off the wheel, but keeps it.</summary>
    internal void putAside(otherPowers.Powers power, int numberKey)
    {
        changePowerState(power, numberKey, false);
        power.isPutAside = true;
    }

    internal void begin()
    {
        if (currentPower == null)
        {
            // He has it, and hasn't just taken it.
            setFirstPowerAvailable();
            Owner.display.endAnnouncement();
        }
    }

    internal void readNumberKeys()
    {
        if (!changePowersWithNumberKeysActive || !Owner.settings.changePowersEnabled || Owner.playerInput is not { } hands)
        {
            return;
        }

        for (int key = 1; key <= Math.Min(slots, otherPowers.Powers.Digits); key++)
        {
            if (hands.wentDown(KeyCode.Alpha0 + (key % 10)))
            {
                press(key);
            }
        }
    }

    /// <summary>On touch screens, across the display of the current power.</summary>
    internal void watchSwipe()
    {
        otherPowers.shootSettings zone = Owner.shootsettings;
        float distance = swipe.follow(Owner.playerInput, zone.hudZone, zone.touchZoneSize);
        if (MathF.Abs(distance) > zone.minSwipeDist)
        {
            step(distance < 0f);
        }
    }

    /// <summary>Of several powers on one key, each press takes another.</summary>
    private void press(int key)
    {
        int index = choosedPower > 0 && choosedPower < list.Count && isThere(list[choosedPower])
            ? list.FindLastIndex(choosedPower - 1, isThere) : -1;
        index = index < 0 ? list.FindLastIndex(isThere) : index;
        if (index >= 0 && index != choosedPower)
        {
            choose(index);
            Owner.display.soundChosen();
        }

        bool isThere(otherPowers.Powers power) => power.powerEnabled && Math.Min(power.numberKey, otherPowers.Powers.Digits) == key;
    }

    private void step(bool next)
    {
        int before = choosedPower;
        if (Owner.mode.isReady)
        {
            chooseNeighbour(next ? 1 : -1);
        }

        if (choosedPower != before)
        {
            Owner.display.soundChosen();
        }
    }

    private void chooseNeighbour(int direction)
    {
        if (amountPowersEnabled > 1 && Owner.settings.changePowersEnabled)
        {
            int index = findNeighbour(direction);
            if (index >= 0)
            {
                choose(index);
            }
        }
    }

    /// <summary>
    /// In the order of the keys, once round. Of two on one key the way forward finds the later, the way back the earlier.
    /// </summary>
    private int findNeighbour(int direction)
    {
        int key = choosedPower < list.Count ? list[choosedPower].numberKey : 0;
        for (int passed = 0; passed < slots; passed++)
        {
            key += direction;
            key = key > slots ? 1 : key < 1 ? slots : key;
            int index = direction > 0 ? list.FindLastIndex(isThere) : list.FindIndex(isThere);
            if (index >= 0)
            {
                return index;
            }
        }

        return -1;

        bool isThere(otherPowers.Powers power) => power.powerEnabled && power.numberKey == key;
    }

    /// <summary>Whoever lost the power in his hand takes the one before it.</summary>
    private void settle()
    {
        if (currentPower == null && getNumberOfPowersAvailable() > 0)
        {
            int index = findNeighbour(-1);
            if (index >= 0)
            {
                choose(index);
                return;
            }

            setFirstPowerAvailable();
        }

        Owner.display.show();
    }

    private void choose(int index)
    {
        Owner.shot.cancel();
        Owner.Get<usingDevicesSystem>()?.messages.endRefusal();
        choosedPower = index;
        Owner.display.announce();
    }
}
