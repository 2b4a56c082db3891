/*
 * Passes a show or hide request on to the minimap and compass switches, each only while its own
 * public flag is set.
 */
namespace Tarnwick.Game;

/// <summary>A player's view of the level map.</summary>
[Order(-10)]
[Outline("map window, minimap and compass")]
public sealed class mapSystem : Component, IHudPart
{
    public bool mapEnabled;
    public bool compassEnabled;

    public void enableOrDisableMiniMap(bool state) { }

    public void enableOrDisableCompass(bool state) { }

    public bool isOverlay => false;

    /// <summary>
    /// Only reads the flags, so a later call with true reaches the same switches unless someone
    /// changed them.
    /// </summary>
    public void showHudPart(bool state)
    {
        if (mapEnabled)
        {
            enableOrDisableMiniMap(state);
        }

        if (compassEnabled)
        {
            enableOrDisableCompass(state);
        }
    }
}
