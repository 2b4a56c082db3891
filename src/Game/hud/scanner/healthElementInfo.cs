namespace Tarnwick.Game;

/// <summary>A label on a weak spot in the scan visor.</summary>
public sealed class healthElementInfo
{
    public SceneObject? healthElementGameObject;
    public Text? healthSpot;
    public Element? healthElementRectTransform;

    /// <summary>The reading belongs to what is in the visor now.</summary>
    public bool used { get; internal set; }

    public Transform? target { get; internal set; }
}
