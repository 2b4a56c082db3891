using static Tarnwick.Game.struckObject;

namespace Tarnwick.Game;

/// <summary>
/// The one door through which anything hurts, heals, refills, pushes or alerts anything. Callers name the object that was hit and needn't
/// know what it is: a body part, a character, a vehicle or a crate. Only that object is looked at, never what is above or below it.
/// Who answers first differs from operation to operation; this is meant.
/// </summary>
public static class applyDamage
{
    /// <summary>Hands a hit to whoever loses hit points when this object is struck.</summary>
    /// <param name="projectile">What carried the hit; the same one counts only once in a short time.</param>
    /// <param name="objectToDamage">The object whose collider was struck.</param>
    /// <param name="damageAmount">Hit points, before any multiplier.</param>
    /// <param name="direction">Towards where the hit came from.</param>
    /// <param name="position">Where it landed.</param>
    /// <param name="projectileOwner">The attacker.</param>
    /// <param name="damageConstant">Counts however often the same projectile hits: fire, zones, falls.</param>
    /// <param name="searchClosestWeakSpot">The weak spot nearest to the place decides.</param>
    public static void checkHealth(
        SceneObject? projectile, SceneObject? objectToDamage, float damageAmount, Vector3 direction, Vector3 position,
        SceneObject? projectileOwner, bool damageConstant, bool searchClosestWeakSpot) =>
        first<IDamageable, characterDamageReceiver, vehicleDamageReceiver, vehicleHUDManager, health>(objectToDamage)
            ?.setDamage(damageAmount, direction, position, projectileOwner, projectile, damageConstant, searchClosestWeakSpot);

