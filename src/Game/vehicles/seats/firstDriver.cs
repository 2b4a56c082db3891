namespace Tarnwick.Game;

/// <summary>Who sits at the wheel when the level begins, or is put there by code.</summary>
[ActsOnce]
public sealed class firstDriver : ComponentPart<IKDrivingSystem>
{
    public bool startGameInThisVehicle;

    /// <summary>The character that begins here.</summary>
    public SceneObject? playerForVehicle;

    private bool hasBegun;

    /// <summary>He is put there now: nobody saw him get in.</summary>
    internal bool isSeating { get; private set; }

    /// <summary>Puts a character at the wheel, from wherever it is.</summary>
    public void setDriverExternally(SceneObject currentDriver)
    {
        if (currentDriver.Get<usingDevicesSystem>() is { } devices)
        {
            if (!Owner.canBeDrivenRemotely)
            {
                // From the seat he could no longer leave the device or the talk that he is busy with.
                currentDriver.Get<playerController>()?.interrupt(claims.pauseKey);
            }
            else if (currentDriver.Get<playerController>() is { occupation.isInVehicle: true } rider)
            {
                // His hands would steer both.
                rider.getCurrentVehicle()?.Get<vehicleHUDManager>()?.boarding.letOut(currentDriver);
            }

            devices.clearDeviceList();
            devices.addDeviceToList(Owner.vehicle);
            devices.getclosestDevice();
            devices.setCurrentVehicle(Owner.vehicle);
            Owner.HUDManager!.boarding.getOnAsDriver(currentDriver);
        }
    }

    internal void takeSeat()
    {
        if (hasBegun)
        {
            return;
        }

        hasBegun = true;
        if (savedProgress.goesOn(Scene) && playerForVehicle.OrNull()?.Get<playerController>() is { usedByAI: false })
        {
            return;
        }

        if (startGameInThisVehicle && playerForVehicle.IsAlive())
        {
            isSeating = true;
            setDriverExternally(playerForVehicle);
            isSeating = false;
        }
        else if (startGameInThisVehicle)
        {
            Scene.Log.Info("Warning: assign the player to drive this car in the field Player For Vehicle in IK Driving System settings");
        }
    }
}
