namespace Tarnwick.Game;

/// <summary>
/// A component of a character that looks or works differently in first person. The character's camera finds it by itself.
/// </summary>
public interface IViewFollower
{
    /// <summary>Called when the view has changed, and at the start if that is in first person.</summary>
    void followView(bool firstPerson);
}
