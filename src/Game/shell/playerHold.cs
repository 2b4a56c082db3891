namespace Tarnwick.Game;

/// <summary>What a menu, a device or a view takes from its player for as long as it holds them, see <see cref="menuPause.hold"/>.</summary>
[Flags]
public enum playerHold
{
    none = 0,

    /// <summary>The mouse cursor is free.</summary>
    cursor = 1,

    /// <summary>A gamepad moves the cursor too.</summary>
    gamepadCursor = 1 << 1,

    /// <summary>The player's camera stands still.</summary>
    camera = 1 << 2,

    /// <summary>The character stands still.</summary>
    movement = 1 << 3,
    headBob = 1 << 4,

    /// <summary>Fingers use the window, not the buttons under it.</summary>
    touchControls = 1 << 5,

    /// <summary>Health bars, markers and icons over the world are hidden.</summary>
    overlays = 1 << 6,

    /// <summary>The displays at the edges of the screen are hidden.</summary>
    hud = 1 << 7,

    /// <summary>The world behind the window is blurred.</summary>
    blur = 1 << 8,

    /// <summary>Counts as a player menu: no other one opens over it.</summary>
    playerMenu = 1 << 9,

    /// <summary>The player's hands are busy with a menu.</summary>
    subMenu = 1 << 10,

    /// <summary>The player uses a device.</summary>
    device = 1 << 11,

    /// <summary>A pause request only ends this hold.</summary>
    pauseKey = 1 << 12,

    fullScreenMenu = cursor | gamepadCursor | camera | movement | touchControls | overlays | blur | playerMenu | subMenu,
}
