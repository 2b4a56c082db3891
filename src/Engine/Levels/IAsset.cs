namespace Tarnwick.Engine;

/// <summary>
/// A picture, sound, model or the like that level data names. A field of such a class takes the name as a text;
/// copies of an object share the asset.
/// </summary>
public interface IAsset<TSelf>
    where TSelf : class, IAsset<TSelf>
{
    /// <summary>The asset of this name, or null if there is none.</summary>
    static abstract TSelf? Find(Scene scene, string name);

    /// <summary>All names, for hints and for editors.</summary>
    static abstract IEnumerable<string> Names(Scene scene);
}
