namespace Tarnwick.Game;

/// <summary>One activity that occupies a character or its player.</summary>
/// <param name="key">What it is found again by: the component or part that began it, or the name of the operation that was called.</param>
/// <param name="who">It ends with this component. None for operations that don't tell who asks.</param>
/// <param name="what">What is taken.</param>
/// <param name="interrupt">Has to end it.</param>
/// <param name="window">Shown as long as it lasts.</param>
/// <param name="menuName">As the pause menu calls the window.</param>
/// <param name="needs">What it lives on without taking it from anybody: it ends as soon as somebody else takes any of this.</param>
internal sealed record occupation(
    object key, Component? who, claims what, Action? interrupt = null, SceneObject? window = null, string menuName = "",
    claims needs = claims.none)
{
    internal bool isLost => who is not null && (!who.IsAlive() || !who.IsRunning);

    /// <summary>
    /// Whoever begins something that takes any of this has ended it. Only one can have the body, and empty hands hold no load.
    /// </summary>
    internal claims endsBy => needs | (what & claims.body) | ((what & claims.load) != 0 ? claims.emptyHands : claims.none);
}
