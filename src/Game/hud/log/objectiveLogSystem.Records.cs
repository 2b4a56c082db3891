/*
 * Ties a mission to its row in the log, so that a click on the row finds the mission and a change
 * in the mission finds the row.
 */
namespace Tarnwick.Game;

public sealed partial class objectiveLogSystem
{
    /// <summary>A mission in the log.</summary>
    public sealed class objectiveSlotInfo
    {
        public SceneObject? objectiveSlotGameObject;
        public string objectiveName = "";
        /// <summary>
        /// Replaced by showTask as the task changes.
        /// </summary>
        public string objectiveDescription = "";
        public string objectiveFullDescription = "";
        public string objectiveLocation = "";
        public SceneObject? currentObjectiveIcon;
        public SceneObject? objectiveCompletePanel;
        public SceneObject? objectiveCompleteText;
        public SceneObject? selectedObjectiveIcon;
        public objectiveEventSystem? objectiveEventManager;
    }
}
