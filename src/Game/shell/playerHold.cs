/*
 * Maps a second set of names onto the flags of claims, as constants of that same type, so both
 * sets can be mixed in one expression. Some names differ from the claim behind them: movement is
 * control, and camera is view.
 */
namespace Tarnwick.Game;

/// <summary>What <see cref="claims"/> were called for menus, for code that still says so.</summary>
public static class playerHold
{
    public const claims none = claims.none;
    public const claims cursor = claims.cursor;
    public const claims gamepadCursor = claims.gamepadCursor;
    public const claims camera = claims.view;
    public const claims movement = claims.control;
    public const claims headBob = claims.headBob;
    public const claims touchControls = claims.touchControls;
    public const claims overlays = claims.overlays;
    public const claims hud = claims.hud;
    public const claims blur = claims.blur;
    public const claims playerMenu = claims.smallMenu;
    public const claims subMenu = claims.hands;
    /// <summary>
    /// Three claims in one, so a test for any shared bit also matches subMenu, which is hands
    /// alone.
    /// </summary>
    public const claims device = claims.hands | claims.devices | claims.menus;
    public const claims pauseKey = claims.pauseKey;
    public const claims fullScreenMenu = claims.fullScreenMenu;
}
