namespace Tarnwick.Game;

public sealed partial class objectiveEventSystem
{
    /// <summary>A step of a mission.</summary>
    public sealed class objectiveInfo
    {
        /// <summary>By which events report it.</summary>
        public string Name = "";

        /// <summary>Take the place of the mission's own texts when the step is done, if so wanted: they tell what comes next.</summary>
        public string objectiveName = "";
        [SwitchedBy(nameof(setObjectiveDescriptionOnScreen))] public string objectiveDescription = "";
        public bool setObjectiveNameOnScreen;
        public bool setObjectiveDescriptionOnScreen;

        /// <summary>One that isn't enabled needn't be done.</summary>
        public bool objectiveEnabled = true;

        /// <summary>What comes later can't do without it: whoever passed it over is told and led back to it.</summary>
        public bool neededLater;

        /// <summary>Leads the players to <see cref="currentMapObjectInformation"/>.</summary>
        public bool useMapObjectInformation;
        [SwitchedBy(nameof(useMapObjectInformation))] public mapObjectInformation? currentMapObjectInformation;

        /// <summary>Whoever does it gets <see cref="extraTime"/> seconds more.</summary>
        public bool giveExtraTime;
        public float extraTime;
        public bool useEventOnSubObjectiveComplete;
        public SceneEvent eventOnSubObjectiveComplete = new();

        public bool subObjectiveComplete { get; internal set; }

        /// <summary>The step was done when the game was saved. Since then the level has forgotten, and may report it again.</summary>
        internal bool wasDoneBefore { get; set; }
    }
}
