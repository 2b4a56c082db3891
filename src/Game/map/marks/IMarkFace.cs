namespace Tarnwick.Game;

/// <summary>One of the ways in which a player sees marks.</summary>
public interface IMarkFace
{
    /// <summary>The mark is new or has changed, perhaps so that it no longer concerns this face.</summary>
    void follow(mark mark);

    /// <summary>The mark is gone, and perhaps the thing itself.</summary>
    void forget(mark mark);
}
