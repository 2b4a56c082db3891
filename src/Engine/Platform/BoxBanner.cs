/*
 * Draws a plain box where a banner advert would be. The first Load builds the sheet; Show and Hide
 * only switch it on and off, and do nothing while there is none.
 */
using System.Numerics;

namespace Tarnwick.Engine;

internal sealed class BoxBanner(Scene scene, BannerSize size, BannerPlace place) : IBanner
{
    private SceneObject? sheet;

    public void Load(AdvertRequest request)
    {
        // A living sheet is kept as it is, so loading again doesn't bring back a hidden banner.
        if (sheet.IsAlive())
        {
            return;
        }

        sheet = OverlaySheet.Create(scene, "Banner", BoxAdverts.DrawOrder);
        OverlaySheet.AddBox(sheet, "Advert", element =>
        {
            bool isWide = size == BannerSize.Smart;
            element.Anchor = (place, isWide) switch
            {
                (BannerPlace.Top, true) => Anchor.StretchTop,
                (BannerPlace.Top, false) => Anchor.Top,
                (_, true) => Anchor.StretchBottom,
                _ => Anchor.Bottom,
            };
            // Smart falls to the last case too: 320 by 50, with a stretching anchor.
            element.Size = size switch
            {
                BannerSize.LeaderBoard => new Vector2(728f, 90f),
                BannerSize.MediumRectangle => new Vector2(300f, 250f),
                BannerSize.FullBanner => new Vector2(468f, 60f),
                _ => new Vector2(320f, 50f),
            };
        });
    }

    public void Show() => sheet.OrNull()?.SetActive(true);

    public void Hide() => sheet.OrNull()?.SetActive(false);
}
