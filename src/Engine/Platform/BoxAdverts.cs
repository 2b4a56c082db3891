namespace Tarnwick.Engine;

/// <summary>Stands in where no advert client is built in: plain boxes of the right size at the right place.</summary>
internal sealed class BoxAdverts(Scene scene) : IAdverts
{
    /// <summary>Adverts lie in front of everything.</summary>
    internal const int DrawOrder = 1000;

    public IBanner CreateBanner(string adUnit, BannerSize size, BannerPlace place) => new BoxBanner(scene, size, place);

    public IInterstitial CreateInterstitial(string adUnit) => new BoxInterstitial(scene);
}
