namespace Tarnwick.Game;

public sealed partial class playerController : Component;
