namespace Tarnwick.Game;

/// <summary>Elements that a level names instead of those of the players' HUDs.</summary>
internal readonly record struct storyElements(Text? timer, Text? name = null, Text? description = null, SceneObject? panel = null);
