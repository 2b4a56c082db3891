/*
 * Gives a finder as much energy as applyDamage finds room for; countRest keeps count of what he
 * leaves.
 */
namespace Tarnwick.Game;

internal sealed class energyPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        if (applyDamage.checkIfMaxEnergy(finder))
        {
            // Only the message: the amount still comes from the call below.
            decline(pickup, finder, static notice => notice.fullEnergyMessage);
        }

        // The cast cuts fractions off, so 7.9 is reserved as 7.
        return (int)applyDamage.getEnergyAmountToPick(finder, pickup.total);
    }

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        applyDamage.setEnergy(taken, finder);
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"Energy x {taken}";

    public override int countRest(pickUpObject pickup, int taken) => pickup.total - taken;
}
