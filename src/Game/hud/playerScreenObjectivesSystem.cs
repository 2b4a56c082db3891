/*
 * Accepts objectives by their scene object and the HUD's orders to show or hide them, but keeps no
 * list, so no call here changes what a later one returns.
 */
namespace Tarnwick.Game;

/// <summary>Markers that lead a player to its objectives.</summary>
[Outline("objective markers on the screen")]
public sealed class playerScreenObjectivesSystem : Component, IHudPart
{
    public void pauseOrResumeShowObjectives(bool state) { }

    /// <summary>
    /// False for any target, even one just passed to addElementToPlayerList.
    /// </summary>
    public bool objectAlreadyOnList(SceneObject target) => false;

    /// <summary>Marks something on this player's screen.</summary>
    public void addElementToPlayerList(
        SceneObject obj, bool addMapIcon, bool useCloseDistance, float radiusDistance, bool showOffScreen, bool showMapWindowIcon,
        bool showDistanceInfo, string objectiveIconName, bool useCustomObjectiveColor, Colour objectiveColor, bool removeCustomObjectiveColor,
        int buildingIndex, float iconOffset, bool addIconOnRestOfPlayers)
    {
    }

    public void removeElementFromListByPlayer(SceneObject objectToRemove) { }

    public bool isOverlay => true;

    /// <summary>
    /// The flag flips: true, to show, arrives as false, not paused.
    /// </summary>
    public void showHudPart(bool state) => pauseOrResumeShowObjectives(!state);
}
