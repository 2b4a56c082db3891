namespace Tarnwick.Game;

/// <summary>An icon over a pickup.</summary>
public sealed class pickUpIconInfo
{
    [NotLevelData] public int ID;

    /// <summary>The icon as a whole.</summary>
    public SceneObject? iconObject;

    /// <summary>What gets the picture.</summary>
    public SceneObject? texture;
    public Element? iconRectTransform;
    [NotLevelData] public SceneObject? target;
    [NotLevelData] public bool paused;

    internal besideFigure figure;

    internal Texture? picture { get; set; }
}
