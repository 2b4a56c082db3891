namespace Tarnwick.Game;

/// <summary>
/// A component of a character or of its camera rig that looks or works differently in another view. The character's camera finds it by
/// itself.
/// </summary>
public interface IViewFollower
{
    /// <summary>Called when the view has changed, and at the start if that is in first person.</summary>
    void followView(bool firstPerson)
    {
    }

    /// <summary>The view draws near, or goes back.</summary>
    void followZoom(bool isNear)
    {
    }

    /// <summary>A camera that stands in the level wants to be steered by pointing, or no longer.</summary>
    void steerByPointing(bool state)
    {
    }

    /// <summary>A camera that stands in the level wants to see through what hides the character, or no longer.</summary>
    void seeThrough(bool state)
    {
    }
}
