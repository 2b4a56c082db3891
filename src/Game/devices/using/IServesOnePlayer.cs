namespace Tarnwick.Game;

/// <summary>
/// A usable thing that holds the player who uses it. Who can't have it, because another does or for good, isn't offered it, either.
/// </summary>
public interface IServesOnePlayer
{
    bool isTakenFrom(SceneObject character);

    /// <summary>Said after its name to whoever tries all the same; null where it isn't somebody else who has it.</summary>
    string? saysWhenTaken => null;
}
