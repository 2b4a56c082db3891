using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Something that happens to a player, whatever he is doing.</summary>
/// <param name="Happen">All of it, until it is over.</param>
/// <param name="Kills">It may.</param>
public sealed record Happening(string Name, Action<TestGame, playerController> Happen, bool Kills = false);
