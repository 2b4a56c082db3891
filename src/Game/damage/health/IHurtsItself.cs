namespace Tarnwick.Game;

/// <summary>Suffers by <see cref="damageOverTime"/>.</summary>
public interface IHurtsItself
{
    bool dead { get; }

    /// <summary>What burns in its place: the vehicle in which it sits.</summary>
    IDamageable? shell => null;

    /// <summary>Loses hit points, however often.</summary>
    void takeConstantDamage(float damageAmount);
}
