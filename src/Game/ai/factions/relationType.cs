/*
 * Tells how one faction treats another, one way only.
 */
namespace Tarnwick.Game;

public enum relationType
{
    /// <summary>
    /// New relations default to zero, so friendly; saves store these numbers.
    /// </summary>
    friend = 0,
    enemy = 1,
    neutral = 2,
}
