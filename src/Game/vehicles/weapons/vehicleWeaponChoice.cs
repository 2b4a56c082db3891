namespace Tarnwick.Game;

/// <summary>Which weapon the driver has at hand.</summary>
[ActsOnce]
public sealed class vehicleWeaponChoice : ComponentPart<vehicleWeaponSystem>
{
    [Within(0, 100)] public int weaponIndexToStart;

    /// <summary>
    /// A swipe across this zone, in units of the canvas, changes the weapon; its middle is `vehicleWeaponsSwipePosition` of the player's
    /// display.
    /// </summary>
    public Vector2 touchZoneSize = new(240f, 90f);
    public float minSwipeDist = 20f;

    private readonly sideSwipe swipe = new();

    public int choosedWeapon { get; private set; } = -1;

    public vehicleWeaponSystem.vehicleWeapons? currentWeapon => Owner.weapons.ElementAtOrDefault(choosedWeapon);

    public void inputNextOrPreviousWeapon(bool setNextWeapon) => step(setNextWeapon ? 1 : -1);

    public void chooseNextWeapon() => step(1);

    public void choosePreviousWeapon() => step(-1);

    /// <summary>By the number keys, which belong to whoever has the keyboard.</summary>
    internal void readKeys()
    {
        if (Owner.isBusy || Owner.driver?.playerControllerManager.OrNull()?.playerInput is not { } hands)
        {
            return;
        }

        for (int i = 0; i < Owner.weapons.Count; i++)
        {
            if (Owner.weapons[i].enabled && Owner.weapons[i].numberKey is >= 0 and <= 9
                && hands.wentDown(KeyCode.Alpha0 + Owner.weapons[i].numberKey))
            {
                choose(i);
            }
        }
    }

    /// <summary>To the left comes the next one, as on a page. Who taps on one of the arrows gets what it shows.</summary>
    internal void readSwipe()
    {
        if (!Owner.isBusy && Owner.hudManager?.getCurrentVehicleHUDInfo()?.vehicleWeaponsSwipePosition is { } middle
            && middle.IsAlive() && middle.Object.IsActive)
        {
            float way = swipe.follow(Owner.driver?.pauseManager.OrNull()?.playerInput, middle, touchZoneSize);
            if (MathF.Abs(way) > minSwipeDist)
            {
                step(way < 0f ? 1 : -1);
            }
            else if (swipe.end != 0)
            {
                step(swipe.end);
            }
        }
    }

    internal void prepare()
    {
        if (weaponIndexToStart >= Owner.weapons.Count)
        {
            Scene.Log.Info(
                "WARNING: the weapon index configured is higher than the current amount of weapons in the vehicle, check that the index is lower than the current amount of weapons");
            weaponIndexToStart = 0;
        }

        int first = Owner.hudManager?.ride.weapon ?? weaponIndexToStart;
        choosedWeapon = Owner.weapons.ElementAtOrDefault(first) is { enabled: true }
            ? first : Owner.weapons.FindIndex(static weapon => weapon.enabled);
    }

    /// <summary>Writes it to the driver's screen.</summary>
    internal void show()
    {
        if (currentWeapon is { } weapon)
        {
            Owner.hudManager?.setWeaponName(weapon.Name, weapon.ammoPerClip, weapon.clipSize);
            Owner.magazine.show(weapon);
            Owner.cursor.show(weapon);
            Owner.preview.show(weapon);
        }
    }

    /// <summary>Each frame: the first weapon that a vehicle gets is at hand at once.</summary>
    internal void takeFirst()
    {
        if (currentWeapon == null && Owner.weapons.FindIndex(static weapon => weapon.enabled) is >= 0 and var first)
        {
            choose(first);
        }
    }

    /// <summary>In the order of their numbers, round and round; those with the same number as they stand in the list.</summary>
    private void step(int way)
    {
        int next = -1, farthest = -1;
        for (int i = 0; Owner.weaponsActivate && i < Owner.weapons.Count; i++)
        {
            if (i == choosedWeapon || !Owner.weapons[i].enabled)
            {
                continue;
            }

            if (currentWeapon != null && isBefore(choosedWeapon, i, way) && (next < 0 || isBefore(i, next, way)))
            {
                next = i;
            }

            farthest = farthest < 0 || isBefore(i, farthest, way) ? i : farthest;
        }

        if (farthest >= 0)
        {
            choose(next >= 0 ? next : farthest);
        }
    }

    private bool isBefore(int one, int other, int way) =>
        (Owner.weapons[one].numberKey, one).CompareTo((Owner.weapons[other].numberKey, other)) * way < 0;

    private void choose(int index)
    {
        if (index != choosedWeapon)
        {
            Owner.trigger.letGo();
            choosedWeapon = index;
            show();
        }
    }
}
