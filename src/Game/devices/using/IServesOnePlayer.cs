namespace Tarnwick.Game;

/// <summary>
/// A usable thing that holds the player who uses it. Who can't have it, because another does or for good, isn't offered it, either.
/// </summary>
public interface IServesOnePlayer
{
    bool isTakenFrom(SceneObject character);

    /// <summary>Said to whoever tries all the same, after its name unless it begins with a capital. Null: nobody else has it.</summary>
    string? saysWhenTaken => null;
}
