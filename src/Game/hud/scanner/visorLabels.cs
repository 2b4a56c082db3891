/*
 * Labels the weak spots of a scanned body or vehicle, and shows its name and remaining health.
 * take finds the target and fills one label for each spot, follow moves the labels and refreshes
 * the number, and clear hides them. The labels are a pool: clear marks them unused but keeps them,
 * and the next take fills them again by index. take doesn't undo an earlier target, so clear has
 * to run before it, as visorTarget does through reset.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Where the thing in the visor can be hurt most, and how much it can still bear.</summary>
public sealed class visorLabels : ComponentPart<scannerSystem>
{
    /// <summary>Keep the labels clear of each other, and the bars of those who are looked at clear of them.</summary>
    private readonly Dictionary<healthElementInfo, placedSign> signs = [];
    /// <summary>
    /// The number last written, so that the text is set only when it changes. Any health from zero
    /// up differs from -1, which forces the first write for a new target.
    /// </summary>
    private int shownHealth = -1;

    public bool useWeakSpotScanner;

    /// <summary>Holds the labels, and is only shown with them.</summary>
    public Transform? healthInfoParent;

    /// <summary>What they are copies of, with a <see cref="weakSpotInfo"/>.</summary>
    public SceneObject? healthElement;
    public Text? objectScannedHealthNameText;
    public Text? objectScannedHealthAmountText;

    public List<healthElementInfo> healtWeakSpotList { get; } = [];

    public health? currentScannedObjectHealth { get; private set; }

    public vehicleHUDManager? currentScannedVehicle { get; private set; }

    internal void take(SceneObject? owner)
    {
        if (!useWeakSpotScanner || !owner.IsAlive())
        {
            return;
        }

        // The object may carry the health itself, or only a receiver that leads to it. A body
        // without weak spots falls through to the vehicle check below.
        health? body = owner.Get<health>() ?? owner.Get<characterDamageReceiver>()?.getHealthManager();
        if (body is { advancedSettings.weakSpots: { Count: > 0 } spots })
        {
            currentScannedObjectHealth = body;
            for (int i = 0; i < spots.Count; i++)
            {
                label(i, spots[i].spotTransform, spots[i].killedWithOneShoot, spots[i].damageMultiplier);
            }

            begin(body.characterName);
            return;
        }

        vehicleHUDManager? hub = owner.Get<vehicleHUDManager>() ?? owner.Get<vehicleDamageReceiver>()?.getHUDManager();
        if (hub is { advancedSettings.damageReceiverList: { Count: > 0 } places })
        {
            currentScannedVehicle = hub;
            for (int i = 0; i < places.Count; i++)
            {
                label(i, places[i].spotTransform, places[i].killedWithOneShoot, places[i].damageMultiplier);
            }

            begin(hub.vehicleName);
        }
    }

    internal void clear()
    {
        currentScannedObjectHealth = null;
        currentScannedVehicle = null;
        objectScannedHealthNameText.OrNull()?.Value = "";
        objectScannedHealthAmountText.OrNull()?.Value = "";
        foreach (healthElementInfo label in healtWeakSpotList)
        {
            // follow skips unused labels, so those left over from a target with more spots stay
            // hidden.
            label.used = false;
            label.healthElementGameObject.OrNull()?.SetActive(false);
        }

        healthInfoParent.OrNull()?.Object.SetActive(false);
    }

    internal void follow(Camera camera, Vector2 canvas)
    {
        if (!currentScannedObjectHealth.IsAlive() && !currentScannedVehicle.IsAlive())
        {
            return;
        }

        writeHealth();
        foreach (healthElementInfo label in healtWeakSpotList)
        {
            if (label is { used: true } && label.healthElementGameObject.IsAlive())
            {
                overlayPoint place = label.target.IsAlive() ? overlayPoint.Of(label.target.Position, camera, canvas) : default;
                label.healthElementGameObject.SetActive(place.IsOnScreen);
                // A label made without a rect transform has no sign: it is shown and hidden, but
                // not moved.
                if (signs.TryGetValue(label, out placedSign? sign) && sign.element.IsAlive())
                {
                    sign.settle(place.Offset);
                }
            }
        }
    }

    private void begin(string name)
    {
        shownHealth = -1;
        objectScannedHealthNameText.OrNull()?.Value = name;
        healthInfoParent.OrNull()?.Object.SetActive(true);
    }

    private void label(int index, Transform? spot, bool kills, float multiplier)
    {
        // Copies the template only when the pool is too short: after a target with three spots,
        // one with five reuses labels 0 to 2 and makes 3 and 4.
        if (index >= healtWeakSpotList.Count)
        {
            if (!healthElement.IsAlive() || Scene.Copy(healthElement, healthInfoParent.OrNull()).Get<weakSpotInfo>() is not { } made)
            {
                return;
            }

            healtWeakSpotList.Add(made.elementInfo);
            if (made.elementInfo.healthElementRectTransform.OrNull() is { } element)
            {
                signs.Add(made.elementInfo, new placedSign(element, placedSign.ranks.mark));
            }
        }

        healthElementInfo label = healtWeakSpotList[index];
        label.used = true;
        label.target = spot;
        // The invariant culture keeps the decimal point, so 2.5 reads x2.5 whatever the system's
        // language.
        label.healthSpot.OrNull()?.Value = kills ? "Death" : string.Create(CultureInfo.InvariantCulture, $"x{multiplier}");
    }

    private void writeHealth()
    {
        // Rounded up, so that 0.2 still reads 1 and a living target doesn't show 0. The body's
        // health goes before the vehicle's.
        int left = (int)MathF.Ceiling(
            currentScannedObjectHealth.OrNull()?.healthAmount ?? currentScannedVehicle.OrNull()?.healthAmount ?? 0f);
        if (left != shownHealth)
        {
            shownHealth = left;
            objectScannedHealthAmountText.OrNull()?.Value = left.ToString(CultureInfo.InvariantCulture);
        }
    }
}
