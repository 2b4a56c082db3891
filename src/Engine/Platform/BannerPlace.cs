/*
 * Names the edge of the picture, top or bottom, that holds a banner.
 */
namespace Tarnwick.Engine;

public enum BannerPlace
{
    Top,
    Bottom,
}
