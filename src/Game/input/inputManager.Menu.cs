/*
 * Builds the rebinding menu from the action table and carries the players' changes back into it.
 * getCurrentAxesListFromInspector has to run first: it copies a page for each active group and a
 * row for each enabled action, and the other methods work on the lists it fills. Until saving, a
 * new choice exists only as the text of a row's label. Saving turns the labels into bindings in
 * the table, then writes the table out. Whether labels stand for keys or for gamepad buttons
 * depends on usingGamepad at that moment.
 */
namespace Tarnwick.Game;

/// <summary>The menu in which players change their keys and buttons: a page for each group, a row for each action.</summary>
public sealed partial class inputManager
{
    public bool showActionKeysOnMenu = true;
    public SceneObject? editInputMenu;

    /// <summary>The page that is copied for each group.</summary>
    public SceneObject? editInputPanelPrefab;
    public Text? currentInputPanelListText;

    public List<SceneObject> editInputPanelList { get; } = [];

    /// <summary>
    /// Runs parallel to editInputPanelList: the same index means the same page.
    /// </summary>
    public List<multiAxesEditButtonInput> multiAxesEditButtonInputList { get; } = [];

    /// <summary>
    /// Stays within 0 to the page count minus 1, since updateCurrentInputPanel wraps what it is
    /// given.
    /// </summary>
    public int currentInputPanelListIndex { get; private set; }

    public bool editInputMenuOpened { get; private set; }

    /// <summary>Takes the rows' labels over as bindings and writes the bindings file. A label that names no key changes nothing.</summary>
    public void saveButtonsInput()
    {
        // A capture still running is ended before the labels are read.
        if (editingInput)
        {
            cancelEditingInput();
        }

        foreach (multiAxesEditButtonInput page in multiAxesEditButtonInputList)
        {
            foreach (editButtonInput row in page.buttonsList)
            {
                string label = row.actionKeyText.OrNull()?.Value ?? "";
                // Only exact enum names pass. Enum.TryParse alone would also take a number such as
                // "7". Only the bindings of the device in use are touched; the other device's stay
                // as they were.
                if (usingGamepad && Enum.GetNames<joystickButtons>().Contains(label))
                {
                    row.gamepadActionKey = label;
                    changeGamepadKeyValue(label, row.multiAxesIndex, row.axesIndex);
                }
                else if (!usingGamepad && Enum.GetNames<KeyCode>().Contains(label))
                {
                    row.keyboardActionKey = label;
                    changeKeyValue(label, row.multiAxesIndex, row.axesIndex);
                }
            }
        }

        currentEditButtonInput = null;
        // Rewrites the labels from the names stored in the rows, so a label that was turned down
        // goes back to the last accepted one.
        setKeyNamesInActionsList();
        saveTable(saveFileName, "Input Saved in ");
    }

    public void openInputMenu()
    {
        if (showActionKeysOnMenu)
        {
            updateCurrentInputPanel(0);
            setKeyNamesInActionsList();
        }
    }

    /// <summary>
    /// Unlike openInputMenu, stays on the current page.
    /// </summary>
    public void reloadInputMenu()
    {
        updateCurrentInputPanel(currentInputPanelListIndex);
        setKeyNamesInActionsList();
    }

    public void setNextInputPanel() => updateCurrentInputPanel(currentInputPanelListIndex + 1);

    public void setPreviousInputPanel() => updateCurrentInputPanel(currentInputPanelListIndex - 1);

    public void setEditInputMenuOpenedState(bool state) => editInputMenuOpened = state;

    /// <summary>After the last page comes the first.</summary>
    public void updateCurrentInputPanel(int index)
    {
        int count = editInputPanelList.Count;
        if (count == 0)
        {
            return;
        }

        // In C# the remainder keeps the sign, hence the added count. With 3 pages, index -1 gives
        // -1, then 2, the last page; index 3 gives 0.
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

    /// <summary>
    /// Overwrites every label, so a choice not yet saved is lost from the screen.
    /// </summary>
    public void setKeyNamesInActionsList()
    {
        foreach (multiAxesEditButtonInput page in multiAxesEditButtonInputList)
        {
            foreach (editButtonInput row in page.buttonsList)
            {
                row.actionKeyText.OrNull()?.Value = usingGamepad ? row.gamepadActionKey : row.keyboardActionKey;
            }
        }
    }

    /// <summary>
    /// Changes only the table in memory. An unknown place or name leaves it untouched.
    /// </summary>
    public void changeKeyValue(string keyButton, int multiAxesIndex, int axesIndex)
    {
        if (findAction(multiAxesIndex, axesIndex) is { } action && Enum.TryParse(keyButton, out KeyCode key))
        {
            Print($"{action.Name} {keyButton}");
            action.key = key;
            // Stored from the parsed key, so that name and key agree.
            action.keyButton = key.ToString();
        }
    }

    public void changeGamepadKeyValue(string keyButton, int multiAxesIndex, int axesIndex)
    {
        if (findAction(multiAxesIndex, axesIndex) is { } action && Enum.TryParse(keyButton, out joystickButtons button))
        {
            Print($"{action.Name} {keyButton}");
            action.joystickButton = button;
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
        // Groups without a page are skipped, so page and group numbers can differ: with group 1
        // inactive, page 1 shows group 2. Rows therefore carry their own group index.
        for (int i = 0; i < multiAxesList.Count; i++)
        {
            if (multiAxesList[i].currentlyActive)
            {
                addPage(editInputPanelPrefab, i);
            }
        }

        editInputMenu.SetActive(false);
    }

    private void addPage(SceneObject template, int groupIndex)
    {
        multiAxes group = multiAxesList[groupIndex];
        SceneObject page = Scene.Copy(template, template.Transform.Parent);
        page.Name = group.axesName;
        page.SetActive(true);
        editInputPanelList.Add(page);
        var rows = new multiAxesEditButtonInput();
        // Added even if the page turns out to have no row template, which keeps both lists in
        // step.
        multiAxesEditButtonInputList.Add(rows);
        if (page.Get<editInputPanelInfo>() is { editButtonInputGameObject: { } rowTemplate } info)
        {
            rowTemplate.SetActive(false);
            for (int i = 0; i < group.axes.Count; i++)
            {
                if (group.axes[i].actionEnabled && addRow(rowTemplate, info.buttonsParent, group.axes[i]) is { } row)
                {
                    row.multiAxesIndex = groupIndex;
                    // The place in the table, not in the page: disabled actions get no row but
                    // still count.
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
        // An unbound button gives an empty label, which matches no enum name, so saving leaves it
        // unbound.
        row.gamepadActionKey = action.joystickButton == joystickButtons.None ? "" : action.joystickButton.ToString();
        row.actionNameText.OrNull()?.Value = action.Name;
        // Shows the key for now; setKeyNamesInActionsList puts in the name for the device in use.
        row.actionKeyText.OrNull()?.Value = action.keyButton;
        return row;
    }

    public sealed class multiAxesEditButtonInput
    {
        public List<editButtonInput> buttonsList = [];
    }
}
