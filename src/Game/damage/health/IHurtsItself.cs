namespace Tarnwick.Game;

/// <summary>Suffers by <see cref="damageOverTime"/>.</summary>
public interface IHurtsItself
{
    bool dead { get; }

    /// <summary>Loses hit points, however often.</summary>
    void takeConstantDamage(float damageAmount);
}
