/*
 * Turns the HUD's order to show this part into its opposite, a pause: showHudPart(true) passes on
 * false.
 */
namespace Tarnwick.Game;

/// <summary>Health bars that float over characters.</summary>
[Outline("floating health bars")]
public sealed class playerHealthBarManagementSystem : Component, IHudPart
{
    public void pauseOrResumeShowHealthSliders(bool state) { }

    public bool isOverlay => true;

    public void showHudPart(bool state) => pauseOrResumeShowHealthSliders(!state);
}
