namespace Tarnwick.Game;

public sealed partial class playerCamera : Component;
