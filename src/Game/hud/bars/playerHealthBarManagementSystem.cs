/*
 * Holds one player's floating bars and decides after each frame which of them are seen. OnCreate
 * registers with the shared healthBarManagementSystem, which at once sends the bars that exist
 * already; later changes come from there by bar number, and an unknown number does nothing.
 * OnAfterFrame lets sight place each bar, and reports a bar whose owner is gone to the manager,
 * which takes it from all players. Pausing hides the common parent, while disabling hides the bars
 * one by one, and either stops the work of the frame.
 */
namespace Tarnwick.Game;

/// <summary>One player's view of the health bars that float over heads.</summary>
public sealed partial class playerHealthBarManagementSystem : Component, IHudPart, ISavedProgress
{
    private const string Noticed = "noticed";

    private readonly List<floatingBar> bars = [];

    [Part] internal readonly barSight sight = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }

    /// <summary>The scene's own is taken when none is named.</summary>
    public healthBarManagementSystem? healthBarManager;

    /// <summary>Holds all bars of this player.</summary>
    [BeginsAnew("bars show who is hurt and near", Reach = AnewReach.All)] public Element? healtSlidersParent;
    public bool showSlidersActive = true;
    public bool disableHealthBarsOnLockedCamera;

    public bool showSlidersPaused { get; private set; }

    public bool isOverlay => true;

    public SceneObject? getPlayerGameObject() => playerControllerManager?.Object;

    public void showHudPart(bool state) => pauseOrResumeShowHealthSliders(!state);

    public void pauseOrResumeShowHealthSliders(bool state)
    {
        showSlidersPaused = state;
        // Only the parent is switched, so each bar keeps its own state, and resuming does not
        // bring back bars that were disabled.
        healtSlidersParent.OrNull()?.Object.SetActive(!state);
    }

    public void addNewTargetSlider(healthSliderInfo bar)
    {
        // Without a living parent no bar is made, and later calls with its number do nothing for
        // this player.
        if (healtSlidersParent.IsAlive() && floatingBar.Create(bar, healtSlidersParent) is { } made)
        {
            bars.Add(made);
        }
    }

    public void removeTargetSlider(int objectID)
    {
        if (find(objectID) is { } bar)
        {
            bar.remove();
            bars.Remove(bar);
        }
    }

    /// <summary>Whoever is hurt is noticed, however one hit him.</summary>
    public void setSliderAmount(int objectID, float value)
    {
        if (find(objectID) is { } bar)
        {
            // Only a drop counts: from 80 to 60 the owner is noticed, while 60 to 80 or an
            // unchanged value leaves the mark and its time alone.
            if (value < bar.amount)
            {
                bar.sliderOwnerLocated = true;
                bar.heededAt = Time.Now;
            }

            bar.setAmount(value);
        }
    }

    public void setSliderInfo(int objectID, string newName, Colour textColor, Colour backgroundColor) =>
        find(objectID)?.describe(newName, textColor, backgroundColor);

    public void setSliderVisibleState(int objectID, bool state) => find(objectID)?.sliderCanBeShown = state;

    internal void showToThisPlayer(int objectID, bool state) => find(objectID)?.isForThisPlayer = state;

    /// <summary>Hides all of them until they are enabled again.</summary>
    public void enableOrDisableHealhtBars(bool state)
    {
        showSlidersActive = state;
        // Enabling shows even bars that should stay hidden, until the next full pass of
        // OnAfterFrame judges each one again.
        showAll(state);
    }

    private void showAll(bool state)
    {
        foreach (floatingBar bar in bars)
        {
            bar.show(state);
        }
    }

    public void enableHealhtBars() => enableOrDisableHealhtBars(true);

    public void disableHealhtBars() => enableOrDisableHealhtBars(false);

    /// <summary>
    /// Owners are kept rather than bar numbers, because a new manager counts its numbers from 1
    /// again.
    /// </summary>
    void ISavedProgress.write(savedValues kept) =>
        kept.put(Noticed, bars.FindAll(static bar => bar.sliderOwnerLocated).ConvertAll(static bar => bar.info.sliderOwner));

    /// <summary>Whoever goes on in the same moment has noticed them.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (savedProgress.isSameMoment(Scene))
        {
            foreach (SceneObject owner in kept.things(Noticed, Scene))
            {
                // An owner without a bar is passed over, so the bars must exist before this runs.
                bars.Find(bar => bar.info.sliderOwner == owner)?.sliderOwnerLocated = true;
            }
        }
    }

    protected override void OnCreate()
    {
        savedProgress.restore(this);
        healthBarManager = healthBarManager.OrNull() ?? Scene.Find<healthBarManagementSystem>();
        // Calls back into addNewTargetSlider before it returns, so healtSlidersParent must be set
        // by now.
        healthBarManager.OrNull()?.addNewPlayer(this);
    }

    protected override void OnAfterFrame()
    {
        // sight.begin comes last, so it is not called while bars are off, paused or absent. When
        // it returns false, the bars stay as they were.
        if (!showSlidersActive || showSlidersPaused || bars.Count == 0 || !sight.begin())
        {
            return;
        }

        if (disableHealthBarsOnLockedCamera && sight.isLockedCameraActive)
        {
            showAll(false);
            return;
        }

        // Goes backwards because removing a bar through the manager comes back here and shortens
        // this list. With three bars and the middle owner gone, i = 1 removes it, the last bar
        // moves down to 1, and the loop goes on to 0 without skipping any.
        for (int i = bars.Count - 1; i >= 0; i--)
        {
            floatingBar bar = bars[i];
            if (bar.info.sliderOwner.IsAlive())
            {
                // sight.place is asked last, only for bars that both flags allow and whose owner
                // is active.
                bar.show(bar is { sliderCanBeShown: true, isForThisPlayer: true } && bar.info.sliderOwner.IsActive && sight.place(bar));
            }
            else
            {
                healthBarManager.OrNull()?.removeTargetSlider(bar.info.ID);
            }
        }
    }

    private floatingBar? find(int objectID)
    {
        foreach (floatingBar bar in bars)
        {
            if (bar.info.ID == objectID)
            {
                return bar;
            }
        }

        return null;
    }
}
