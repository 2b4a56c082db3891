/*
 * Turns the vehicle's state into texts, bars and a leaning transform, once for each call of write.
 * Owner makes that call after a frame while its interface is enabled, and HUDManager must be alive
 * by then. Numbers pass through shipInterfaceInfo.write, which compares them with their slot in
 * shown, so a text is built only when its whole number changes. The weapon keeps its own check,
 * while the bars are set each time.
 */
namespace Tarnwick.Game;

/// <summary>Numbers and bars of a cockpit.</summary>
public sealed class cockpitReadings : ComponentPart<shipInterfaceInfo>
{
    public Text? pitchValue;
    public Text? yawValue;
    public Text? rollValue;
    public Text? altitudeValue;
    public Text? velocityValue;
    public Text? coordinateXValue;
    public Text? coordinateYValue;
    public Text? coordinateZValue;
    public Text? weaponName;
    public Text? weaponAmmo;

    /// <summary>Leans as the vehicle does.</summary>
    public Transform? level;
    public Slider? healthBar;
    public Slider? energyBar;
    public Slider? fuelBar;

    /// <summary>
    /// Slots 0 to 7 belong to the numbers in write, slot 8 to the ammunition. int.MinValue differs
    /// from ordinary readings, so that even a first 0 gets written.
    /// </summary>
    private readonly int[] shown = [.. Enumerable.Repeat(int.MinValue, 9)];
    private string shownWeapon = "";

    internal void write()
    {
        // As it stands on its own ground, be that a wall.
        Vector3 turn = (Rotation.FromTo(Owner.HUDManager!.currentUp, Vector3.UnitY) * Owner.vehicle.Rotation).ToEuler(),
            place = Owner.vehicle.Position;
        shipInterfaceInfo.write(pitchValue, ref shown[0], turn.X, " º");
        shipInterfaceInfo.write(yawValue, ref shown[1], turn.Y, " º");
        shipInterfaceInfo.write(rollValue, ref shown[2], turn.Z, " º");
        shipInterfaceInfo.write(altitudeValue, ref shown[3], place.Y, " m");
        // From metres a second to kilometres an hour: 10 becomes 36. Without a body it reads 0.
        shipInterfaceInfo.write(velocityValue, ref shown[4], (Owner.body.OrNull()?.Velocity.Length() ?? 0f) * 3.6f, " km/h");
        shipInterfaceInfo.write(coordinateXValue, ref shown[5], place.X, "");
        shipInterfaceInfo.write(coordinateYValue, ref shown[6], place.Y, "");
        shipInterfaceInfo.write(coordinateZValue, ref shown[7], place.Z, "");
        level.OrNull()?.LocalEulerAngles = new Vector3(0f, 0f, turn.Z);
        fill(healthBar, Owner.HUDManager!.healthAmount, Owner.HUDManager.maxhealthAmount);
        fill(energyBar, Owner.HUDManager.boostAmount, Owner.HUDManager.maxBoostAmount);
        fill(fuelBar, Owner.HUDManager.fuelAmount, Owner.HUDManager.maxFuelAmount);
        writeWeapon();
    }

    private static void fill(Slider? bar, float amount, float limit)
    {
        if (bar.IsAlive())
        {
            bar.Max = limit;
            bar.Value = amount;
        }
    }

    private void writeWeapon()
    {
        // With no weapon in hand, the last name and ammunition stay in the texts.
        if (Owner.weaponManager?.currentWeapon is not { } weapon)
        {
            return;
        }

        if (weapon.Name != shownWeapon)
        {
            // Without a living text the right side isn't evaluated, so shownWeapon keeps its old
            // value and the name is tried again next time.
            weaponName.OrNull()?.Value = shownWeapon = weapon.Name;
        }

        // Two values in one number, so that a change of either is noticed: clipSize 30 with 120
        // left gives 3000120, and with infinite ammunition 2999999.
        int rounds = (weapon.clipSize * 100000) + (weapon.infiniteAmmo ? -1 : weapon.remainAmmo);
        if (rounds != shown[8])
        {
            shown[8] = rounds;
            weaponAmmo.OrNull()?.Value = weapon.ammunition.words;
        }
    }
}
