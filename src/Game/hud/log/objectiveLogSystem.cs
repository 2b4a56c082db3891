namespace Tarnwick.Game;

/// <summary>A player's log: the missions that were begun, what they are about, and a way to take one up again or give it up.</summary>
public sealed partial class objectiveLogSystem : Component, ISavedProgress, IAnswersKeys
{
    private const string MenuName = "Objective Log System";

    /// <summary>The key opens it.</summary>
    public bool objectiveMenuActive = true;
    public SceneObject? objectiveMenuGameObject;

    /// <summary>A row, with an <see cref="objectiveMenuIconElement"/>. Each mission gets a copy.</summary>
    public SceneObject? objectiveSlotPrefab;
    public Transform? objectiveListContent;
    public Text? objectiveNameText;
    public Text? objectiveDescriptionText;
    public Text? objectiveFullDescriptionText;

    /// <summary>Shown with a mission to read about, and while there is none at all.</summary>
    public SceneObject? chosenPanel;
    public SceneObject? emptySign;
    public Graphic? activeObjectiveButtonImage;
    public Graphic? cancelObjectiveButtonImage;

    /// <summary>Asks before one player ends a mission for both.</summary>
    public SceneObject? cancelQuestion;
    public Colour buttonUsable = Colour.White;
    public Colour buttonNotUsable = Colour.White;

    /// <summary>The button for fingers, shown as soon as there is a mission.</summary>
    public string touchButtonName = "Missions";
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>In which order the loaded game had them: they are told as they went on last.</summary>
    private readonly List<string> savedOrder = [];

    public List<objectiveSlotInfo> objectiveSlotInfoList { get; } = [];

    public bool objectiveMenuOpened { get; private set; }

    public objectiveSlotInfo? currentObjectiveSlot { get; private set; }

    /// <summary>The mission that the player took up last.</summary>
    public objectiveEventSystem? currentObjectiveEventManager { get; private set; }

    private objectiveEventSystem? runningMission =>
        currentObjectiveSlot?.objectiveEventManager.OrNull() is { objectiveComplete: false, objectiveInProcess: true } now ? now : null;

    bool IAnswersKeys.answers(string operation) =>
        objectiveMenuOpened || (objectiveMenuActive && pauseManager is { canOpenMenuInSeat: true });

    public void inputOpenOrCloseObjectiveMenu()
    {
        if (objectiveMenuActive)
        {
            openOrCloseObjectiveMenu(!objectiveMenuOpened);
        }
    }

    [ActsOnce]
    public void openOrCLoseObjectiveMenuFromTouch() => openOrCloseObjectiveMenu(!objectiveMenuOpened);

    /// <summary>Does not open over another menu, a device in use or a pause.</summary>
    [ActsOnce]
    public void openOrCloseObjectiveMenu(bool state)
    {
        if (state == objectiveMenuOpened || !pauseManager.IsAlive() || (state && !pauseManager.canOpenMenuInSeat))
        {
            return;
        }

        objectiveMenuOpened = state;
        select(null);
        if (state)
        {
            pauseManager.hold(this, claims.fullScreenMenu, objectiveMenuGameObject, MenuName, close: () => openOrCloseObjectiveMenu(false));
            selectFirst();
        }
        else
        {
            keepObjective();
            pauseManager.letGo(this);
        }
    }

