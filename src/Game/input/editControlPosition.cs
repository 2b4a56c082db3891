namespace Tarnwick.Game;

/// <summary>Lets the player put the touch controls where its fingers want them, and keeps that layout.</summary>
[Order(-90)]
[Outline("not built yet")]
public sealed class editControlPosition : Component
{
    public SceneObject? touchPanel;

    /// <summary>Apply the kept layout at the start.</summary>
    public bool loadButtonsPos;

    public bool enableButtonEdit { get; private set; }

    /// <summary>Collects the controls of the touch panel, which is shown or hidden afterwards.</summary>
    public void getTouchButtons(bool state) { }

    public void changeButtonsState(bool state) { }

    /// <summary>Ends the editing and puts everything back where it was.</summary>
    public void disableEdit() { }

    /// <summary>Begins the editing, or ends it and keeps the new layout.</summary>
    public void activateEdit() { }

    public void changeToDefault() { }

    public void Save() { }

    public void Load() { }

    public void checkSettings() { }

    public string getDataPath() => "";
}