    /// <summary>As <see cref="checkHealth"/> for characters and vehicles, but not for things. Returns whether it was one.</summary>
    public static bool checkCanBeDamage(
        SceneObject? projectile, SceneObject? objectToDamage, float damageAmount, Vector3 direction, Vector3 position,
        SceneObject? projectileOwner, bool damageConstant, bool searchClosestWeakSpot)
    {
        var target = first<IDamageable, characterDamageReceiver, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage);
        target?.setDamage(damageAmount, direction, position, projectileOwner, projectile, damageConstant, searchClosestWeakSpot);
        return target != null;
    }

    /// <summary>Takes all hit points of a character or vehicle; things stay whole.</summary>
    public static void killCharacter(
        SceneObject? projectile, SceneObject? objectToDamage, Vector3 direction,
        Vector3 position, SceneObject? attacker, bool damageConstant)
    {
        if (objectToDamage.IsAlive() && friendlyFire.isBetween(attacker, getCharacterOrVehicle(objectToDamage) ?? objectToDamage))
        {
            // The worst that he can do.
            checkHealth(
                projectile, objectToDamage, getCurrentHealthAmount(objectToDamage), direction, position, attacker, damageConstant,
                searchClosestWeakSpot: false);
        }
        else if (find<characterDamageReceiver>(objectToDamage) is { } part)
        {
            part.killCharacter(projectile, direction, position, attacker, damageConstant);
        }
        else if (find<vehicleDamageReceiver>(objectToDamage) is { } vehiclePart)
        {
            vehiclePart.destroyVehicle();
        }
        else
        {
            find<vehicleHUDManager>(objectToDamage)?.destroyVehicle();
        }
    }

    /// <summary>Poison, fire and the like: so many points at this rate in seconds, for a time or until death.</summary>
    public static void setDamageTargetOverTimeState(
        SceneObject? objectToDamage, float damageOverTimeDelay, float damageOverTimeDuration, float damageOverTimeAmount,
        float damageOverTimeRate, bool damageOverTimeToDeath) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage)
            ?.setDamageTargetOverTimeState(
                damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);

    public static void removeDamagetTargetOverTimeState(SceneObject? objectToDamage) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage)?.endDamageOverTime();

    /// <summary>Puts a character to sleep, for a time or until it is hurt.</summary>
    public static void sedateCharacter(
        SceneObject? objectToDamage, Vector3 position, float sedateDelay, bool useWeakSpotToReduceDelay, bool sedateUntilReceiveDamage,
        float sedateDuration) =>
        (find<characterDamageReceiver>(objectToDamage)?.getHealthManager() ?? find<health>(objectToDamage))
            ?.sedateCharacter(position, sedateDelay, useWeakSpotToReduceDelay, sedateUntilReceiveDamage, sedateDuration);

    /// <summary>
    /// The same as an <see cref="explosion"/>, which says what each value is: hurts or kills everything within the radius, and pushes it
    /// away or draws it in.
    /// </summary>
    public static void setExplosion(
        Vector3 explosionPosition, float explosionRadius, bool userLayerMask, LayerMask layerToSearch, SceneObject? explosionOwner,
        bool canDamageProjectileOwner, SceneObject? projectileGameObject, bool killObjectsInRadius, bool isExplosive, bool isImplosive,
        float explosionDamage, bool pushCharacters, bool applyExplosionForceToVehicles, float explosionForceToVehiclesMultiplier,
        float explosionForce, ForceMode forceMode, bool checkObjectsInsideExplosionOwner, Transform? explosionOwnerTransform) =>
        new explosion
        {
            centre = explosionPosition,
            radius = explosionRadius,
            layers = userLayerMask ? layerToSearch : null,
            projectile = projectileGameObject,
            attacker = explosionOwner,
            hurtsAttacker = canDamageProjectileOwner,
            sparedTree = checkObjectsInsideExplosionOwner ? explosionOwnerTransform.OrNull() : null,
            kills = killObjectsInRadius,
            damage = explosionDamage,
            throwsCharacters = pushCharacters,
            forceOnVehicles = applyExplosionForceToVehicles ? explosionForceToVehiclesMultiplier : null,
            force = explosionForce,
            mode = forceMode,
            isExplosive = isExplosive,
            isImplosive = isImplosive,
        }.goOff();

    /// <inheritdoc cref="noise.makeNoise"/>
    public static void makeNoise(
        float radius, Vector3 position, LayerMask? hearers, float expandSpeed,
        float sphereHeight = 1f, bool showNoiseDetectionGizmo = false) =>
        noise.makeNoise(radius, position, hearers, expandSpeed, sphereHeight, showNoiseDetectionGizmo);

    /// <inheritdoc cref="noise.sendNoiseSignal"/>
    public static void sendNoiseSignal(float noiseRadius, Vector3 noisePosition, LayerMask noiseLyaer, bool showNoiseDetectionGizmo) =>
        noise.sendNoiseSignal(noiseRadius, noisePosition, noiseLyaer, showNoiseDetectionGizmo);

    /// <inheritdoc cref="bodyPush.canApplyForce"/>
    public static bool canApplyForce(SceneObject? objectToCheck) => bodyPush.canApplyForce(objectToCheck);

    /// <inheritdoc cref="bodyPush.applyForce"/>
    public static Rigidbody? applyForce(SceneObject? objectToCheck) => bodyPush.applyForce(objectToCheck);

    /// <inheritdoc cref="bodyPush.pushCharacter"/>
    public static void pushCharacter(SceneObject? character, Vector3 direction) => bodyPush.pushCharacter(character, direction);

    public static bool checkIfCharacterCanBePushedOnExplosions(SceneObject? character) =>
        bodyPush.checkIfCharacterCanBePushedOnExplosions(character);

    /// <inheritdoc cref="bodyPush.pushRagdoll"/>
    public static void pushRagdoll(SceneObject? character, Vector3 direction) => bodyPush.pushRagdoll(character, direction);

    /// <inheritdoc cref="bodyPush.pushAnyCharacter"/>
    public static void pushAnyCharacter(
        SceneObject? character, float pushCharacterForce, float pushCharacterRagdollForce, Vector3 direction) =>
        bodyPush.pushAnyCharacter(character, pushCharacterForce, pushCharacterRagdollForce, direction);

    /// <inheritdoc cref="ammunitionGift.getPlayerWeaponAmmoAmountToPick"/>
    public static int getPlayerWeaponAmmoAmountToPick(playerWeaponsManager? weaponsManager, string weaponName, int ammoAmuntToAdd) =>
        ammunitionGift.getPlayerWeaponAmmoAmountToPick(weaponsManager, weaponName, ammoAmuntToAdd);

    /// <inheritdoc cref="ammunitionGift.getVehicleWeaponAmmoAmountToPick"/>
    public static int getVehicleWeaponAmmoAmountToPick(vehicleWeaponSystem? vehicleWeapons, string weaponName, int ammoAmuntToAdd) =>
        ammunitionGift.getVehicleWeaponAmmoAmountToPick(vehicleWeapons, weaponName, ammoAmuntToAdd);

    public static void setHeal(float healAmount, SceneObject? objectToHeal) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToHeal)?.heal(healAmount);

    public static bool checkIfDead(SceneObject? objectToCheck) =>
        find<health>(objectToCheck)?.healthAmount <= 0f
        || find<characterDamageReceiver>(objectToCheck)?.getCurrentHealthAmount() <= 0f
        || find<vehicleDamageReceiver>(objectToCheck)?.getHUDManager()?.auxHealthAmount <= 0f
        || find<vehicleHUDManager>(objectToCheck)?.healthAmount <= 0f;

    public static bool checkIfMaxHealth(SceneObject? objectToCheck) =>
        isUnhurt(find<vehicleHUDManager>(objectToCheck)) || isUnhurt(find<vehicleDamageReceiver>(objectToCheck))
        || isUnhurt(find<characterDamageReceiver>(objectToCheck)) || isUnhurt(find<health>(objectToCheck));

    public static float getCurrentHealthAmount(SceneObject? character) =>
        first<IDamageable, characterDamageReceiver, health, vehicleHUDManager, vehicleDamageReceiver>(character)?.getCurrentHealthAmount()
        ?? 0f;

    /// <summary>0 for things, which nobody heals by pickups.</summary>
    public static float getMaxHealthAmount(SceneObject? character) => healthPickupTarget(character)?.getMaxHealthAmount() ?? 0f;

    public static float getAuxHealthAmount(SceneObject? character) => healthPickupTarget(character)?.getAuxHealthAmount() ?? 0f;

    public static void addAuxHealthAmount(SceneObject? character, float amount) =>
        healthPickupTarget(character)?.addAuxHealthAmount(amount);

    /// <summary>How much of a health pickup there is room for. It counts as promised from now on.</summary>
    public static float getHealthAmountToPick(SceneObject? character, float amount) =>
        healthPickupTarget(character) is { } target ? take(target.getHealthAmountToLimit(), amount, target.addAuxHealthAmount) : 0f;

    public static void setEnergy(float energyAmount, SceneObject? objectToRecharge) =>
        energyUser(objectToRecharge)?.getEnergy(energyAmount);

    public static void removeEnergy(float energyAmount, SceneObject? objectToRecharge) =>
        energyUser(objectToRecharge)?.removeEnergy(energyAmount);

    public static float getCurrentEnergyAmount(SceneObject? character) => energyUser(character)?.getCurrentEnergyAmount() ?? 0f;

    public static float getMaxEnergyAmount(SceneObject? character) => energyUser(character)?.getMaxEnergyAmount() ?? 0f;

    public static float getAuxEnergyAmount(SceneObject? character) => energyPickupTarget(character)?.getAuxEnergyAmount() ?? 0f;

    public static void addAuxEnergyAmount(SceneObject? character, float amount) =>
        energyPickupTarget(character)?.addAuxEnergyAmount(amount);

    /// <summary>How much of an energy pickup there is room for. It counts as promised from now on.</summary>
    public static float getEnergyAmountToPick(SceneObject? character, float amount) =>
        energyPickupTarget(character) is { } target ? take(target.getEnergyAmountToLimit(), amount, target.addAuxEnergyAmount) : 0f;

    public static bool checkIfMaxEnergy(SceneObject? character) =>
        isCharged(find<otherPowers>(character)) || isCharged(find<vehicleHUDManager>(character))
        || isCharged(find<vehicleDamageReceiver>(character));

    public static void setFuel(float fuelAmount, SceneObject? vehicle)
    {
        find<vehicleHUDManager>(vehicle)?.getFuel(fuelAmount);
        find<vehicleDamageReceiver>(vehicle)?.getFuel(fuelAmount);
    }

    public static void removeFuel(float fuelAmount, SceneObject? vehicle)
    {
        find<vehicleHUDManager>(vehicle)?.removeFuel(fuelAmount);
        find<vehicleDamageReceiver>(vehicle)?.removeFuel(fuelAmount);
    }

    public static float getCurrentFuelAmount(SceneObject? vehicle) =>
        find<vehicleHUDManager>(vehicle)?.fuelAmount ?? find<vehicleDamageReceiver>(vehicle)?.getCurrentFuelAmount() ?? 0f;

    public static float getMaxFuelAmount(SceneObject? vehicle) => find<vehicleHUDManager>(vehicle)?.maxFuelAmount ?? 0f;

    public static float getAuxFuelAmount(SceneObject? vehicle) => find<vehicleHUDManager>(vehicle)?.auxFuelAmount ?? 0f;

    public static void addAuxFuelAmount(SceneObject? vehicle, float amount) => find<vehicleHUDManager>(vehicle)?.addAuxFuelAmount(amount);

    /// <summary>How much of a fuel pickup there is room for. It counts as promised from now on.</summary>
    public static float getFuelAmountToPick(SceneObject? vehicle, float amount) =>
        find<vehicleHUDManager>(vehicle) is { } target ? take(target.getFuelAmountToLimit(), amount, target.addAuxFuelAmount) : 0f;

    public static bool checkIfMaxFuel(SceneObject? vehicle) =>
        find<vehicleHUDManager>(vehicle) is { } hub && hub.fuelAmount >= hub.maxFuelAmount
        || find<vehicleDamageReceiver>(vehicle) is { } part && part.getCurrentFuelAmount() >= part.getMaxFuelAmount();

    /// <summary>The point to aim at.</summary>
    public static Transform? getPlaceToShoot(SceneObject? objectToDamage) =>
        hurtOne(objectToDamage)?.getPlaceToShoot()
        ?? (find<vehicleHUDManager>(objectToDamage) ?? find<vehicleDamageReceiver>(objectToDamage)?.getHUDManager())?.getPlaceToShoot();

    public static SceneObject? getPlaceToShootGameObject(SceneObject? objectToDamage) => getPlaceToShoot(objectToDamage)?.Object;

    public static bool isCharacter(SceneObject? objectToCheck) =>
        find<health>(objectToCheck) != null || find<characterDamageReceiver>(objectToCheck) != null;

    public static bool isInvincible(SceneObject? character) => hurtOne(character) is { invincible: true };

    /// <summary>Whether a shot flies on past whom it meets: a friend whom nothing hurts would only shield the shooter's enemies.</summary>
    public static bool letsShotPass(SceneObject? objectToCheck, SceneObject? shooter) =>
        hurtOne(objectToCheck) is { invincible: true } friend && friend.Get<characterFactionManager>() is { } side
        && find<characterFactionManager>(shooter)?.isCharacterFriendly(side.factionName) == true;

    public static bool isVehicle(SceneObject? objectToCheck) =>
        find<vehicleHUDManager>(objectToCheck) != null || find<vehicleDamageReceiver>(objectToCheck) != null;

    /// <summary>-1 for whatever is no character.</summary>
    public static float getCharacterHeight(SceneObject? character) => getPlayerControllerComponent(character)?.getCharacterHeight() ?? -1f;

    public static playerController? getPlayerControllerComponent(SceneObject? character) => find<playerController>(character);

    public static List<health.weakSpot>? getCharacterWeakSpotList(SceneObject? character) =>
        hurtOne(character)?.advancedSettings.weakSpots;

    /// <summary>The character or vehicle that this part belongs to; null for what is no part.</summary>
    public static SceneObject? getCharacterOrVehicle(SceneObject? objectToCheck) =>
        find<characterDamageReceiver>(objectToCheck) is { } part
            ? part.character.OrNull() : find<vehicleDamageReceiver>(objectToCheck)?.vehicle.OrNull();

    /// <summary>A limb of somebody, or a piece of a vehicle.</summary>
    internal static bool isPart(SceneObject thing) => getCharacterOrVehicle(thing) is { } whole && whole != thing;

    public static SceneObject? getVehicle(SceneObject? objectToCheck) =>
        find<vehicleDamageReceiver>(objectToCheck) is { } part ? part.vehicle.OrNull() : find<vehicleHUDManager>(objectToCheck)?.Object;

    public static vehicleHUDManager? getVehicleHUDManager(SceneObject? objectToCheck) =>
        find<vehicleDamageReceiver>(objectToCheck) is { } part ? part.getHUDManager() : find<vehicleHUDManager>(objectToCheck);

    /// <summary>A named sound source of a character or vehicle.</summary>
    public static AudioSource? getAudioSource(SceneObject? objectToCheck, string audioSourceName) =>
        find<playerStatesManager>(objectToCheck) is { } states
            ? states.getAudioSourceElement(audioSourceName)
            : find<vehicleHUDManager>(objectToCheck)?.getAudioSourceElement(audioSourceName);

    private static IHealthPickupTarget? healthPickupTarget(SceneObject? character) =>
        first<IHealthPickupTarget, characterDamageReceiver, vehicleHUDManager>(character);

    private static bool isUnhurt(IDamageable? target) => target?.getCurrentHealthAmount() >= target?.getMaxHealthAmount();

    private static float take(float room, float offered, Action<float> promise)
    {
        float taken = room > 0f && offered > 0f ? MathF.Min(room, offered) : 0f;
        if (taken > 0f)
        {
            promise(taken);
        }

        return taken;
    }

    private static IEnergyUser? energyUser(SceneObject? place) =>
        first<IEnergyUser, otherPowers, vehicleHUDManager, vehicleDamageReceiver>(place);

    private static IEnergyPickupTarget? energyPickupTarget(SceneObject? place) =>
        first<IEnergyPickupTarget, otherPowers, vehicleHUDManager>(place);

    private static bool isCharged(IEnergyUser? user) => user?.getCurrentEnergyAmount() >= user?.getMaxEnergyAmount();
}
