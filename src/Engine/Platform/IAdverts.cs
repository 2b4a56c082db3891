namespace Tarnwick.Engine;

/// <summary>The client that brings adverts. A platform without one shows a plain box in their place.</summary>
public interface IAdverts
{
    IBanner CreateBanner(string adUnit, BannerSize size, BannerPlace place);

    IInterstitial CreateInterstitial(string adUnit);
}
