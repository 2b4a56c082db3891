namespace Tarnwick.Engine;

/// <summary>
/// A picture, sound, material or the like: copies of an object share it. A level may describe one in braces where its class
/// has a constructor without parameters.
/// </summary>
public interface IAsset;

/// <summary>An asset that level data can name.</summary>
public interface IAsset<TSelf> : IAsset
    where TSelf : class, IAsset<TSelf>
{
    /// <summary>The asset of this name, or null if there is none.</summary>
    static abstract TSelf? Find(Scene scene, string name);

    /// <summary>All names, for hints and for editors.</summary>
    static abstract IEnumerable<string> Names(Scene scene);
}
