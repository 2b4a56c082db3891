namespace Tarnwick.Game;

/// <summary>Puts a banner advert on the screen and keeps it there across levels. The first one wins.</summary>
[Outline("not built yet")]
public sealed class AdvertOrvane : Component
{
    public string BannerAdUnitID = "YOUR_AD_UNIT_ID";
    public string[] TestDeviceIds = [];
    public AdSizeEnum AdvertisementSize;
    public bool ShowOnLoad = true;
    public AdPosition AdvertisementPosition = AdPosition.Bottom;

    public enum AdSizeEnum
    {
        Banner = 0,
        LeaderBoard = 1,
        MediumRectangle = 2,
        SmartBanner = 3,
        IabBanner = 4,
    }

    /// <summary>Where on the screen the banner sits.</summary>
    public enum AdPosition
    {
        Top = 0,
        Bottom = 1,
    }

    public static AdvertOrvane? _get() => null;

    public static void showBanner() { }

    public static void hideBanner() { }

    public void _showBanner() { }

    public void _hideBanner() { }
}
