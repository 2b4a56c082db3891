/*
 * Accepts calls about floating bars without acting on them: the method bodies are empty, and
 * addNewTargetSlider returns 0 for every bar, so its result cannot tell one bar from another.
 */
namespace Tarnwick.Game;

/// <summary>Every health bar that floats over a head, for all players.</summary>
[Outline("floating health bars")]
public sealed class healthBarManagementSystem : Component
{
    public int addNewTargetSlider(
        SceneObject sliderOwner, SceneObject sliderPrefab, Vector3 sliderOffset, float healthAmount, string ownerName, Colour textColor,
        Colour sliderColor) => 0;

    public void removeTargetSlider(int ID) { }

    public void setSliderAmount(int ID, float value) { }

    public void setSliderInfo(int ID, string newName, Colour textColor, Colour backgroundColor) { }

    public void setSliderVisibleState(int ID, bool state) { }

    public void setSliderVisibleStateForPlayer(int ID, SceneObject player, bool state) { }
}
