namespace Tarnwick.Engine;

/// <summary>An advert over the whole picture. Once shown it has to be loaded anew.</summary>
public interface IInterstitial
{
    event Action? Loaded;

    bool IsLoaded { get; }

    /// <inheritdoc cref="IBanner.Load"/>
    void Load(IReadOnlyList<string> testDevices);

    void Show();

    /// <summary>Nobody has to see it to its end.</summary>
    void Close();

    /// <summary>However it was closed.</summary>
    event Action? Closed;
}
