namespace Tarnwick.Engine;

/// <summary>A zone whose level hears who comes.</summary>
public interface IVisited
{
    Visits Visits { get; }
}
