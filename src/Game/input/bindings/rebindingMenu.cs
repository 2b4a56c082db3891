using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>The menu in which players change their keys and buttons: a page for each group, a row for each action.</summary>
[ActsOnce]
public sealed class rebindingMenu : ComponentPart<inputManager>
{
    /// <summary>What W, A, S, D and the arrows do, which are in no table.</summary>
    private const string Walking = "Walking";

    public bool showActionKeysOnMenu = true;

    /// <summary>Buttons that lead to this menu. Without <see cref="showActionKeysOnMenu"/> they would open an empty page, and go.</summary>
    public List<SceneObject> waysHere = [];
    public SceneObject? editInputMenu;

    /// <summary>The page that is copied for each group.</summary>
    public SceneObject? editInputPanelPrefab;
    public Text? currentInputPanelListText;

    /// <summary>How one changes a key.</summary>
    public Text? hintText;

    /// <summary>What it says to whoever plays with fingers, and has none to press.</summary>
    public string hintForFingers = "";
    private string? usualHint;

    public List<SceneObject> editInputPanelList { get; } = [];

    public List<multiAxesEditButtonInput> multiAxesEditButtonInputList { get; } = [];

    public int currentInputPanelListIndex { get; private set; }

    private IEnumerable<editButtonInput> rows => multiAxesEditButtonInputList.SelectMany(static page => page.buttonsList);

    public bool editInputMenuOpened { get; private set; }

    /// <summary>Takes over what the player chose, and writes the bindings file.</summary>
    public void saveButtonsInput()
    {
        if (Owner.capture.editingInput)
        {
            Owner.capture.cancelEditingInput();
        }

        foreach (editButtonInput row in rows)
        {
            if (row.newGamepadKey.Length > 0)
            {
                row.gamepadActionKey = row.newGamepadKey;
                Owner.actions.changeGamepadKeyValue(row.newGamepadKey, row.multiAxesIndex, row.axesIndex);
            }

            if (row.newKeyboardKey.Length > 0)
            {
                row.keyboardActionKey = row.newKeyboardKey;
                Owner.actions.changeKeyValue(row.newKeyboardKey, row.multiAxesIndex, row.axesIndex);
            }
        }

        Owner.capture.forgetRow();
        forgetChoices();
        if (!Owner.bindings.saveTable(Owner.bindings.saveFileName, "Input Saved in "))
        {
            tell("The keys could not be saved");
        }
    }

    /// <summary>
    /// Offers the level's own keys and buttons for all actions; they count once they are saved. Of two players, each has only those that he
    /// plays with.
    /// </summary>
    public void chooseDefaultInput()
    {
        Owner.capture.cancelEditingInput();
        playerInputManager? reader = findReader();
        foreach (editButtonInput row in rows)
        {
            Axes action = actionOf(row);
            row.newKeyboardKey = reader is { hasGamepadInHand: true } ? row.newKeyboardKey : action.levelKey.ToString();
            row.newGamepadKey = reader is { hasGamepadInHand: false } ? row.newGamepadKey : action.levelButton.ToString();
        }

        setKeyNamesInActionsList();
    }

    internal void begin()
    {
        if (showActionKeysOnMenu)
        {
            getCurrentAxesListFromInspector();
        }
        else
        {
            waysHere.ForEach(static way => way.OrNull()?.Destroy());
        }
    }

    public void openInputMenu()
    {
        if (showActionKeysOnMenu)
        {
            usualHint ??= hintText.OrNull()?.Value;
            hintText.OrNull()?.Value = (Owner.usingTouchControls && hintForFingers.Length > 0 ? hintForFingers : usualHint) ?? "";

            updateCurrentInputPanel(0);
            forgetChoices();
        }
    }

    public void reloadInputMenu()
    {
        updateCurrentInputPanel(currentInputPanelListIndex);
        setKeyNamesInActionsList();
    }

    public void setNextInputPanel() => updateCurrentInputPanel(currentInputPanelListIndex + 1);

    public void setPreviousInputPanel() => updateCurrentInputPanel(currentInputPanelListIndex - 1);

    /// <summary>Whoever leaves without saving is told, or he would press his new keys in vain.</summary>
    public void setEditInputMenuOpenedState(bool state)
    {
        if (editInputMenuOpened && !state && rows.Any(static row => row.isChanged))
        {
            forgetChoices();
            tell("Your keys are as before: nothing was saved");
        }

        editInputMenuOpened = state;
    }

    /// <summary>After the last page comes the first.</summary>
    public void updateCurrentInputPanel(int index)
    {
        int count = editInputPanelList.Count;
        if (count == 0)
        {
            return;
        }

        currentInputPanelListIndex = ((index % count) + count) % count;
        for (int i = 0; i < count; i++)
        {
            editInputPanelList[i].SetActive(i == currentInputPanelListIndex);
        }

        currentInputPanelListText.OrNull()?.Value = editInputPanelList[currentInputPanelListIndex].Name;

        // Both begin at the top.
        editInputMenu.OrNull()?.GetInChildren<ScrollBar>()?.Value = 1f;
        editInputPanelList[currentInputPanelListIndex].Get<ScrollView>()?.ScrollPosition = Vector2.UnitY;
    }

