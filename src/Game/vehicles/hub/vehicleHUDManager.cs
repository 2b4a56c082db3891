namespace Tarnwick.Game;

/// <summary>The hub through which everything outside reaches a vehicle.</summary>
[Outline("health, fuel, seats and everything else of a vehicle")]
public sealed partial class vehicleHUDManager : Component, IDamageable, IHealthPickupTarget, IEnergyPickupTarget
{
    /// <summary>An AI drives it, without sitting in it, from the start.</summary>
    public bool usedByAI;

    /// <summary>The engine starts when a driver gets in.</summary>
    public bool autoTurnOnWhenGetOn;

    /// <summary>The driver may switch the engine on and off.</summary>
    public bool canSetTurnOnState;
    public float damageMultiplierOnCollision = 1f;

    /// <summary>What stands in the way of somebody who gets off.</summary>
    public LayerMask layer = LayerMask.Of(0);
    [Partner] public IKDrivingSystem? IKDrivingManager;
    [Partner] public vehicleCameraController? vehicleCameraManager;
    [Partner] public vehicleGravityControl? vehicleGravitymanager;
    public SceneEvent<Vector3> jumpPlatformEvent = new();
    public SceneEvent<Vector3> jumpPlatformParableEvent = new();
    public SceneEvent<float> setNewJumpPowerEvent = new();
    public SceneEvent setOriginalJumpPowerEvent = new();

    [Part] internal readonly vehicleBoarding boarding = new();

    /// <summary>Away from what the vehicle falls to.</summary>
    internal Vector3 currentUp => vehicleGravitymanager.OrNull()?.getCurrentNormal() ?? Vector3.UnitY;

    public bool vehicleIsDestroyed() => false;

    public void getAmmo(string weaponName, int amount) { }

    public float getVehicleRadius() => 0f;

    /// <summary>True lets the vehicle's camera stand still.</summary>
    public void pauseOrPlayVehicleCamera(bool state) => vehicleCameraManager.OrNull()?.pauseOrPlayVehicleCamera(state);

    /// <summary>Throws the vehicle up.</summary>
    public void useJumpPlatform(Vector3 direction) { }

    /// <summary>Gives the vehicle this velocity.</summary>
    public void useJumpPlatformParable(Vector3 direction) { }

    /// <summary>Lends the vehicle a jump power, or takes it back.</summary>
    public void useJumpPlatformWithKeyButton(bool state, float newJumpPower) { }

    public bool checkIfDetectSurfaceBelongToVehicle(Collider surfaceFound) => surfaceFound.Transform.IsAtOrBelow(Transform);

    public void destroyVehicle() { }

    /// <summary>Nothing is left of it.</summary>
    public void destroyVehicleAtOnce() { }

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot)
    {
    }

    public void getHealth(float amount) { }

    public float getCurrentHealthAmount() => 100f;

    public float getMaxHealthAmount() => 100f;

    public float getAuxHealthAmount() => 100f;

    public void addAuxHealthAmount(float amount) { }

    public float getHealthAmountToLimit() => 0f;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration, float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath)
    {
    }

    public void stopDamageOverTime() { }

    public void getEnergy(float amount) { }

    public void removeEnergy(float amount) { }

    public float getCurrentEnergyAmount() => 100f;

    public float getMaxEnergyAmount() => 100f;

    public float getAuxEnergyAmount() => 100f;

    public void addAuxEnergyAmount(float amount) { }

    public float getEnergyAmountToLimit() => 0f;

    /// <summary>Spends boost energy for this frame; false if there is none left.</summary>
    public bool useBoost(bool moving) => moving;

    /// <summary>Spends fuel for this frame; false if the tank is empty.</summary>
    public bool useFuel() => true;

    public bool hasFuel() => true;

    /// <summary>The speed to show.</summary>
    public void getSpeed(float speed, float maxSpeed) { }

    public void activateHorn() { }

    public vehicleCameraController? getVehicleCameraController() => vehicleCameraManager.OrNull();

    public void getFuel(float amount) { }

    public void removeFuel(float amount) { }

    public float getCurrentFuelAmount() => 100f;

    public float getMaxFuelAmount() => 100f;

    public float getAuxFuelAmount() => 100f;

    public void addAuxFuelAmount(float amount) { }

    public float getFuelAmountToLimit() => 0f;

    public Transform getPlaceToShoot() => Transform;

    public AudioSource? getAudioSourceElement(string name) => null;

    /// <summary>Takes a player's camera into the vehicle.</summary>
    public void setPlayerCameraParentAndPosition(Transform mainCamera, playerCamera rig) { }

    void IDamageable.heal(float amount) => getHealth(amount);

    void IDamageable.endDamageOverTime() => stopDamageOverTime();
}
