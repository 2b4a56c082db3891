/*
 * Plays a full-screen advert that has to be loaded before each showing. Load starts a countdown
 * that ends in Finish, which sets IsLoaded and raises Loaded. Show uses that up and builds the
 * sheet, and Close, from the button or a caller, removes it.
 */
using System.Numerics;

namespace Tarnwick.Engine;

internal sealed class BoxInterstitial(Scene scene) : IInterstitial
{
    /// <summary>Real adverts take a moment to arrive; the stand-in does too, so that games are built for it.</summary>
    private const double SecondsOfLoading = 1.0;

    private bool isLoading;
    private SceneObject? sheet;

    public event EventHandler? Loaded;

    public event Action? Closed;

    public bool IsLoaded { get; private set; }

    public void Load(AdvertRequest request)
    {
        // Dropped while one is on its way or ready, so each countdown raises Loaded once.
        if (isLoading || IsLoaded)
        {
            return;
        }

        isLoading = true;
        Countdown.Start(scene, SecondsOfLoading, Finish);
    }

    public void Show()
    {
        if (!IsLoaded)
        {
            return;
        }

        IsLoaded = false;
        sheet = OverlaySheet.Create(scene, "Full-screen advert", BoxAdverts.DrawOrder + 1);
        SceneObject box = OverlaySheet.AddBox(sheet, "Advert", element => element.Anchor = Anchor.Stretch);
        Image page = box.Get<Image>()!;
        (page.Colour, page.Corner) = (OverlaySheet.Shade.WithAlpha(1f), 0f);
        SceneObject close = scene.Create("Close", box.Transform);
        close.Add<Element>(element =>
        {
            element.Anchor = Anchor.TopRight;
            element.Offset = new Vector2(-24f, -24f);
        });
        close.Add<Text>(text => text.Value = "Close");
        close.Add<Button>(static button => button.IsPrimary = true).Clicked.Add(Close);
    }

    public void Close()
    {
        // Asks only for the reference: a sheet destroyed elsewhere still raises Closed.
        if (sheet != null)
        {
            sheet.OrNull()?.Destroy();
            // Emptied before Closed is raised, so a handler that calls Close again doesn't raise
            // it twice.
            sheet = null;
            Closed?.Invoke();
        }
    }

    private void Finish()
    {
        isLoading = false;
        IsLoaded = true;
        Loaded?.Invoke(this, EventArgs.Empty);
    }
}
