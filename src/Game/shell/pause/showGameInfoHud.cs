/*
 * Looks up parts of a HUD in hudElements, a list of named groups that each hold named rectangles
 * and one parent object. Every lookup walks the lists afresh from front to back and compares names
 * exactly, so a changed list or name counts from the next call on. One element, several elements
 * of a group, or the parent of a group can be asked for.
 */
namespace Tarnwick.Game;

/// <summary>Finds elements of a player's HUD by the names of their group and their own.</summary>
public sealed class showGameInfoHud : Component
{
    public List<hudElementInfo> hudElements = [];

    internal hudSeats seats { get; } = new();

    public enum elementType
    {
        Text,
        Slider,
        Panel,
    }

    /// <summary>The first element of that name in any group of that name, or null.</summary>
    public SceneObject? getHudElement(string parentName, string elementName)
    {
        foreach (hudElementInfo group in hudElements)
        {
            // A group of the right name that lacks the element doesn't end the search, so a later
            // group of the same name can still supply it.
            if (group.name == parentName && group.rectTransformList.Find(element => element.name == elementName) is { } found)
            {
                // The first match decides: if its rectangle is missing, the answer is null and no
                // later group is tried.
                return found.rectTransform.OrNull()?.Object;
            }
        }

        return null;
    }

    public List<SceneObject> getHudElements(string parentName, List<string> elementNames)
    {
        List<SceneObject> found = [];
        foreach (hudElementInfo group in hudElements)
        {
            foreach (rectTransformInfo element in group.rectTransformList)
            {
                // The result follows the order of the lists, not of elementNames. Names without a
                // match are left out, so the result can be shorter than elementNames and can't be
                // paired with it by index.
                if (group.name == parentName && elementNames.Contains(element.name) && element.rectTransform is { } rectangle)
                {
                    found.Add(rectangle.Object);
                }
            }
        }

        return found;
    }

    public SceneObject? getHudElementParent(string parentName) => hudElements.Find(group => group.name == parentName)?.hudParent;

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
