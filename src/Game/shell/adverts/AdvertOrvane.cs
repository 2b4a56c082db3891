/*
 * Requests one banner through Orvane_Adverts_Connector and passes on calls to show or hide it. On
 * creation a component claims the place in OneAcrossLevels, and only a successful claim sends its
 * settings to the connector. The connector holds the banner itself, so showing and hiding depend
 * on its bannerView and not on this component.
 */
namespace Tarnwick.Game;

/// <summary>Puts a banner advert on the screen and keeps it there across levels. What the first one asked for holds.</summary>
public sealed class AdvertOrvane : Component
{
    public string BannerAdUnitID = "YOUR_AD_UNIT_ID";
    public string[] TestDeviceIds = [];
    public AdSizeEnum AdvertisementSize;
    public bool ShowOnLoad = true;
    public BannerPlace AdvertisementPosition = BannerPlace.Bottom;

    public enum AdSizeEnum
    {
        Banner = 0,
        LeaderBoard = 1,
        MediumRectangle = 2,
        SmartBanner = 3,
        IabBanner = 4,
    }

    /// <summary>
    /// Looked up in the current scene at each use; no static field here keeps a component.
    /// </summary>
    private static OneAcrossLevels<AdvertOrvane> One => Scene.Current.Single<OneAcrossLevels<AdvertOrvane>>();

    /// <summary>The one that lives: that of the latest level.</summary>
    public static AdvertOrvane? instance => One.Component;

    public static AdvertOrvane? _get() => instance;

    public static void showBanner()
    {
        // Before a banner was requested there is nothing to show, so the call ends in a log entry.
        if (Orvane_Adverts_Connector.bannerView == null)
        {
            Scene.Current.Log.Error("Show - Null");
        }
        else
        {
            Orvane_Adverts_Connector.showBanner();
        }
    }

    public static void hideBanner()
    {
        if (Orvane_Adverts_Connector.bannerView == null)
        {
            Scene.Current.Log.Error("Hide - Null");
        }
        else
        {
            Orvane_Adverts_Connector.hideBanner();
        }
    }

    public void _showBanner()
    {
        // Without a living component this does nothing and logs nothing, unlike the static call.
        if (_get() != null)
        {
            showBanner();
        }
    }

    public void _hideBanner()
    {
        if (_get() != null)
        {
            hideBanner();
        }
    }

    protected override void OnCreate()
    {
        if (One.Claim(this))
        {
            Orvane_Adverts_Connector.RequestBanner(
                BannerAdUnitID, TestDeviceIds, ShowOnLoad, SizeOf(AdvertisementSize), AdvertisementPosition);
        }
    }

    /// <summary>
    /// SmartBanner has no arm of its own: it takes the last one, as would an undefined number such
    /// as 7.
    /// </summary>
    private static BannerSize SizeOf(AdSizeEnum size) => size switch
    {
        AdSizeEnum.Banner => BannerSize.Standard,
        AdSizeEnum.LeaderBoard => BannerSize.LeaderBoard,
        AdSizeEnum.MediumRectangle => BannerSize.MediumRectangle,
        AdSizeEnum.IabBanner => BannerSize.FullBanner,
        _ => BannerSize.Smart,
    };
}
