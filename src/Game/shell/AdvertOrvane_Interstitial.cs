/*
 * Holds the ad unit, test devices and load choice for a full-screen advert; its methods have empty
 * bodies, so calling them changes nothing.
 */
namespace Tarnwick.Game;

/// <summary>Loads and shows full-screen adverts; lives on across levels. The first one wins.</summary>
[Outline("not built yet")]
public sealed class AdvertOrvane_Interstitial : Component
{
    public string InterstitialAdUnitID = "YOUR_AD_UNIT_ID";
    public string[] TestDeviceIds = [];
    public bool ShowInterstitialOnLoad;

    /// <summary>
    /// Answers null whatever the scene holds, so callers must allow for that.
    /// </summary>
    public static AdvertOrvane_Interstitial? _get() => null;

    public static void loadInterstitialAd() { }

    public static void showInterstitial() { }

    public static void showInterstitialImmediately() { }

    public void initializeInterstitial() { }

    public void _loadInterstitialAd() { }

    public void _showInterstitial() { }

    public void _showInterstitialImmediately() { }
}
