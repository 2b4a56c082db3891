namespace Tarnwick.Engine;

/// <summary>Shows short texts over the game that go by themselves.</summary>
public interface IToasts
{
    /// <param name="text">What it says.</param>
    /// <param name="isLong">For a sentence or two.</param>
    /// <param name="beside">A page of the player whom it concerns: of a shared screen only his part shows it. Null tells everybody.</param>
    void Show(string text, bool isLong, Canvas? beside = null);
}