    /// <summary>Enters a mission, unless it is there already.</summary>
    public void addObjective(
        string objectiveName, string objectiveDescription, string objectiveFullDescription,
        string objectiveLocation, objectiveEventSystem mission)
    {
        if (find(mission) != null || !objectiveSlotPrefab.IsAlive())
        {
            return;
        }

        SceneObject row = Scene.Copy(objectiveSlotPrefab, objectiveListContent.OrNull() ?? objectiveSlotPrefab.Transform.Parent);
        row.Name = objectiveName;
        row.SetActive(true);
        objectiveMenuIconElement? parts = row.Get<objectiveMenuIconElement>();
        parts?.objectiveNameText.OrNull()?.Value = objectiveName;
        parts?.objectiveLocationText.OrNull()?.Value = objectiveLocation;
        row.GetInChildren<Button>()?.Clicked.Add(() => showObjectiveInformation(row));
        enter(new objectiveSlotInfo
        {
            objectiveSlotGameObject = row,
            objectiveName = objectiveName,
            objectiveDescription = objectiveDescription,
            objectiveFullDescription = objectiveFullDescription,
            objectiveLocation = objectiveLocation,
            currentObjectiveIcon = parts?.currentObjectiveIcon,
            objectiveCompletePanel = parts?.objectiveCompletePanel,
            objectiveCompleteText = parts?.objectiveCompleteText,
            selectedObjectiveIcon = parts?.selectedObjectiveIcon,
            objectiveEventManager = mission,
        });
        pauseManager?.input.OrNull()?.enableTouchButtonByName(touchButtonName);
        showState(mission);
        if (objectiveMenuOpened && currentObjectiveSlot == null)
        {
            // It begins while somebody reads that there is none.
            selectFirst();
        }
    }

    /// <summary>The mission runs, and is the player's last.</summary>
    [ActsOnce]
    public void activeObjective(objectiveEventSystem mission)
    {
        currentObjectiveEventManager = mission;
        showState(mission);
    }

    /// <summary>The mission no longer runs.</summary>
    [ActsOnce]
    public void cancelObjective(objectiveEventSystem mission) => showState(mission);

    public void objectiveComplete(objectiveEventSystem mission) => showState(mission);

    /// <summary>Ends the player's last mission, as another one begins.</summary>
    [ActsOnce]
    public void cancelPreviousObjective() => currentObjectiveEventManager.OrNull()?.cancelPreviousObjective();

    /// <summary>The button of the selected mission that takes it up.</summary>
    [ActsOnce]
    public void activeObjective()
    {
        if (currentObjectiveSlot?.objectiveEventManager.OrNull() is { objectiveComplete: false, objectiveInProcess: false } mission)
        {
            mission.startObjective();
            activeObjective(mission);
        }
    }

    /// <summary>The button of the selected mission that gives it up. A mission of two players asks first.</summary>
    [ActsOnce]
    public void askToCancelObjective()
    {
        if (runningMission is { isShared: true } && cancelQuestion.IsAlive())
        {
            pauseManager?.openOver(this, cancelQuestion, keepObjective);
        }
        else
        {
            cancelObjective();
        }
    }

    public void keepObjective() => pauseManager?.closeOver(cancelQuestion);

    /// <summary>Gives the selected mission up, for all who are on it.</summary>
    [ActsOnce]
    public void cancelObjective()
    {
        keepObjective();
        if (runningMission is { } mission)
        {
            mission.cancelPreviousObjective();
            if (mission.isShared)
            {
                mission.texts.tellGivenUp();
            }
        }
    }

    /// <summary>Selects the mission of a row.</summary>
    public void showObjectiveInformation(SceneObject objectiveSlot) =>
        select(objectiveSlotInfoList.Find(slot => slot.objectiveSlotGameObject == objectiveSlot));

    public void setButtonsColor(bool activeObjectiveColor, bool cancelObjectiveColor)
    {
        show(activeObjectiveButtonImage, activeObjectiveColor, cancelObjectiveButtonImage);
        show(cancelObjectiveButtonImage, cancelObjectiveColor, activeObjectiveButtonImage);

        void show(Graphic? light, bool isUsable, Graphic? other)
        {
            light.OrNull()?.Colour = isUsable ? buttonUsable : buttonNotUsable;
            if (light.OrNull()?.Object.GetInParents<Button>() is { } button)
            {
                bool wasFocused = button.IsFocused;
                button.IsInteractable = isUsable;

                // Keys and gamepads go on from the button that took its place.
                if (wasFocused && !isUsable)
                {
                    Scene.Interface.Focus(other.OrNull()?.Object.GetInParents<Button>());
                }
            }
        }
    }

    public void updateObjectiveTextContent(string objectiveName, string objectiveDescription, string objectiveFullDescription)
    {
        objectiveNameText.OrNull()?.Value = objectiveName;
        objectiveDescriptionText.OrNull()?.Value = objectiveDescription;
        objectiveFullDescriptionText.OrNull()?.Value = objectiveFullDescription;
    }

