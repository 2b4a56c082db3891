/*
 * Holds groups of HUD elements as plain data, each group with a parent object and a list of named,
 * typed elements, while the lookups answer null or an empty list for every name.
 */
namespace Tarnwick.Game;

/// <summary>Finds elements of a player's HUD by the names of their group and their own.</summary>
[Outline("not built yet")]
public sealed class showGameInfoHud : Component
{
    public List<hudElementInfo> hudElements = [];

    public enum elementType
    {
        Text,
        Slider,
        Panel,
    }

    public SceneObject? getHudElement(string parentName, string elementName) => null;

    /// <summary>
    /// A new list on each call, never null, so callers can loop over it unchecked.
    /// </summary>
    public List<SceneObject> getHudElements(string parentName, List<string> elementNames) => [];

    public SceneObject? getHudElementParent(string parentName) => null;

    public sealed class hudElementInfo
    {
        public string name = "";
        public SceneObject? hudParent;
        public List<rectTransformInfo> rectTransformList = [];
    }

    public sealed class rectTransformInfo
    {
        public string name = "";
        public Element? rectTransform;
        public elementType hudElementyType;
    }
}
