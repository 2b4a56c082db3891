namespace Tarnwick.Game;

/// <summary>A menu of levels, each with name, description and picture.</summary>
[ActsOnce]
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
    public void loadScene(Button button)
    {
        mainMenuContent.OrNull()?.SetActive(false);
        foreach (sceneInfo info in sceneInfoList)
        {
            if (info.sceneButton == button)
            {
                gameSaving.keepLastGame(this);
                Scene.LoadLevel(info.sceneNumber);
            }
        }
    }

    /// <summary>Keys and gamepads begin at the first scene, not at the way back.</summary>
    public void focusFirstScene() => Scene.Interface.Focus(sceneInfoList.Find(static info => info.sceneButton.IsAlive())?.sceneButton);

    /// <summary>Numbers the listed scenes in order, from <see cref="startingSceneIndex"/>.</summary>
    public void setSceneNumberInOrder()
    {
        for (int i = 0; i < sceneInfoList.Count; i++)
        {
            sceneInfoList[i].sceneNumber = i + startingSceneIndex;
        }
    }

    protected override (string Field, string Text)? FindOversight()
    {
        List<sceneInfo> lost = sceneInfoList.FindAll(info => info.addSceneToList && info.sceneNumber >= Scene.Project.Levels.Count);
        return lost.Count == 0 ? null : ("sceneInfoList", $"offers {string.Join(", ", lost.Select(static info => $"`{info.Name}`"))} to "
            + $"nobody: the `levels` of project.json have no number {string.Join(", ", lost.Select(static info => info.sceneNumber))}");
    }

    protected override void OnStart()
    {
        if (!sceneSlotPrefab.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: sceneLoadSystem has no sceneSlotPrefab");
            return;
        }

        for (int i = 0; i < sceneInfoList.Count; i++)
        {
            // A game made from a copy of this one may have fewer levels.
            if (sceneInfoList[i].addSceneToList && sceneInfoList[i].sceneNumber < Scene.Project.Levels.Count)
            {
                addSlot(sceneInfoList[i], i + 1, sceneSlotPrefab);
            }
        }

        sceneSlotPrefab.SetActive(false);
        StartRoutine(scrollToStart());
    }

    private void addSlot(sceneInfo info, int number, SceneObject original)
    {
        SceneObject slot = Scene.Copy(original, sceneSlotsParent);
        slot.Name = $"Scene Slot {number}";
        slot.Transform.LocalPosition = Vector3.Zero;
        slot.Transform.LocalRotation = Quaternion.Identity;
        slot.Transform.LocalScale = Vector3.One;
        if (slot.Get<sceneSlot>()?.sceneSlotInfo is not { } parts)
        {
            Scene.Log.Error($"{original.Path}: a slot for scenes needs a sceneSlot");
            return;
        }

        parts.sceneNameText.OrNull()?.Value = addSceneNumberToName ? $"{number} - {info.Name}" : info.Name;
        parts.sceneDescriptionText.OrNull()?.Value = info.sceneDescription;
        parts.sceneDescriptionText.OrNull()?.FontSize = info.fontSize;
        parts.sceneImage.OrNull()?.Texture = info.sceneImage;
        info.sceneButton = parts.sceneButton;
    }

    /// <summary>The list has no size before it is seen, so it is shown for a moment in which nobody can see it.</summary>
    private IEnumerator<Wait> scrollToStart()
    {
        yield return Wait.EndOfFrame;
        sceneLoadMenu.OrNull()?.SetActive(true);
        mainScrollRect.OrNull()?.ScrollPosition = new Vector2(0.5f, 1f);
        Scene.Interface.Arrange();
        mainScrollbar.OrNull()?.Value = 1f;
        sceneLoadMenu.OrNull()?.SetActive(false);
    }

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
