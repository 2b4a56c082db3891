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

    /// <summary>The hints of `playerInputManager` that tell the keys: to those who can cast something and have a shield, or only one of the two.</summary>
    public string actionScreenName = "Use Powers";
    public string castActionScreenName = "Cast Powers";
    public string shieldActionScreenName = "Use Shield";

    /// <summary>The buttons for fingers: to take powers in hand, for those who have some, and to use the shield.</summary>
    public string modeTouchButtonName = "Powers";
    public List<string> touchButtonNames = ["Shield", "Throw Back"];

    /// <summary>Seconds for which the bar tells that there isn't energy enough.</summary>
    private const float RefusalTime = 0.35f;

    private static readonly Colour Refused = new(1f, 0.25f, 0.2f);

    private double shownUntil = double.NegativeInfinity;
    private double refusedUntil = double.NegativeInfinity;
    private Colour? barColour;
    private string shownHint = "";
    private bool isModeOffered;
    private bool isShieldOffered;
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
            barColour = refusedUntil > 0f ? barColour : bar.FillColour;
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
        offerMode(Owner.mode.hasPowers);
        bool hasShield = Owner.settings.shieldEnabled;
        hint(!Owner.mode.isReady ? "" : Owner.choice.currentPower == null ? shieldActionScreenName : hasShield ? actionScreenName : castActionScreenName);
        offerShield(Owner.mode.isReady && hasShield);
        if (shownUntil > 0f && Time.Now > shownUntil)
        {
            shownUntil = float.NegativeInfinity;
            setSelectedPowerIconState(false);
        }
    }

    private void offerMode(bool state)
    {
        if (state != isModeOffered && Owner.playerInput is { } player && player.IsAlive())
        {
            isModeOffered = state;
            player.getInputManager()?.enableOrDisableTouchButtonByName(state, modeTouchButtonName);
        }
    }

    private void hint(string name)
    {
        if (name == shownHint || Owner.playerInput is not { } player || !player.IsAlive())
        {
            return;
        }

        player.enableOrDisableActionScreen(shownHint, false);
        player.enableOrDisableActionScreen(name, true);
        shownHint = name;
    }

    private void offerShield(bool state)
    {
        if (state != isShieldOffered && Owner.playerInput is { } player && player.IsAlive())
        {
            isShieldOffered = state;
            foreach (string button in touchButtonNames)
            {
                player.getInputManager()?.enableOrDisableTouchButtonByName(state, button);
            }
        }
    }

    private static void fill(RawImage? picture, otherPowers.Powers? power)
    {
        if (picture.IsAlive())
        {
            picture.Texture = power?.texture;
        }
    }
}
