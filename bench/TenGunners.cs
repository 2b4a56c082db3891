using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Ten players, each in a room of his own, fire the guns on the roofs of their cars without end. They may take 5 ms of a frame.
/// </summary>
internal sealed class TenGunners() : ManyRooms("vehicle-weapons", 10)
{
    /// <summary>Shots bring shells, marks and sounds.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 5e-3;

    protected override void Begin(Scene scene)
    {
        Wait(scene, 0.3);
        scene.Input.Press(KeyCode.E);
        Wait(scene, 0.1);
        scene.Input.Release(KeyCode.E);
        Wait(scene, 1);
        scene.Find<vehicleWeaponSystem>()!.weapons[0].infiniteAmmo = true;
        scene.Input.Press(KeyCode.Mouse0);
    }

    protected override bool IsBusy(Scene scene) =>
        scene.Find<vehicleWeaponSystem>()!.weaponsActivate && scene.Find<projectileSystem>() != null;
}
