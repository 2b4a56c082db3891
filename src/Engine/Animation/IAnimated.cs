namespace Tarnwick.Engine;

/// <summary>A component that the animation world walks while it runs.</summary>
internal interface IAnimated
{
    bool IsListed { get; set; }
}
