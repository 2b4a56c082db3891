namespace Tarnwick.Game;

/// <summary>
/// Who writes into an element of a player's HUD that several may want, such as the countdown: the last to come, until he is done.
/// </summary>
internal sealed class hudSeats
{
    private readonly Dictionary<SceneObject, Component> users = [];

    public void take(SceneObject element, Component who) => users[element] = who;

    /// <summary>What nobody else uses is his from now on.</summary>
    public bool isFor(SceneObject element, Component who)
    {
        if (users.GetValueOrDefault(element).OrNull() is { } user)
        {
            return user == who;
        }

        users[element] = who;
        return true;
    }

    public void letGo(SceneObject element) => users.Remove(element);
}
