namespace Tarnwick.Game;

/// <summary>The menu in which players change their keys and buttons: a page for each group, a row for each action.</summary>
public sealed partial class inputManager
{
    public bool showActionKeysOnMenu = true;
    public SceneObject? editInputMenu;

    /// <summary>The page that is copied for each group.</summary>
    public SceneObject? editInputPanelPrefab;
    public Text? currentInputPanelListText;
    public bool showPressedKeyWhenEditingInput;

    public List<SceneObject> editInputPanelList { get; } = [];

    public List<multiAxesEditButtonInput> multiAxesEditButtonInputList { get; } = [];

    public int currentInputPanelListIndex { get; private set; }

    public bool editInputMenuOpened { get; private set; }

    public bool editingInput { get; private set; }

    /// <summary>Takes the rows' labels over as bindings and writes the bindings file.</summary>
    public void saveButtonsInput() { }

    public void openInputMenu() { }

    public void reloadInputMenu() { }

    public void setNextInputPanel() { }

    public void setPreviousInputPanel() { }

    public void setEditInputMenuOpenedState(bool state) => editInputMenuOpened = state;

    public void updateCurrentInputPanel(int index) { }

    public void setKeyNamesInActionsList() { }

    /// <summary>The row of this button waits for a new key.</summary>
    public void startEditingInput(SceneObject button) { }

    public void cancelEditingInput() { }

    public void changeKeyValue(string keyButton, int multiAxesIndex, int axesIndex) { }

    public void changeGamepadKeyValue(string keyButton, int multiAxesIndex, int axesIndex) { }

    /// <summary>Builds the menu from the table.</summary>
    public void getCurrentAxesListFromInspector() { }

    public sealed class multiAxesEditButtonInput
    {
        public List<editButtonInput> buttonsList = [];
    }
}
