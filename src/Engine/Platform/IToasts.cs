namespace Tarnwick.Engine;

/// <summary>Shows short texts over the game that go by themselves.</summary>
public interface IToasts
{
    void Show(string text, bool isLong);
}
