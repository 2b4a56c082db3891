namespace Tarnwick.Game;

/// <summary>A kind of icon on the map.</summary>
public sealed class mapIconType : INames
{
    static string INames.Kind => "kind of sign on the map";

    static IEnumerable<string>? INames.In(NameScope place) => place.FindAll<mapCreator>() is { Count: > 0 } maps
        ? maps.SelectMany(static map => map.mapIconTypes).Select(static kind => kind.typeName).Append(mapObjectInformation.WaypointKind)
        : null;

    /// <summary>By which things name their kind.</summary>
    [EntryName] public string typeName = "";
    public Texture? picture;
    public Colour colour = Colour.White;

    /// <summary>Copied for every thing of this kind, in place of the usual icon.</summary>
    public SceneObject? icon;

    /// <summary>Out of view they stay at the border of the map.</summary>
    public bool staysAtBorder;

    /// <summary>Things of this kind also stand on the compass.</summary>
    public bool useCompassIcon;

    /// <summary>The icon on the compass, in place of the usual one.</summary>
    public SceneObject? compassIconPrefab;

    /// <summary>How high on the compass.</summary>
    public float verticalOffset;

    /// <summary>A new icon of this kind, or null if there is nothing to copy.</summary>
    internal Element? make(SceneObject? own, SceneObject? usual, Element parent)
    {
        if ((own.OrNull() ?? usual.OrNull()) is not { } template)
        {
            return null;
        }

        SceneObject made = parent.Scene.Copy(template, parent.Transform);
        if (!own.IsAlive() && made.GetInChildren<Image>() is { } image)
        {
            image.Picture = picture;
            image.Colour = colour;
        }

        return made.GetOrAdd<Element>();
    }
}
