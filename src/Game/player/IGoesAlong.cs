namespace Tarnwick.Game;

/// <summary>
/// A component of a character, of its camera rig or of a vehicle that keeps something about the place where he is. It is found by itself
/// when somebody brings him elsewhere.
/// </summary>
public interface IGoesAlong
{
    /// <param name="friend">The player beside whom he is now; null for any other place.</param>
    void goAlong(playerController? friend);
}
