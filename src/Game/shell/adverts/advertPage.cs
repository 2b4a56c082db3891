namespace Tarnwick.Game;

/// <summary>As long as a full-screen advert is shown the game waits, and every way out of a page closes it.</summary>
public sealed class advertPage : Component
{
    private readonly List<menuPause> readers = [];
    private IInterstitial? shown;
    private float timeScale = 1f;
    private bool wasSilent;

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
        (timeScale, wasSilent) = (Time.Scale, Scene.Audio.IsPaused);
        Scene.FindAll(readers);
        readers.ForEach(reader => reader.hold(this, (claims.fullScreenMenu & ~claims.blur) | claims.pauseKey, close: advert.Close));
        (Time.Scale, Scene.Audio.IsPaused) = (0f, true);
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
        (Time.Scale, Scene.Audio.IsPaused) = (timeScale, wasSilent);
        Object.Destroy();
    }

    /// <summary>Another level begins.</summary>
    protected override void OnDestroy() => shown?.Close();
}
