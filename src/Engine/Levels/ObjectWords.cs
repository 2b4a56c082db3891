namespace Tarnwick.Engine;

/// <summary>What an object's description can say besides its components.</summary>
internal static class ObjectWords
{
    public static readonly string[] All =
    [
        "name", "template", "model", "repeat", "tag", "layer", "active", "keepBetweenLevels", "position", "rotation", "scale", "children", "inside",
    ];
}
