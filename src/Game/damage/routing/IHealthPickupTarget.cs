namespace Tarnwick.Game;

/// <summary>
/// Takes health pickups. Its auxiliary total is what it has and what pickups on their way have been promised, so that two taken at once
/// never fill more than there is room.
/// </summary>
public interface IHealthPickupTarget
{
    float getMaxHealthAmount();

    float getAuxHealthAmount();

    void addAuxHealthAmount(float amount);

    float getHealthAmountToLimit();
}
