/*
 * Heals a finder by what reserve found room for; a player at full health is told so.
 */
namespace Tarnwick.Game;

internal sealed class healthPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        if (applyDamage.checkIfMaxHealth(finder))
        {
            decline(pickup, finder, static notice => notice.fullHealthMessage);
        }

        return (int)applyDamage.getHealthAmountToPick(finder, pickup.total);
    }

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        applyDamage.setHeal(taken, finder);
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"Health x {taken}";

    /// <summary>
    /// With a total of 50 and 20 taken, 30 are left. They stay in the level only if keepsRest
    /// agrees, which here means a pickup taken by button.
    /// </summary>
    public override int countRest(pickUpObject pickup, int taken) => pickup.total - taken;
}
