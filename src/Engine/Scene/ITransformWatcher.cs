namespace Tarnwick.Engine;

internal interface ITransformWatcher
{
    /// <summary>Called once when the world pose goes stale, and again only after it was read in between.</summary>
    void Moved();
}
