namespace Tarnwick.Game;

/// <summary>
/// A usable thing that holds the player who uses it. Who can't have it, because another does or for good, isn't offered it, either.
/// </summary>
public interface IServesOnePlayer
{
    bool isTakenFrom(SceneObject character);
}
