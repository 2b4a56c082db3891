/*
 * Reads and changes hit points through whichever health component the object carries; with none,
 * changes do nothing, amounts are 0 and checks are false. Pickups take a narrower path:
 * healthPickupTarget finds who may receive them, and getHealthAmountToPick books what it grants as
 * auxiliary health.
 */
namespace Tarnwick.Game;

/// <summary>Healing, and what is left of somebody.</summary>
public static partial class applyDamage
{
    public static void setHeal(float healAmount, SceneObject? objectToHeal) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToHeal)?.heal(healAmount);

    /// <summary>
    /// A missing component yields null, and null &lt;= 0f is false, so a crate without hit points
    /// isn't dead although getCurrentHealthAmount gives 0 for it.
    /// </summary>
    public static bool checkIfDead(SceneObject? objectToCheck) =>
        find<health>(objectToCheck)?.getCurrentHealthAmount() <= 0f
        || find<characterDamageReceiver>(objectToCheck)?.getCurrentHealthAmount() <= 0f
        || find<vehicleDamageReceiver>(objectToCheck)?.getHUDManager()?.getAuxHealthAmount() <= 0f
        || find<vehicleHUDManager>(objectToCheck)?.getCurrentHealthAmount() <= 0f;

    public static bool checkIfMaxHealth(SceneObject? objectToCheck) =>
        isUnhurt(find<vehicleHUDManager>(objectToCheck)) || isUnhurt(find<vehicleDamageReceiver>(objectToCheck))
        || isUnhurt(find<characterDamageReceiver>(objectToCheck)) || isUnhurt(find<health>(objectToCheck));

    public static float getCurrentHealthAmount(SceneObject? character) =>
        first<IDamageable, characterDamageReceiver, health, vehicleHUDManager, vehicleDamageReceiver>(character)?.getCurrentHealthAmount() ?? 0f;

    /// <summary>0 for things, which nobody heals by pickups.</summary>
    public static float getMaxHealthAmount(SceneObject? character) => healthPickupTarget(character)?.getMaxHealthAmount() ?? 0f;

    public static float getAuxHealthAmount(SceneObject? character) => healthPickupTarget(character)?.getAuxHealthAmount() ?? 0f;

    public static void addAuxHealthAmount(SceneObject? character, float amount) => healthPickupTarget(character)?.addAuxHealthAmount(amount);

    /// <summary>How much of a health pickup there is room for. It counts as promised from now on.</summary>
    public static float getHealthAmountToPick(SceneObject? character, float amount)
    {
        IHealthPickupTarget? target = healthPickupTarget(character);
        // Without a target the room is null and share gives 0, so the target is touched only when
        // it exists. Room 30 and offer 50 give 30.
        float taken = share(target?.getHealthAmountToLimit(), amount);
        if (taken > 0f)
        {
            target!.addAuxHealthAmount(taken);
        }

        return taken;
    }

    /// <summary>
    /// An object with only a health component yields null here, so pickups find no room on it.
    /// </summary>
    private static IHealthPickupTarget? healthPickupTarget(SceneObject? character) =>
        first<IHealthPickupTarget, characterDamageReceiver, vehicleHUDManager>(character);

    /// <summary>
    /// For a missing target this compares null with null, which &gt;= makes false, so it doesn't
    /// count as unhurt.
    /// </summary>
    private static bool isUnhurt(IDamageable? target) => target?.getCurrentHealthAmount() >= target?.getMaxHealthAmount();

    private static float share(float? room, float offered) => room > 0f && offered > 0f ? MathF.Min(room.Value, offered) : 0f;
}
