/*
 * Ties the cockpit's instruments to one vehicle and decides when they run. OnStart checks for the
 * HUDManager, hides the contents that don't apply and takes over whether somebody is driving. From
 * then on enableOrDisableInterface switches the canvas and the flag together, and OnAfterFrame
 * passes control to compass and readings only while that flag is set. Both parts read the vehicle
 * through this Owner.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The instruments in a cockpit: compass, ladder of pitch, height, speed, weapon, and what is left of everything.</summary>
[Order(98)]
public sealed partial class shipInterfaceInfo : Component
{
    /// <summary>Dark while nobody drives.</summary>
    public SceneObject? interfaceCanvas;
    /// <summary>
    /// A destroyed partner reads as null, so callers can test it with a plain null check.
    /// </summary>
    [Partner] public vehicleHUDManager? HUDManager { get => field.OrNull(); set; }
    [Partner] public vehicleWeaponSystem? weaponManager { get => field.OrNull(); set; }

    [Part] internal readonly cockpitCompass compass = new();
    [Part] internal readonly cockpitReadings readings = new();

    /// <summary>Lamps.</summary>
    public Text? canLand;
    public Text? enginesState;

    /// <summary>Hidden where the vehicle has none of it.</summary>
    public SceneObject? healthContent;
    public SceneObject? energyContet;
    public SceneObject? fuelContent;
    public SceneObject? weaponContent;

    public bool interfaceEnabled { get; private set; }

    /// <summary>
    /// Only for use once OnStart has found a HUDManager; without one, this and body throw.
    /// </summary>
    internal Transform vehicle => HUDManager!.Transform;

    internal Rigidbody? body => HUDManager!.mainRigidbody;

    public void enableOrDisableInterface(bool state)
    {
        // The flag is set even where there is no canvas, so the instruments still run.
        interfaceEnabled = state;
        interfaceCanvas.OrNull()?.SetActive(state);
    }

    public void shipCanLand(bool state) => canLand.OrNull()?.Value = state ? "YES" : "NO";

    public void shipEnginesState(bool state) => enginesState.OrNull()?.Value = state ? "ON" : "OFF";

    /// <summary>Writes a whole number, and only when it is another one.</summary>
    internal static void write(Text? text, ref int shown, float value, string unit)
    {
        // Halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
        int rounded = (int)MathF.Round(value);
        // A missing text leaves shown untouched, so a text that appears later still gets its
        // number.
        if (text.IsAlive() && rounded != shown)
        {
            shown = rounded;
            text.Value = rounded.ToString(CultureInfo.InvariantCulture) + unit;
        }
    }

    protected override void OnStart()
    {
        if (!HUDManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: shipInterfaceInfo finds no vehicleHUDManager; it is switched off");
            // Switched off, so that OnAfterFrame doesn't reach the parts, which rely on HUDManager
            // without asking.
            Enabled = false;
            return;
        }

        healthContent.OrNull()?.SetActive(!HUDManager.invincible);
        energyContet.OrNull()?.SetActive(!HUDManager.infiniteBoost);
        // Fuel shows only if the vehicle burns it and can run out.
        fuelContent.OrNull()?.SetActive(HUDManager is { vehicleUseFuel: true, infiniteFuel: false });
        weaponContent.OrNull()?.SetActive(weaponManager is { weaponsEnabled: true });
        // Somebody may be at the wheel already when this starts.
        enableOrDisableInterface(HUDManager.isVehicleBeingDriven());
    }

    protected override void OnAfterFrame()
    {
        if (interfaceEnabled)
        {
            compass.turn();
            readings.write();
        }
    }
}
