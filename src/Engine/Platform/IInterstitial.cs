namespace Tarnwick.Engine;

/// <summary>An advert over the whole picture. Once shown it has to be loaded anew.</summary>
public interface IInterstitial
{
    event EventHandler? Loaded;

    bool IsLoaded { get; }

    void Load(AdvertRequest request);

    void Show();

    /// <summary>Nobody has to see it to its end.</summary>
    void Close();

    /// <summary>However it was closed.</summary>
    event Action? Closed;
}
