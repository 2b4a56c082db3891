using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Something that a player can be doing.</summary>
/// <param name="Room">Where he can do it.</param>
/// <param name="Begin">Brings him there.</param>
/// <param name="IsIn">He does it.</param>
/// <param name="IsCarried">What he stands on goes on.</param>
/// <param name="End">How he ends it himself, where that isn't by the keys that leave menus, devices and seats.</param>
public sealed record Moment(
    string Name, string Room, Action<TestGame> Begin, Func<playerController, bool> IsIn,
    bool IsCarried = false, Action<TestGame>? End = null);
