namespace Tarnwick.Game;

/// <summary>What a map keeps of the things that it shows.</summary>
public sealed partial class mapSystem
{
    /// <summary>One sign on the compass, and what lies in its direction.</summary>
    public sealed class compassIconInfo
    {
        public string Name = "";
        public SceneObject? iconGameObject;
        public Element? iconRectTransform;
        public Transform? iconTargetTransform;
        public float verticalOffset;

        /// <summary>What lies further round has its sign at the end of the strip, instead of none.</summary>
        public bool useCompassClamp;
    }
}
