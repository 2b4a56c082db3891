using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Toasts drawn by the game itself, for platforms that have none of their own. A new one takes the place of the last.</summary>
internal sealed class BoxToasts(Scene scene) : IToasts
{
    private const double ShortSeconds = 2.0;
    private const double LongSeconds = 3.5;

    /// <summary>From the corner that games leave free: they write along the other edges, and play in the middle.</summary>
    private static readonly Vector2 Margin = new(20f, 66f);

    /// <summary>Where people play with fingers, buttons stand there, and the toast below them.</summary>
    private static readonly Vector2 TouchMargin = new(20f, 276f);

    /// <summary>Units that half of a screen has room for: as large as the rest of the game there.</summary>
    private static readonly Vector2 UprightSize = new(960f, 720f);

    private readonly List<ToastSheet> shown = [];
    private readonly List<Camera> views = [];

    public void Show(string text, bool isLong, Canvas? beside = null)
    {
        views.Clear();
        if (beside is { Mode: CanvasMode.Camera, Camera: { } view })
        {
            views.Add(view);
        }
        else
        {
            scene.Rendering.FindViews(views);
        }

        // A level that only begins has no view yet.
        for (int i = 0; i < Math.Max(views.Count, 1); i++)
        {
            ShowIn(i < views.Count ? views[i] : null, text, isLong);
        }

        views.Clear();
    }

    private void ShowIn(Camera? view, string text, bool isLong)
    {
        SceneObject toast = OverlaySheet.Create(scene, "Toast", BoxAdverts.DrawOrder + 2);
        Canvas sheet = toast.Get<Canvas>()!;
        (sheet.Mode, sheet.Camera, sheet.UprightReferenceSize) = (CanvasMode.Camera, view, UprightSize);
        SceneObject box = OverlaySheet.AddBox(toast, text, element =>
        {
            element.Anchor = Anchor.TopRight;
            element.Offset = scene.Options.IsTouchPlatform ? -TouchMargin : -Margin;
        });
        box.Add<LayoutList>(list => list.Padding = new Vector2(18f, 10f));

        // It comes unasked, perhaps over a button.
        box.Get<Image>()!.IsHitTarget = false;
        box.GetInChildren<Text>()!.IsHitTarget = false;
        scene.FindAll(shown);
        foreach (ToastSheet old in shown)
        {
            if (old.Get<Canvas>()!.PixelArea.Intersect(sheet.PixelArea) is { Width: > 0f, Height: > 0f })
            {
                old.End();
            }
        }

        shown.Clear();
        toast.Add<ToastSheet>(one => one.Begin(isLong ? LongSeconds : ShortSeconds, () => Show(text, isLong)));
    }
}
