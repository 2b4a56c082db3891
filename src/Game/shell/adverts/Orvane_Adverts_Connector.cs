/*
 * Keeps the adverts in a state object of the running game and passes requests on to the scene's
 * advert service. RequestInterstitial must come first: it creates the advert, listens for its
 * Loaded event and starts loading. Later calls show that same advert through advertPage or load it
 * again with the stored request. ShowsWhenLoaded carries the wish to show from the call to the
 * Loaded event.
 */
namespace Tarnwick.Game;

/// <summary>Holds the program's one banner and one full-screen advert.</summary>
public static class Orvane_Adverts_Connector
{
    public static IBanner? bannerView => State.Banner;

    public static IInterstitial? interstitial => State.Interstitial;

    /// <summary>Asks for the full-screen advert, each time anew.</summary>
    public static AdvertRequest? i_request => State.Request;

    /// <summary>It is shown as soon as it has loaded.</summary>
    public static bool interstitialShowOnLoad => State.ShowsWhenLoaded;

    private static Adverts State => Scene.Current.Single<Adverts>();

    public static void RequestBanner(string adUnit, string[] TestDeviceIDs, bool showOnLoad, BannerSize size, BannerPlace position)
    {
        IBanner banner = Scene.Current.Adverts.CreateBanner(adUnit, size, position);
        State.Banner = banner;
        banner.Load(new AdvertRequest(TestDeviceIDs));
        // Decided right after Load is called, without waiting for the banner to arrive; the
        // full-screen advert waits for its Loaded event instead.
        if (showOnLoad)
        {
            banner.Show();
        }
        else
        {
            banner.Hide();
        }
    }

    public static void showBanner() => State.Banner?.Show();

    public static void hideBanner() => State.Banner?.Hide();

    public static void RequestInterstitial(string adUnit, string[] TestDeviceIDs, bool showOnLoad)
    {
        Adverts state = State;
        // The flag and the event handler are in place before Load, so even a load that ends at
        // once finds them.
        state.ShowsWhenLoaded = showOnLoad;
        state.Interstitial = Scene.Current.Adverts.CreateInterstitial(adUnit);
        state.Interstitial.Loaded += OnInterstitialLoaded;
        state.Request = new AdvertRequest(TestDeviceIDs);
        state.Interstitial.Load(state.Request);
    }

    public static void OnInterstitialLoaded(object? sender, EventArgs information)
    {
        Adverts state = State;
        if (state.ShowsWhenLoaded)
        {
            // The wish is used up by one showing; a later load stays in the background unless a
            // call asks again.
            state.ShowsWhenLoaded = false;
            advertPage.Show(state.Interstitial!);
        }
    }

    public static void loadInterstitialAd() => LoadUnlessLoaded(showsWhenLoaded: false);

    /// <summary>Shows it as soon as it is loaded.</summary>
    public static void showInterstitial() => ShowOrLoad(showsWhenLoaded: true);

    /// <summary>Shows it only if it is loaded already; otherwise loads it for the next time.</summary>
    public static void showInterstitial_Im() => ShowOrLoad(showsWhenLoaded: false);

    /// <summary>
    /// A loaded advert is shown whatever the argument says. The argument matters only when loading
    /// comes first: true shows the advert on arrival, false keeps it for the next call.
    /// </summary>
    private static void ShowOrLoad(bool showsWhenLoaded)
    {
        if (State.Interstitial is { IsLoaded: true } loaded)
        {
            advertPage.Show(loaded);
        }
        else
        {
            LoadUnlessLoaded(showsWhenLoaded);
        }
    }

    /// <summary>
    /// Does nothing when no advert was requested or when it is loaded already. The latest call
    /// decides about showing: loadInterstitialAd after showInterstitial, while the advert still
    /// loads, sets the flag back to false.
    /// </summary>
    private static void LoadUnlessLoaded(bool showsWhenLoaded)
    {
        Adverts state = State;
        if (state.Interstitial is { IsLoaded: false } waiting)
        {
            state.ShowsWhenLoaded = showsWhenLoaded;
            waiting.Load(state.Request!);
        }
    }

    /// <summary>One for each running game; outlives levels.</summary>
    private sealed class Adverts
    {
        public IBanner? Banner { get; set; }

        public IInterstitial? Interstitial { get; set; }

        public AdvertRequest? Request { get; set; }

        public bool ShowsWhenLoaded { get; set; }
    }
}
