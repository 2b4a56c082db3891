namespace Tarnwick.Engine;

/// <summary>An advert at the edge of the picture.</summary>
public interface IBanner
{
    /// <param name="testDevices">Devices that get test adverts instead of paid ones.</param>
    void Load(IReadOnlyList<string> testDevices);

    void Show();

    void Hide();
}