    /// <summary>What is to be done in the mission now.</summary>
    internal void showTask(objectiveEventSystem mission)
    {
        if (find(mission) is { } slot)
        {
            slot.objectiveDescription = mission.texts.task;
            if (slot == currentObjectiveSlot)
            {
                objectiveDescriptionText.OrNull()?.Value = slot.objectiveDescription;
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < objectiveSlotInfoList.Count; i++)
        {
            kept.put($"mission {i}", nameOf(objectiveSlotInfoList[i]));
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; kept.has($"mission {i}"); i++)
        {
            savedOrder.Add(kept.text($"mission {i}"));
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => select(null);

    private static string nameOf(objectiveSlotInfo slot) =>
        slot.objectiveEventManager.OrNull() is { } mission ? savedProgress.pathOf(mission.Object) : "";

    private void enter(objectiveSlotInfo slot)
    {
        int rank = savedOrder.IndexOf(nameOf(slot));
        int place = rank < 0
            ? -1 : objectiveSlotInfoList.FindIndex(other => savedOrder.IndexOf(nameOf(other)) is var its && (its < 0 || its > rank));
        if (place >= 0)
        {
            slot.objectiveSlotGameObject!.Transform.SiblingIndex =
                objectiveSlotInfoList[place].objectiveSlotGameObject!.Transform.SiblingIndex;
        }

        objectiveSlotInfoList.Insert(place < 0 ? objectiveSlotInfoList.Count : place, slot);
    }

    private objectiveSlotInfo? find(objectiveEventSystem mission) =>
        objectiveSlotInfoList.Find(slot => slot.objectiveEventManager == mission);

    /// <summary>Keys and gamepads begin with the mission that the player is on: the one that his screen names, if any does.</summary>
    private void selectFirst()
    {
        objectiveSlotInfo? last = currentObjectiveEventManager.OrNull() is { } mission ? find(mission) : null;
        objectiveSlotInfo? first = isNamedOnScreen(last) ? last
            : objectiveSlotInfoList.Find(isNamedOnScreen) ?? last ?? objectiveSlotInfoList.FirstOrDefault();
        select(first);
        Scene.Interface.Focus(first?.objectiveSlotGameObject.OrNull()?.GetInChildren<Button>());
        if (first?.objectiveSlotGameObject.OrNull()?.Get<Element>() is { } row)
        {
            // The list was hidden until now, and has no places yet.
            Scene.Interface.Arrange();
            row.Object.GetInParents<ScrollView>()?.Reveal(row);
        }
    }

    private static bool isNamedOnScreen(objectiveSlotInfo? slot) =>
        slot?.objectiveEventManager.OrNull() is { objectiveInProcess: true, texts.showObjectiveName: true };

    private void select(objectiveSlotInfo? slot)
    {
        currentObjectiveSlot?.selectedObjectiveIcon.OrNull()?.SetActive(false);
        currentObjectiveSlot = slot;
        slot?.selectedObjectiveIcon.OrNull()?.SetActive(true);
        chosenPanel.OrNull()?.SetActive(slot != null);
        emptySign.OrNull()?.SetActive(objectiveSlotInfoList.Count == 0);
        updateObjectiveTextContent(slot?.objectiveName ?? "", slot?.objectiveDescription ?? "", slot?.objectiveFullDescription ?? "");
        showButtons();
    }

    private void showState(objectiveEventSystem mission)
    {
        if (find(mission) is not { } slot)
        {
            return;
        }

        slot.currentObjectiveIcon.OrNull()?.SetActive(mission.objectiveInProcess);
        slot.objectiveCompletePanel.OrNull()?.SetActive(mission.objectiveComplete && !mission.objectiveInProcess);
        slot.objectiveCompleteText.OrNull()?.SetActive(mission.objectiveComplete && !mission.objectiveInProcess);
        showButtons();
    }

    private void showButtons()
    {
        objectiveEventSystem? mission = currentObjectiveSlot?.objectiveEventManager.OrNull();
        bool isOpen = mission is { objectiveComplete: false };
        setButtonsColor(isOpen && !mission!.objectiveInProcess, isOpen && mission!.objectiveInProcess);
    }
}
