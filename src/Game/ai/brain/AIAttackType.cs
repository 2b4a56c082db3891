namespace Tarnwick.Game;

public enum AIAttackType
{
    /// <summary>Chases or flees, and never makes up its mind about a suspect.</summary>
    none = 0,
    weapons = 1,
    melee = 2,

    /// <summary>Strikes who is near, shoots who is not.</summary>
    both = 3,
}
