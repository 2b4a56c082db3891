namespace Tarnwick.Game;

/// <summary>One kind of pickups, as chests and drops find them by their places in these lists.</summary>
public sealed class pickUpElementInfo
{
    public string pickUpType = "";
    public List<pickUpTypeElementInfo> pickUpTypeList = [];

    /// <summary>All of this kind show <see cref="generalIcon"/>.</summary>
    public bool useGeneralIcon;
    public Texture? generalIcon;

    public sealed class pickUpTypeElementInfo
    {
        public string Name = "";
        public SceneObject? pickUpObject;
        public Texture? pickupIcon;
    }
}
