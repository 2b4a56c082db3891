namespace Tarnwick.Game;

/// <summary>What an object is and belongs to.</summary>
public static partial class applyDamage
{
    /// <summary>The point to aim at.</summary>
    public static Transform? getPlaceToShoot(SceneObject? objectToDamage) =>
        hurtOne(objectToDamage)?.getPlaceToShoot()
        ?? (find<vehicleHUDManager>(objectToDamage) ?? find<vehicleDamageReceiver>(objectToDamage)?.getHUDManager())?.getPlaceToShoot();

    public static SceneObject? getPlaceToShootGameObject(SceneObject? objectToDamage) => getPlaceToShoot(objectToDamage)?.Object;

    public static bool isCharacter(SceneObject? objectToCheck) =>
        find<health>(objectToCheck) != null || find<characterDamageReceiver>(objectToCheck) != null;

    public static bool isVehicle(SceneObject? objectToCheck) =>
        find<vehicleHUDManager>(objectToCheck) != null || find<vehicleDamageReceiver>(objectToCheck) != null;

    /// <summary>-1 for whatever is no character.</summary>
    public static float getCharacterHeight(SceneObject? character) => getPlayerControllerComponent(character)?.getCharacterHeight() ?? -1f;

    public static playerController? getPlayerControllerComponent(SceneObject? character) => find<playerController>(character);

    public static List<health.weakSpot>? getCharacterWeakSpotList(SceneObject? character) =>
        hurtOne(character)?.advancedSettings.weakSpots;

    /// <summary>The character or vehicle that this part belongs to; null for what is no part.</summary>
    public static SceneObject? getCharacterOrVehicle(SceneObject? objectToCheck) =>
        find<characterDamageReceiver>(objectToCheck) is { } part ? part.character.OrNull() : find<vehicleDamageReceiver>(objectToCheck)?.vehicle.OrNull();

    public static SceneObject? getVehicle(SceneObject? objectToCheck) =>
        find<vehicleDamageReceiver>(objectToCheck) is { } part ? part.vehicle.OrNull() : find<vehicleHUDManager>(objectToCheck)?.Object;

    public static vehicleHUDManager? getVehicleHUDManager(SceneObject? objectToCheck) =>
        find<vehicleDamageReceiver>(objectToCheck) is { } part ? part.getHUDManager() : find<vehicleHUDManager>(objectToCheck);

    /// <summary>A named sound source of a character or vehicle.</summary>
    public static AudioSource? getAudioSource(SceneObject? objectToCheck, string audioSourceName) =>
        find<playerStatesManager>(objectToCheck) is { } states
            ? states.getAudioSourceElement(audioSourceName)
            : find<vehicleHUDManager>(objectToCheck)?.getAudioSourceElement(audioSourceName);

    /// <summary>The health of the object itself, or of the character whose part it is.</summary>
    private static health? hurtOne(SceneObject? place) => find<health>(place) ?? find<characterDamageReceiver>(place)?.getHealthManager();
}
