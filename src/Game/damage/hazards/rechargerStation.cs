namespace Tarnwick.Game;

/// <summary>
/// Step in, press the button, and health and energy fill up, of everybody who stands there. The button works only while there is something
/// to fill.
/// </summary>
public sealed class rechargerStation : Zone<playerController>, ISavedProgress
{
    /// <summary>Seconds in which a loaded game has noticed who stands there.</summary>
    private const float TimeToNotice = 0.1f;

    private AudioSource? source;
    private ClipPlayer? moves;
    private bool isOpen;

    /// <summary>Health and energy a second.</summary>
    public float healSpeed;

    /// <summary>Forward it opens the station, backward it closes it.</summary>
    public string animationName = "";
    public AudioClip? sound;

    /// <summary>The button's collider and light are on while there is something to fill; let it call <see cref="healPlayer"/>.</summary>
    public SceneObject? button;

    public bool healing { get; private set; }

    /// <summary>Nothing to fill since the last time.</summary>
    [BeginsAnew("says so to whoever stands there")] public bool fullyHealed { get; private set; }

    [ActsOnce]
    public void healPlayer()
    {
        if (Inside.IsEmpty || fullyHealed || healing)
        {
            return;
        }

        healing = true;
        isOpen = true;
        moves.OrNull()?.PlayForward(animationName);
        if (source.IsAlive())
        {
            source.Loops = true;
            source.Play();
        }

        setButton(false);
    }

    [ActsOnce]
    public void stopHealing()
    {
        healing = false;
        fullyHealed = true;

        // What plays now plays to its end.
        source.OrNull()?.Loops = false;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (healing)
        {
            kept.put("heals", true);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => StartRoutine(goOn());

    protected override void OnCreate() => savedProgress.restore(this);

    protected override playerController? Identify(Collider other) =>
        base.Identify(other) is { } who && who.Object.Tag == "Player" ? who : null;

    protected override void OnLeft(playerController who)
    {
        if (healing && Inside.IsEmpty)
        {
            stopHealing();
        }

        setButton(false);
    }

    protected override void OnStart()
    {
        source = Get<AudioSource>();
        moves = Get<ClipPlayer>();
        source.OrNull()?.Clip = sound;
        setButton(false);
    }

    protected override void OnFrame()
    {
        bool isNeeded = false;
        foreach (playerController who in Inside)
        {
            if (needsSomething(who.Object))
            {
                isNeeded = true;
                if (healing)
                {
                    fill(who.Object);
                }
            }
        }

        if (healing && !isNeeded)
        {
            stopHealing();
        }
        else if (!healing && isNeeded)
        {
            fullyHealed = false;
            setButton(true);
        }

        if (isOpen && fullyHealed && !healing && moves.OrNull()?.IsPlaying(animationName) != true)
        {
            isOpen = false;
            moves.OrNull()?.PlayBackward(animationName);
        }
    }

    private IEnumerator<Wait> goOn()
    {
        yield return Wait.Seconds(TimeToNotice);
        healPlayer();
    }

    private static bool needsSomething(SceneObject who) =>
        applyDamage.getCurrentHealthAmount(who) < applyDamage.getMaxHealthAmount(who)
        || applyDamage.getCurrentEnergyAmount(who) < applyDamage.getMaxEnergyAmount(who);

    private void fill(SceneObject who)
    {
        if (!applyDamage.checkIfMaxHealth(who))
        {
            applyDamage.setHeal(healSpeed * Time.Delta, who);
        }

        if (!applyDamage.checkIfMaxEnergy(who))
        {
            applyDamage.setEnergy(healSpeed * Time.Delta, who);
        }
    }

    private void setButton(bool works)
    {
        if (button.IsAlive())
        {
            button.Get<Collider>()?.Enabled = works;
            button.GetInChildren<Light>()?.Enabled = works;
        }
    }
}
