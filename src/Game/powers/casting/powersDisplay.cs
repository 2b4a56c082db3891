namespace Tarnwick.Game;

/// <summary>Energy and current power at the edge of the screen, for those who have powers in hand.</summary>
public sealed class powersDisplay : ComponentPart<otherPowers>
{
    /// <summary>Seconds for which a newly chosen power is shown large.</summary>
    private const float ShowTime = 0.5f;

    /// <summary>Holds all of it.</summary>
    public SceneObject? powersHUD;
    public Text? selectedPowerName;

    /// <summary>Energy for a shot.</summary>
    public Text? selectedPowerCost;

    /// <summary>
    /// The hints of `playerInputManager` that tell the keys: to those who can cast something and have a shield, or only one of the two.
    /// </summary>
    public string actionScreenName = "Use Powers";
    public string castActionScreenName = "Cast Powers";

    /// <summary>For a power that can do something else, too, without a shield.</summary>
    public string secondActionScreenName = "Cast Twofold Powers";
    public string shieldActionScreenName = "Use Shield";

    /// <summary>Another power, or all of them, came into the hands or left them.</summary>
    public AudioClip? chosenSound;

    /// <summary>Then one knows the keys.</summary>
    public float secondsToShowKeys = 8f;

    /// <summary>
    /// The buttons for fingers: to take powers in hand, for those who have some, to use the shield, and to throw back or do what else a
    /// power can.
    /// </summary>
    public string modeTouchButtonName = "Powers";
    public string shieldTouchButtonName = "Shield";
    public string secondTouchButtonName = "Throw Back";

    /// <summary>Seconds for which the bar tells that there isn't energy enough.</summary>
    private const float RefusalTime = 0.35f;

    private static readonly Colour Refused = new(1f, 0.25f, 0.2f);

    private double shownUntil = double.NegativeInfinity;
    private double refusedUntil = double.NegativeInfinity;
    private Colour? barColour;
    private string shownHint = "";
    private double hintUntil;
    private bool isModeOffered;
    private bool isShieldOffered;
    private bool isSecondOffered;
    private bool isHidden;

    public void setSelectedPowerIconState(bool state) => Owner.shootsettings.selectedPowerIcon.OrNull()?.Object.SetActive(state);

    /// <summary>A menu hides all displays and gives them back.</summary>
    internal void hide(bool state)
    {
        isHidden = state;
        show();
    }

    internal void show()
    {
        otherPowers.Powers? power = Owner.choice.currentPower;
        powersHUD.OrNull()?.SetActive(Owner.mode.powersModeActive && Owner.mode.canMove && !isHidden);
        fill(Owner.shootsettings.selectedPowerHud, power);
        Owner.shootsettings.selectedPowerHud.OrNull()?.Object.SetActive(power != null);
        Owner.shootsettings.hudZone.OrNull()?.Object.SetActive(power != null);
        if (selectedPowerName.IsAlive())
        {
            selectedPowerName.Value = power?.Name ?? "";
        }

        if (selectedPowerCost.IsAlive())
        {
            selectedPowerCost.Value = power is { amountPowerNeeded: > 0f } ? $"{power.amountPowerNeeded:0.#}" : "";
        }
    }

    internal void soundChosen() => Scene.Audio.PlayOnce(chosenSound, 1f);

    internal void announce()
    {
        show();
        fill(Owner.shootsettings.selectedPowerIcon, Owner.choice.currentPower);
        bool isShown = Owner.mode.powersModeActive && Owner.choice.currentPower != null;
        shownUntil = isShown ? Time.Now + ShowTime : float.NegativeInfinity;
        setSelectedPowerIconState(isShown);
    }

    /// <summary>There isn't energy enough.</summary>
    internal void refuse()
    {
        if (Owner.settings.powerBar is { } bar && bar.IsAlive())
        {
            if (refusedUntil <= 0f)
            {
                barColour = bar.FillColour;
                Owner.Get<usingDevicesSystem>()?.messages.soundRefusal();
            }

            bar.FillColour = Refused;
            refusedUntil = Time.Now + RefusalTime;
        }
    }

    internal void advance()
    {
        if (refusedUntil > 0f && Time.Now > refusedUntil)
        {
            refusedUntil = float.NegativeInfinity;
            Owner.settings.powerBar.OrNull()?.FillColour = barColour;
        }

        powersHUD.OrNull()?.SetActive(Owner.mode.powersModeActive && Owner.mode.canMove && !isHidden);
        otherPowers.Powers? power = Owner.choice.currentPower;
        bool isReady = Owner.mode.isReady, hasShield = Owner.settings.shieldEnabled, isTwofold = power is { useSecondaryAction: true };
        hint(
            !isReady || (power == null && !hasShield) ? ""
            : power == null ? shieldActionScreenName
            : hasShield ? actionScreenName
            : isTwofold ? secondActionScreenName
            : castActionScreenName);
        offer(modeTouchButtonName, ref isModeOffered, Owner.mode.hasPowers);
        offer(shieldTouchButtonName, ref isShieldOffered, isReady && hasShield);
        offer(secondTouchButtonName, ref isSecondOffered,
            (isReady && (hasShield || isTwofold)) || Owner.grabObjectsManager is { throwing.canUsePower: true });
        if (shownUntil > 0f && Time.Now > shownUntil)
        {
            endAnnouncement();
        }
    }

    internal void endAnnouncement()
    {
        shownUntil = float.NegativeInfinity;
        setSelectedPowerIconState(false);
    }

    private void offer(string button, ref bool isOffered, bool state) => Owner.playerInput?.offerTouchButton(button, ref isOffered, state);

    private void hint(string name)
    {
        if (Owner.playerInput is not { } player || !player.IsAlive())
        {
            return;
        }

        if (name == shownHint)
        {
            if (Time.Now > hintUntil)
            {
                player.enableOrDisableActionScreen(name, false);
                hintUntil = double.PositiveInfinity;
            }

            return;
        }

        player.enableOrDisableActionScreen(shownHint, false);
        player.enableOrDisableActionScreen(name, true);
        shownHint = name;
        hintUntil = Time.Now + secondsToShowKeys;
    }

    private static void fill(RawImage? picture, otherPowers.Powers? power)
    {
        if (picture.IsAlive())
        {
            picture.Texture = power?.texture;
        }
    }
}
