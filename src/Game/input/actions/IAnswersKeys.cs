namespace Tarnwick.Game;

/// <summary>
/// Has a use for a player's keys only at times. Fingers see no button for what nobody answers: only who says so here is left out.
/// </summary>
public interface IAnswersKeys
{
    /// <param name="operation">What the key calls.</param>
    bool answers(string operation);
}
