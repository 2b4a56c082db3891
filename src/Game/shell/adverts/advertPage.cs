namespace Tarnwick.Game;

/// <summary>As long as a full-screen advert is shown the game waits, and every way out of a page closes it.</summary>
public sealed class advertPage : Component
{
    private readonly List<menuPause> readers = [];
    private IInterstitial? shown;

    internal static void Show(IInterstitial advert)
    {
        if (advert.IsLoaded)
        {
            SceneObject page = Scene.Current.Create("Advert Page");
            page.Add<advertPage>().begin(advert);
        }
    }

    private void begin(IInterstitial advert)
    {
        shown = advert;
        advert.Closed += end;
        advert.Show();
        Scene.FindAll(readers);
        readers.ForEach(reader => reader.hold(this, (claims.fullScreenMenu & ~claims.blur) | claims.pauseKey, close: advert.Close));
        worldSpeed.wait(this, 0f);
    }

    private void end()
    {
        if (shown == null)
        {
            return;
        }

        shown.Closed -= end;
        shown = null;
        readers.ForEach(reader => reader.OrNull()?.letGo(this));
        worldSpeed.letGo(this);
        Object.Destroy();
    }

    /// <summary>Another level begins.</summary>
    protected override void OnDestroy() => shown?.Close();
}
