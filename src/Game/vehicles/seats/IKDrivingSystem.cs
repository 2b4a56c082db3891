namespace Tarnwick.Game;

/// <summary>
/// The seats of a vehicle. Chooses who sits where, takes a character over when it sits down, and gives it back with everything it had:
/// body, controls, weapons and camera, whatever becomes of the vehicle.
/// </summary>
[Order(-90)]
public sealed partial class IKDrivingSystem : Component
{
    public List<IKDrivingInformation> IKVehiclePassengersList = [];

    /// <summary>The people in it are nobody's target: guards don't see who drives.</summary>
    public bool hidePlayerFromNPCs;

    /// <summary>Off for closed vehicles, in which nobody sees them.</summary>
    public bool playerVisibleInVehicle = true;

    /// <summary>What hangs on their backs would stick through the seats.</summary>
    public bool hidePlayerWeaponsWhileDriving;

    /// <summary>Players drive it from where they stand, without sitting in it.</summary>
    public bool canBeDrivenRemotely;

    /// <summary>The view turns ahead when somebody gets on; else it goes on looking where he looked.</summary>
    public bool resetCameraRotationWhenGetOn = true;

    /// <summary>Who gets off looks where the vehicle points, not where he looked last.</summary>
    public bool resetCameraRotationWhenGetOff;

    [Partner] public vehicleHUDManager? HUDManager { get => field.OrNull(); set; }
    [Partner] public inputActionManager? actionManager { get => field.OrNull(); set; }
    [Partner] public vehicleCameraController? vehicleCameraManager { get => field.OrNull(); set; }
    [Partner] public vehicleWeaponSystem? currentVehicleWeaponSystem { get => field.OrNull(); set; }
    [Partner] public vehicleGravityControl? vehicleGravityManager { get => field.OrNull(); set; }

    [Part] internal readonly seatChoice choice = new();
    [Part] internal readonly seatExits exits = new();
    [Part] internal readonly seatHandover handover = new();
    [Part] internal readonly firstDriver beginning = new();
    [Part] internal readonly seatSway sway = new();
    [Part] internal readonly seatFright fright = new();
    [Part] internal readonly seatLoss loss = new();

    /// <summary>The vehicle's topmost object.</summary>
    internal SceneObject vehicle => HUDManager!.Object;

    public vehicleHUDManager? getHUDManager() => HUDManager;

    public void setCanBeDrivenRemotelyState(bool state) => canBeDrivenRemotely = state;

    public bool getCanBeDrivenRemotelyValue() => canBeDrivenRemotely;

    /// <summary>False only for players who drive from afar.</summary>
    public bool checkIfNotDrivenRemotely(bool currentPassengerIsPlayer) => !(currentPassengerIsPlayer && canBeDrivenRemotely);

    protected override void OnStart()
    {
        if (!HUDManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: IKDrivingSystem finds no vehicleHUDManager; it is switched off");
            Enabled = false;
        }

        foreach (IKDrivingInformation seat in canBeDrivenRemotely ? [] : IKVehiclePassengersList)
        {
            if (!seat.vehicleSeatInfo.seatTransform.IsAlive())
            {
                Scene.Log.Error(
                    $"{Object.Path}: IKDrivingSystem: `{seat.Name}` has no `vehicleSeatInfo.seatTransform`; nobody can sit there");
            }
        }
    }

    protected override void OnFrame()
    {
        beginning.takeSeat();
        handover.keepSeated();
        sway.fade();
    }

    protected override void OnStep() => handover.keepSeated();

    /// <summary>Whatever ends the vehicle, the people in it stay.</summary>
    protected override void OnDisable() => handover.releaseAll();
}
