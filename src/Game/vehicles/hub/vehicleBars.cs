using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Writes health, boost, fuel, speed and ammunition to the screen of the player who drives.</summary>
public sealed class vehicleBars : ComponentPart<vehicleHUDManager>
{
    public bool showVehicleHUD = true;
    public bool showVehicleSpeed = true;

    private vehicleHUDInfo? display;
    private (int speed, int most) shownSpeed = (-1, -1);

    public vehicleHUDInfo? getCurrentVehicleHUDInfo() => display.OrNull();

    /// <summary>In km/h. Called in every frame.</summary>
    public void getSpeed(float speed, float maxSpeed)
    {
        int now = (int)MathF.Round(MathF.Abs(speed));

        // With its boost or downhill it is faster than by itself.
        var read = (now, Math.Max(now, (int)MathF.Round(maxSpeed)));
        if (read != shownSpeed && display.IsAlive())
        {
            shownSpeed = read;
            display.currentSpeed.OrNull()?.Value = string.Create(CultureInfo.InvariantCulture, $"{shownSpeed.speed} / {shownSpeed.most}");
        }
    }

    public void setWeaponName(string name, int ammoPerClip, int clipSize)
    {
        if (display.IsAlive())
        {
            display.writeWeapon(name);
            display.vehicleAmmo.OrNull()?.Max = ammoPerClip;
            display.vehicleAmmo.OrNull()?.Value = clipSize;
        }
    }

    /// <summary>Takes the weapons out of the driver's hands, or gives them back. Whoever drives next has them.</summary>
    [ActsOnce]
    public void setWeaponState(bool state)
    {
        if (Owner.weaponsManager is { weaponsEnabled: true } weapons)
        {
            weapons.areLocked = !state;
            weapons.changeWeaponState(state);
            display.OrNull()?.showWeapons(state);
        }
    }

    public void useAmmo(int clipSize, string remainAmmo)
    {
        if (display.IsAlive())
        {
            display.writeAmmo($"{clipSize.ToString(CultureInfo.InvariantCulture)}/{remainAmmo}");
            display.vehicleAmmo.OrNull()?.Value = clipSize;
        }
    }

    /// <summary>This player drives from now on; null if nobody does.</summary>
    internal void showTo(vehicleHUDInfo? player)
    {
        vehicleHUDInfo? last = display.OrNull();
        if (last != null && last != player)
        {
            last.setCurrentVehicleHUD(null);
        }

        display = player;
        Owner.weaponsManager?.areLocked = false;
        shownSpeed = (-1, -1);
        (Owner.life.bar, Owner.boost.bar, Owner.tank.bar) = (player?.vehicleHealth, player?.vehicleBoost, player?.vehicleFuel);
        if (player != null)
        {
            player.setCurrentVehicleHUD(Object);
            player.healthContent.OrNull()?.SetActive(!Owner.hull.invincible);
            player.energyContent.OrNull()?.SetActive(Owner.hasMotor && !Owner.fuel.infiniteBoost);
            player.fuelContent.OrNull()?.SetActive(Owner.hasMotor && Owner.fuel.vehicleUseFuel);
            player.showWeapons(Owner.weaponsManager is { weaponsEnabled: true });
        }
        else
        {
            last?.showWeapons(false);
        }

        Owner.weaponsManager?.changeWeaponState(player != null);
    }
}
