namespace Tarnwick.Game;

/// <summary>The parts of a mission's row in the log.</summary>
public sealed class objectiveMenuIconElement : Component
{
    public SceneObject? objectiveSlotGameObject;
    public Text? objectiveNameText;
    public Text? objectiveLocationText;

    /// <summary>Shown while the mission runs.</summary>
    public SceneObject? currentObjectiveIcon;
    public SceneObject? objectiveCompletePanel;
    public SceneObject? objectiveCompleteText;
    public SceneObject? selectedObjectiveIcon;
}
