namespace Tarnwick.Game;

public sealed partial class playerCharactersManager : Component;