    /// <summary>Shows the keys or buttons of the device used last; where two play, of whoever reads them.</summary>
    public void setKeyNamesInActionsList()
    {
        bool isForGamepad = findReader()?.hasGamepadInHand ?? Owner.gamepads.gamepadUsedLast;
        foreach (editButtonInput row in rows)
        {
            if (row != Owner.capture.currentEditButtonInput || !Owner.capture.editingInput)
            {
                row.show(isForGamepad);
            }
        }

        tellShared();
    }

    /// <summary>Whoever chooses a key that does something else already reads so.</summary>
    internal void tellShared()
    {
        foreach (editButtonInput row in rows)
        {
            bool isForWalking = !row.showsGamepad && isOwn(row.keyboardKey, actionOf(row).levelKey.ToString())
                && Enum.TryParse(row.keyboardKey, out KeyCode key)
                && InputState.IsForWalking(key);
            row.tellShared(isForWalking ? Walking : rows.FirstOrDefault(other => other != row && isShared(row, other)).OrNull()?.words);
        }
    }

    /// <summary>Builds the menu from the table.</summary>
    public void getCurrentAxesListFromInspector()
    {
        if (!editInputMenu.IsAlive() || !editInputPanelPrefab.IsAlive())
        {
            return;
        }

        editInputMenu.SetActive(true);
        editInputPanelPrefab.SetActive(false);
        for (int i = 0; i < Owner.actions.multiAxesList.Count; i++)
        {
            if (Owner.actions.multiAxesList[i].currentlyActive)
            {
                addPage(editInputPanelPrefab, i);
            }
        }

        editInputMenu.SetActive(false);
    }

    /// <summary>In what the row shows. What the level chose itself is as it should be.</summary>
    private bool isShared(editButtonInput chosen, editButtonInput other)
    {
        Axes action = actionOf(chosen);
        bool isSame = chosen.showsGamepad
            ? isOwn(chosen.gamepadKey, action.levelButton.ToString()) && chosen.gamepadKey == other.gamepadKey
                && chosen.withShift == other.withShift
            : isOwn(chosen.keyboardKey, action.levelKey.ToString()) && chosen.keyboardKey == other.keyboardKey;
        (string time, string others) = (timeOf(chosen), timeOf(other));
        return isSame && (time.Length == 0 || others.Length == 0 || others == time);
    }

    private Axes actionOf(editButtonInput row) => Owner.actions.multiAxesList[row.multiAxesIndex].axes[row.axesIndex];

    private string timeOf(editButtonInput row) =>
        actionOf(row).onlyWhile is { Length: > 0 } own ? own : Owner.actions.multiAxesList[row.multiAxesIndex].onlyWhile;

    /// <summary>Of two players, the one who has the page open.</summary>
    internal playerInputManager? findReader()
    {
        List<playerCharactersManager.playerInfo>? players = Owner.charactersManager.OrNull()?.playerList;
        return players?.Count > 1 && editInputMenu.IsAlive()
            ? players.Find(one => one.pauseManager.OrNull() is { subMenuActive: true } menus && menus.hud.shows(editInputMenu))?.playerInput
            : null;
    }

    private void tell(string words) => Scene.Toasts.Show(words, isLong: true, editInputMenu.OrNull()?.GetInParents<Canvas>());

    /// <summary>A key that the player gave it, today or long ago.</summary>
    private static bool isOwn(string key, string levels) => key is not ("" or "None") && key != levels;

    private void forgetChoices()
    {
        foreach (editButtonInput row in rows)
        {
            row.forgetChoice();
        }

        setKeyNamesInActionsList();
    }

    private void addPage(SceneObject template, int groupIndex)
    {
        multiAxes group = Owner.actions.multiAxesList[groupIndex];
        SceneObject page = Scene.Copy(template, template.Transform.Parent);
        page.Name = group.axesName;
        page.SetActive(true);
        editInputPanelList.Add(page);
        var rows = new multiAxesEditButtonInput();
        multiAxesEditButtonInputList.Add(rows);
        if (page.Get<editInputPanelInfo>() is { editButtonInputGameObject: { } rowTemplate } info)
        {
            rowTemplate.SetActive(false);
            for (int i = 0; i < group.axes.Count; i++)
            {
                if (group.axes[i] is { actionEnabled: true, sameAs: "" }
                    && addRow(rowTemplate, info.buttonsParent, group.axes[i]) is { } row)
                {
                    row.multiAxesIndex = groupIndex;
                    row.axesIndex = i;
                    rows.buttonsList.Add(row);
                }
            }

            info.bottomGameObject.OrNull()?.Transform.SetAsLast();
            info.bottomGameObject.OrNull()?.SetActive(false);
        }

        page.SetActive(false);
    }

    private editButtonInput? addRow(SceneObject template, Transform? parent, Axes action)
    {
        SceneObject made = Scene.Copy(template, parent.OrNull() ?? template.Transform.Parent);
        made.Name = action.Name;
        made.SetActive(true);
        if (made.Get<editButtonInput>() is not { } row)
        {
            return null;
        }

        row.keyboardActionKey = action.keyButton;
        row.gamepadActionKey = action.joystickButton == joystickButtons.None ? "" : action.joystickButton.ToString();
        row.withShift = action.withShift;
        row.words = Owner.actions.getWords(action.Name);
        row.tellShared(null);
        row.show(forGamepad: false);
        return row;
    }
}
