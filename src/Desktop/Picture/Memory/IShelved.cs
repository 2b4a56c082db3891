namespace Tarnwick.Desktop;

/// <summary>What one thing of the scene holds in the graphics memory.</summary>
internal interface IShelved : IDisposable
{
    /// <summary>False for what would be lost for good.</summary>
    bool CanBeMadeAgain { get; }
}
