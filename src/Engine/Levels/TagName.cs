namespace Tarnwick.Engine;

/// <summary>The tags that the project lists.</summary>
public sealed class TagName : INames
{
    private TagName() { }

    public static string Kind => "tag";

    public static IEnumerable<string> In(NameScope place) => place.Scene.Project.Tags;
}
