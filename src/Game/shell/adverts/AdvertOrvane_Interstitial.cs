/*
 * Lets the level and its buttons ask for the full-screen advert through one component that
 * outlives its level. When OnCreate wins the claim, it hands its settings to
 * Orvane_Adverts_Connector, which holds the advert from then on. The static methods therefore
 * check the connector for an advert, while their underscore twins check for a living component
 * first.
 */
namespace Tarnwick.Game;

/// <summary>Loads and shows full-screen adverts; lives on across levels. What the first one asked for holds.</summary>
[ActsOnce]
public sealed class AdvertOrvane_Interstitial : Component
{
    public string InterstitialAdUnitID = "YOUR_AD_UNIT_ID";
    public string[] TestDeviceIds = [];
    public bool ShowInterstitialOnLoad;

    private static OneAcrossLevels<AdvertOrvane_Interstitial> One =>
        Scene.Current.Single<OneAcrossLevels<AdvertOrvane_Interstitial>>();

    /// <summary>The one that lives: that of the latest level.</summary>
    public static AdvertOrvane_Interstitial? instance => One.Component;

    public static AdvertOrvane_Interstitial? _get() => instance;

    public static void loadInterstitialAd() => CallOrLog(Orvane_Adverts_Connector.loadInterstitialAd, "Show - Im");

    public static void showInterstitial() => CallOrLog(Orvane_Adverts_Connector.showInterstitial, "Show - Null");

    public static void showInterstitialImmediately() => CallOrLog(Orvane_Adverts_Connector.showInterstitial_Im, "Show - Im");

    public void initializeInterstitial() =>
        Orvane_Adverts_Connector.RequestInterstitial(InterstitialAdUnitID, TestDeviceIds, ShowInterstitialOnLoad);

    public void _loadInterstitialAd() => CallIfPresent(loadInterstitialAd);

    public void _showInterstitial() => CallIfPresent(showInterstitial);

    public void _showInterstitialImmediately() => CallIfPresent(showInterstitialImmediately);

    protected override void OnCreate()
    {
        // Only a successful claim leads to a request, because a request replaces the connector's
        // advert and its show-on-load flag.
        if (One.Claim(this))
        {
            initializeInterstitial();
        }
    }

    /// <summary>
    /// Null means that nothing was requested yet. An advert that is still loading passes, and the
    /// connector decides what to do with it.
    /// </summary>
    private static void CallOrLog(Action call, string missing)
    {
        if (Orvane_Adverts_Connector.interstitial == null)
        {
            Scene.Current.Log.Error(missing);
        }
        else
        {
            call();
        }
    }

    /// <summary>
    /// Without a living component the call is dropped silently, before CallOrLog could write its
    /// error.
    /// </summary>
    private static void CallIfPresent(Action call)
    {
        if (_get() != null)
        {
            call();
        }
    }
}
