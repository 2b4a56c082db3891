namespace Tarnwick.Game;

/// <summary>A menu of levels, each with name, description and picture.</summary>
[Outline("not built yet")]
public sealed class sceneLoadSystem : Component
{
    public SceneObject? mainMenuContent;
    public SceneObject? sceneLoadMenu;

    /// <summary>The slot that is copied for every listed scene.</summary>
    public SceneObject? sceneSlotPrefab;
    public Transform? sceneSlotsParent;
    public ScrollBar? mainScrollbar;
    public ScrollView? mainScrollRect;
    public List<sceneInfo> sceneInfoList = [];
    public int startingSceneIndex = 1;
    public bool addSceneNumberToName = true;

    /// <summary>Loads the scene of that slot.</summary>
    public void loadScene(Button button) { }

    /// <summary>Numbers the listed scenes in order, from <see cref="startingSceneIndex"/>.</summary>
    public void setSceneNumberInOrder() { }

    /// <summary>One scene on offer.</summary>
    public sealed class sceneInfo
    {
        public string Name = "";
        public string sceneDescription = "";
        public int sceneNumber;
        public Texture? sceneImage;
        public Button? sceneButton;
        public bool addSceneToList = true;
        public int fontSize = 20;
    }

    /// <summary>The parts of one slot.</summary>
    public sealed class sceneSlotInfo
    {
        public Text? sceneNameText;
        public Text? sceneDescriptionText;
        public RawImage? sceneImage;
        public Button? sceneButton;
    }
}
