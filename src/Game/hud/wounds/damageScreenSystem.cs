namespace Tarnwick.Game;

/// <summary>
/// What a player sees of being hurt: a tint that is stronger the less is left, and for each attacker an arrow toward it or a marker on it.
/// Hits come by name: <c>"damageFunction": "setDamageDir"</c> in the health of the same object.
/// </summary>
[ActsOnce]
public sealed partial class damageScreenSystem : Component
{
    [Part] internal readonly attackerIcons attackers = new();

    private bool wounding;
    private double lastHit;
    private int placeInHud = -1;

    [Partner] public health? healtManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    public bool damageScreenEnabled;

    /// <summary>All that is shown; hidden while nothing hurts.</summary>
    [BeginsAnew("the pain passes", Reach = AnewReach.All)] public SceneObject? damageScreen;

    /// <summary>The tint.</summary>
    public Image? damageImage;
    public Colour damageColor;
    public float maxAlphaDamage = 0.6f;
    public float fadeToDamageColorSpeed;

    /// <summary>Alpha a second, after the last hit.</summary>
    public float fadeToTransparentSpeed;

    /// <summary>Whoever strikes can't be seen behind it.</summary>
    internal bool isOverWindow => placeInHud >= 0;

    /// <summary>A hit by this attacker, or by nobody who is still there.</summary>
    public void setDamageDir(SceneObject? enemy)
    {
        if (damageScreenEnabled && damageScreen.IsAlive())
        {
            attackers.add(enemy);
            (wounding, lastHit) = (true, Time.Now);
            damageScreen.SetActive(true);
        }
    }

    protected override void OnStart() => damageImage.OrNull()?.Colour = damageColor.WithAlpha(0f);

    protected override void OnAfterFrame()
    {
        if (!damageScreen.IsAlive() || !damageScreen.IsActiveSelf || !damageImage.IsAlive())
        {
            return;
        }

        float alpha = damageImage.Colour.A;
        if (wounding && damageScreenEnabled)
        {
            float wanted = healtManager.IsAlive() ? 1f - (healtManager.healthAmount / healtManager.maxhealthAmount) : 1f;
            alpha = MathF.Min(Maths.Lerp(alpha, wanted, Time.Delta * fadeToDamageColorSpeed), maxAlphaDamage);
            attackers.show();
            wounding = Time.Now <= lastHit + attackers.timeToStartToHeal;
        }
        else
        {
            alpha -= Time.Delta * fadeToTransparentSpeed;
            damageScreen.SetActive(alpha > 0f);
        }

        damageImage.Colour = damageColor.WithAlpha(MathF.Max(alpha, 0f));
        lieOverWindows(damageScreen.IsActiveSelf && pauseManager is { speed.isWaitedFor: false } menus
            && menus.activity.anyoneTakesAll(claims.reading));
    }

    /// <summary>The world doesn't wait for a reader whose friend plays on: he has to see that somebody strikes him.</summary>
    private void lieOverWindows(bool state)
    {
        if (state != isOverWindow)
        {
            (int before, placeInHud) = (placeInHud, state ? damageScreen!.Transform.SiblingIndex : -1);
            damageScreen!.Transform.SiblingIndex = state ? int.MaxValue : before;
        }
    }
}
