namespace Tarnwick.Game;

/// <summary>One photo in the gallery.</summary>
public sealed class captureSlot : Component
{
    public captureButtonInfo captureInfo = new();

    public sealed class captureButtonInfo
    {
        /// <summary>The slot itself.</summary>
        public SceneObject? slotGameObject;
        public Button? button;
        public RawImage? capture;

        /// <summary>Shown while the photo is chosen.</summary>
        public SceneObject? selectedMark;

        [NotLevelData]
        public string fileName { get; internal set; } = "";
    }
}
