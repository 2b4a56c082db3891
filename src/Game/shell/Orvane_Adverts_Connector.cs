namespace Tarnwick.Game;

/// <summary>Holds the program's one banner and one full-screen advert.</summary>
[Outline("not built yet")]
public static class Orvane_Adverts_Connector
{
    public static void RequestBanner(
        string adUnit, string[] TestDeviceIDs, bool showOnLoad, AdvertOrvane.AdSizeEnum size, AdvertOrvane.AdPosition position)
    {
    }

    public static void showBanner() { }

    public static void hideBanner() { }

    public static void RequestInterstitial(string adUnit, string[] TestDeviceIDs, bool showOnLoad) { }

    public static void OnInterstitialLoaded(object? sender, EventArgs data) { }

    public static void loadInterstitialAd() { }

    /// <summary>Shows it as soon as it is loaded.</summary>
    public static void showInterstitial() { }

    /// <summary>Shows it only if it is loaded already; otherwise loads it for the next time.</summary>
    public static void showInterstitial_Im() { }
}
