namespace Tarnwick.Game;

/// <summary>Which way a vehicle falls: along the world, or to the wall or planet it drives on.</summary>
[Outline("vehicles on walls and ceilings")]
public sealed class vehicleGravityControl : Component
{
    public gravitySettings settings = new();

    /// <summary>Takes the direction that is up for the vehicle now.</summary>
    public SceneEvent<Vector3> setGravityNormalEvent = new();

    /// <summary>The power that turns the vehicle's gravity took it over, or gave it back.</summary>
    public SceneEvent<bool> setGravityControlEnabledEvent = new();

    [NotLevelData] public bool useGravity = true;

    public bool OnGround { get; private set; }

    public void changeGravityControlState(bool state) { }

    public Vector3 getCurrentNormal() => Vector3.UnitY;

    public bool isGravityPowerActive() => false;

    public void pauseDownForce(bool state) { }

    public void setGravityForcePausedState(bool state) { }

    public void setCheckDownSpeedActiveState(bool state) { }

    public void rotateVehicleToLandSurface(Vector3 hitNormal) { }

    public sealed class gravitySettings
    {
        /// <summary>How far below the vehicle the ground may be.</summary>
        public float rayDistance;
    }
}
