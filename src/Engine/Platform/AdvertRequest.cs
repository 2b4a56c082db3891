namespace Tarnwick.Engine;

/// <summary>Asks for an advert; the same one can ask again.</summary>
public sealed class AdvertRequest(IReadOnlyList<string> testDevices)
{
    /// <summary>Devices that get test adverts instead of paid ones.</summary>
    public IReadOnlyList<string> TestDevices { get; } = testDevices;
}
