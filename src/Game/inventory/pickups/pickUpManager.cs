/*
 * Holds the catalogue, in which drops find pickups by position and icons are found by name, and a
 * list of the pickups that show an icon. setPickUpIcon gives each icon an ID and passes it to the
 * players registered by addNewPlayer. Pausing and removing then reach a player's copy of the icon
 * by that ID.
 */
namespace Tarnwick.Game;

/// <summary>The scene's catalogue of pickups, and of those that show an icon to the players.</summary>
public sealed class pickUpManager : Component
{
    public List<pickUpElementInfo> mainPickUpList = [];

    private readonly List<pickUpIconInfo> pickUpIconList = [];
    private readonly List<playerPickupIconManager> playerPickupIconManagerList = [];
    /// <summary>
    /// Only counts up, so an ID still names the same icon after removals have shifted the places in
    /// the list.
    /// </summary>
    private int currentID;

    /// <summary>A player's icons begin with those of all pickups that are there already.</summary>
    public void addNewPlayer(playerPickupIconManager newPlayer)
    {
        playerPickupIconManagerList.Add(newPlayer);
        foreach (pickUpIconInfo shown in pickUpIconList)
        {
            // An entry may outlive its pickup until somebody removes it, and a new player gets no
            // icon for such a one.
            if (shown.target.IsAlive())
            {
                newPlayer.setPickUpIcon(shown.target, shown.picture, shown.ID);
            }
        }
    }

    public void setPickUpIcon(SceneObject target, string pickupIconGeneralName, string pickupIconName)
    {
        // The picture is looked up once and kept, so that players who join later are given the
        // same. It is null if no name fits.
        var shown = new pickUpIconInfo { ID = currentID++, target = target, picture = findIcon(pickupIconGeneralName, pickupIconName) };
        pickUpIconList.Add(shown);
        foreach (playerPickupIconManager player in playerPickupIconManagerList)
        {
            player.OrNull()?.setPickUpIcon(target, shown.picture, shown.ID);
        }
    }

    public void removeTarget(SceneObject target)
    {
        int index = pickUpIconList.FindIndex(shown => shown.target == target);
        if (index >= 0)
        {
            removeAtTarget(pickUpIconList[index].ID, index);
        }
    }

    /// <summary>
    /// Both arguments must belong to the same entry: players go by the ID, this list by the index.
    /// Look the index up just before, as removals shift it, and one out of range throws.
    /// </summary>
    public void removeAtTarget(int objectID, int objectIndex)
    {
        foreach (playerPickupIconManager player in playerPickupIconManagerList)
        {
            player.OrNull()?.removeAtTargetByID(objectID);
        }

        pickUpIconList.RemoveAt(objectIndex);
    }

    /// <summary>
    /// Only this list forgets the icon, and no player is told. An unknown ID changes nothing.
    /// </summary>
    public void removeElementFromPickupListCalledByPlayer(int objectID) => pickUpIconList.RemoveAll(shown => shown.ID == objectID);

    /// <summary>Hides the icon while somebody looks at the pickup from near.</summary>
    public void setPauseState(bool state, SceneObject target)
    {
        foreach (pickUpIconInfo shown in pickUpIconList)
        {
            if (shown.target == target)
            {
                shown.paused = state;
                playerPickupIconManagerList.ForEach(player => player.OrNull()?.setPauseState(state, shown.ID));
            }
        }
    }

    /// <summary>The pickup at these places of the lists, or null.</summary>
    internal static SceneObject? find(List<pickUpElementInfo> kinds, int typeIndex, int nameIndex) =>
        findEntry(kinds, typeIndex, nameIndex)?.pickUpObject.OrNull();

    /// <summary>What a level asks of the catalogue and doesn't get; null if all is there, or no catalogue.</summary>
    internal static string? findMissing(
        Component asker, List<pickUpElementInfo> own, bool isRandom, IEnumerable<(int typeIndex, pickupContent content)> wanted)
    {
        // The asker's own list goes first, and the level's catalogue serves only if that is empty,
        // the same choice that dropPickUpSystem makes when it starts.
        List<pickUpElementInfo>? kinds = own.Count > 0 ? own : writtenLevel.find<pickUpManager>(asker)?.mainPickUpList;
        foreach ((int typeIndex, pickupContent content) in kinds == null ? [] : wanted)
        {
            // An entry without an object counts as nothing. Otherwise the names are compared:
            // content called `medkit` at a place that holds `Shield` yields `Shield`, while
            // `Medkit` there would pass. Content without a name is checked by its place alone.
            string? there = find(kinds!, typeIndex, content.nameIndex) == null ? "nothing"
                : findEntry(kinds!, typeIndex, content.nameIndex) is { } entry && content.name.Length > 0
                    && !entry.Name.Equals(content.name, StringComparison.OrdinalIgnoreCase) ? $"`{entry.Name}`"
                : null;
            if (there != null)
            {
                return $"asks for `{content.name}` at `typeIndex` {typeIndex}, `nameIndex` {content.nameIndex}, where the pickup catalogue has {there}";
            }

            // Random content may leave its quantity at 0. The first finding ends the search, so
            // further ones show up only once it is settled.
            if (!isRandom && content.quantity == 0)
            {
                return $"gives nothing of `{content.name}`: its `quantity` says how much of it is in each";
            }
        }

        return null;
    }

    /// <summary>
    /// ElementAtOrDefault answers null for a negative index or one past the end, so a wrong place
    /// in a level never throws here.
    /// </summary>
    private static pickUpElementInfo.pickUpTypeElementInfo? findEntry(List<pickUpElementInfo> kinds, int typeIndex, int nameIndex) =>
        kinds.ElementAtOrDefault(typeIndex)?.pickUpTypeList.ElementAtOrDefault(nameIndex);

    /// <summary>The last that fits, in whatever letter case.</summary>
    internal Texture? findIcon(string generalName, string name)
    {
        Texture? found = null;
        foreach (pickUpElementInfo kind in mainPickUpList.Where(
            kind => kind.pickUpType.Equals(generalName, StringComparison.OrdinalIgnoreCase)))
        {
            // A later kind of the same name overrides an earlier one. With a general icon it does
            // so even if that icon is null; otherwise only if it has a picture for the name, or
            // else the earlier find stands.
            found = kind.useGeneralIcon ? kind.generalIcon
                : kind.pickUpTypeList.FindLast(pickup => pickup.Name.Equals(name, StringComparison.OrdinalIgnoreCase))?.pickupIcon ?? found;
        }

        return found;
    }
}
