using System.Globalization;

namespace Tarnwick.Game;

/// <summary>How the pickup shows itself: its icon, its sound, and the words on the finder's screen.</summary>
public sealed class pickupNews : ComponentPart<pickUpObject>
{
    public AudioClip? pickUpSound;
    public bool showPickupInfoOnTaken = true;

    /// <summary>
    /// What the finder reads, such as "{weapon}: {amount} rounds"; {part} is what is fitted to a weapon, and {thing} what goes into
    /// an inventory, with its number if there are several. Empty, it is what its kind says.
    /// </summary>
    public string wordsOnTaken = "";

    /// <summary>The same for whoever doesn't own the weapon that it fits.</summary>
    public string wordsWithoutWeapon = "";

    /// <summary>The words carry <see cref="pickupIcon"/>; left out, it is the one of the <see cref="pickUpManager"/>.</summary>
    public bool usePickupIconOnTaken;
    public Texture? pickupIcon;
    public bool usePickupIconOnScreen = true;

    /// <summary>The kind in the <see cref="pickUpManager"/>; empty, it is the kind's own name.</summary>
    public string pickupIconGeneralName = "";

    /// <summary>Empty, it is the name of the thing or weapon.</summary>
    public string pickupIconName = "";
    public bool useEventOnTaken;
    public SceneEvent eventOnTaken = new();

    /// <summary>Somebody took some of it, and the rest stays.</summary>
    public bool useEventOnRemainingAmount;
    public SceneEvent eventOnRemainingAmount = new();
    public bool sendPickupFinder;
    [SwitchedBy(nameof(sendPickupFinder))] public SceneEvent<SceneObject> sendPickupFinderEvent = new();

    private pickUpManager? mainPickupManager;

    private string kindOfIcon => pickupIconGeneralName.Length > 0 ? pickupIconGeneralName : $"{Owner.pickType}";

    private string nameOfIcon => pickupIconName.Length > 0 ? pickupIconName : Owner.record?.Name ?? Owner.secondaryString;

    /// <summary>What players call it.</summary>
    internal string spokenName => Owner.pickType == pickUpObject.pickUpType.ammo ? $"{Owner.secondaryString} ammo"
        : nameOfIcon.Length > 0 ? nameOfIcon : Owner.Name;

    internal void register()
    {
        if (usePickupIconOnScreen && Scene.Find<pickUpManager>() is { } catalogue)
        {
            mainPickupManager = catalogue;
            catalogue.setPickUpIcon(Object, kindOfIcon, nameOfIcon);
        }
    }

    internal void pauseIcon(bool state) => mainPickupManager.OrNull()?.setPauseState(state, Object);

    internal void removeIcon() => mainPickupManager.OrNull()?.removeTarget(Object);

    internal void raiseTaken()
    {
        if (useEventOnTaken)
        {
            eventOnTaken.Raise();
        }

        if (Owner.found.finder.IsAlive())
        {
            send(Owner.found.finder);
        }
    }

    /// <summary>To the finder, and to friends who got the same.</summary>
    internal void send(SceneObject player)
    {
        if (sendPickupFinder)
        {
            sendPickupFinderEvent.Raise(player);
        }
    }

    internal void raiseRest()
    {
        if (useEventOnRemainingAmount)
        {
            eventOnRemainingAmount.Raise();
        }
    }

    private string findWords(SceneObject? reader, string usual, int amount) =>
        wordsWithoutWeapon.Length > 0 && !isArmed(reader) ? fill(wordsWithoutWeapon, amount)
        : wordsOnTaken.Length == 0 ? usual : fill(wordsOnTaken, amount);

    private bool isArmed(SceneObject? reader) =>
        reader.OrNull()?.Get<playerWeaponsManager>()?.checkIfWeaponIsAvailable(Owner.secondaryString) != false;

    private string fill(string words, int amount) => words
        .Replace("{weapon}", Owner.secondaryString, StringComparison.Ordinal)
        .Replace("{part}", Owner.tertiaryString, StringComparison.Ordinal)
        .Replace("{thing}", (Owner.record?.Name ?? Owner.Name) + (amount > 1 ? $" x {amount}" : ""), StringComparison.Ordinal)
        .Replace("{amount}", amount.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);

    /// <summary>The finder reads it, or a friend who got the same.</summary>
    internal void write(SceneObject? reader, string usual, int amount)
    {
        string words = findWords(reader, usual, amount);
        if (showPickupInfoOnTaken && words.Length > 0 && reader.OrNull()?.Get<pickUpsScreenInfo>() is { } screen)
        {
            if (usePickupIconOnTaken
                && (pickupIcon ?? Scene.Find<pickUpManager>()?.findIcon(kindOfIcon, nameOfIcon)) is { } icon)
            {
                screen.recieveInfo(words, icon);
            }
            else
            {
                screen.recieveInfo(words);
            }
        }
    }

    internal void tell(string usual, int amount)
    {
        write(Owner.found.player, usual, amount);
        if (pickUpSound != null)
        {
            applyDamage.getAudioSource(Owner.found.finder.OrNull(), "Pickup Object Audio Source").OrNull()?.PlayOnce(pickUpSound);
        }
    }
}
