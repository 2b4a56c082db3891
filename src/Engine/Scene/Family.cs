namespace Tarnwick.Engine;

/// <summary>
/// What stands below this object belongs together: a player with its camera and menus, a guard, a vehicle. Components in a family find
/// their partners there and nowhere else.
/// </summary>
public sealed class Family : Component;
