namespace Tarnwick.Game;

/// <summary>The vehicle is destroyed: those who sit in it fly out alive, or die with it.</summary>
public sealed class seatLoss : ComponentPart<IKDrivingSystem>
{
    public bool ejectPlayerWhenDestroyed;

    /// <summary>Newton seconds, upwards: as many metres a second for a character of 1 kg.</summary>
    public float ejectingPlayerForce = 12f;

    /// <summary>Players who are thrown out float after so many seconds.</summary>
    public bool activateFreeFloatingModeOnEject;
    public float activateFreeFloatingModeOnEjectDelay = 0.5f;

    /// <summary>The vehicle also hurts and pushes what is around.</summary>
    public bool useExplosionForceWhenDestroyed;
    public float explosionRadius;
    public float explosionForce;
    public float explosionDamage;
    public bool pushCharactersOnExplosion = true;
    public bool applyExplosionForceToVehicles = true;
    public float explosionForceToVehiclesMultiplier = 0.2f;
    public bool killObjectsInRadius;
    public ForceMode forceMode;
    public bool useLayerMask;

    /// <summary>What the explosion reaches.</summary>
    public LayerMask layer;

    internal void loseVehicle()
    {
        SceneObject vehicle = Owner.vehicle;
        explode(vehicle);
        if (ejectPlayerWhenDestroyed)
        {
            Owner.HUDManager!.ejection.ejectAll(ejectingPlayerForce, floats: false, isLost: true);
        }
        else
        {
            foreach (SceneObject passenger in Owner.HUDManager!.ejection.leaveAll())
            {
                Vector3 way = (passenger.Transform.Position - vehicle.Transform.Position).Normalized();
                applyDamage.killCharacter(vehicle, passenger, way, vehicle.Transform.Position, vehicle, damageConstant: true);
            }
        }

        Owner.vehicleCameraManager?.Enabled = false;
        vehicle.Send("disableVehicle");
        Owner.vehicleGravityManager?.Enabled = false;

        // Nobody gets in any more.
        vehicle.Get<Collider>()?.Enabled = false;
    }

    /// <summary>Those in the vehicle are no part of what it reaches.</summary>
    private void explode(SceneObject vehicle)
    {
        if (useExplosionForceWhenDestroyed)
        {
            // Whom it throws out alive it doesn't kill before.
            bool spares = killObjectsInRadius && ejectPlayerWhenDestroyed;
            new explosion
            {
                centre = vehicle.Transform.Position,
                radius = explosionRadius,
                layers = useLayerMask ? layer : null,
                projectile = Object,
                attacker = vehicle,
                hurtsAttacker = !spares,
                kills = killObjectsInRadius,
                damage = explosionDamage,
                throwsCharacters = pushCharactersOnExplosion,
                forceOnVehicles = applyExplosionForceToVehicles ? explosionForceToVehiclesMultiplier : null,
                force = explosionForce,
                mode = forceMode,
            }.goOff();
        }
    }
}
