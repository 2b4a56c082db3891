namespace Tarnwick.Engine;

public enum BannerSize
{
    Standard,
    LeaderBoard,
    MediumRectangle,

    /// <summary>As wide as the picture.</summary>
    Smart,
    FullBanner,
}
