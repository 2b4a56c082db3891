namespace Tarnwick.Game;

/// <summary>Names the parts of one page of the rebinding menu.</summary>
public sealed class editInputPanelInfo : Component
{
    /// <summary>The row that is copied for each action.</summary>
    public SceneObject? editButtonInputGameObject;
    public SceneObject? bottomGameObject;
    public Transform? buttonsParent;
}
