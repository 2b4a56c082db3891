namespace Tarnwick.Engine;

/// <summary>What an object's description can say besides its components, with the explanation that editors show.</summary>
internal static class ObjectWords
{
    public static readonly IReadOnlyDictionary<string, string> All = new Dictionary<string, string>
    {
        ["name"] = "How others refer to the object. Left out, it is that of the template.",
        ["template"] = "Starts from a copy of this template, which the other values then change.",
        ["model"] = "Builds the parts of this model below the object.",
        ["repeat"] = "A row of equal objects.",
        ["tag"] = "What the object is to others.",
        ["layer"] = "What sees and touches the object; by name or number.",
        ["active"] = "False hides the object and all below it.",
        ["keepBetweenLevels"] = "The object survives when another level is loaded.",
        ["position"] = "Metres from the parent: x right, y up, z forward.",
        ["rotation"] = "Degrees against the parent, or one number to turn about the upright axis.",
        ["scale"] = "A factor for each axis, or one for all.",
        [SolidWord.Word] = "A simple shape to see and to touch.",
        ["children"] = "Objects that move with this one.",
        ["inside"] = "Changes to what the template contains, by path; null leaves an object out.",
    };
}
