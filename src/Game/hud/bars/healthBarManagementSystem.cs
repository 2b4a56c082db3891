/*
 * Keeps one shared record for each bar and passes every change on to the living players'
 * playerHealthBarManagementSystem, which hold the bars that are seen. A bar begins with
 * addNewTargetSlider, whose returned number all later calls about that bar take. Amount, name and
 * colours are written to the record before they are passed on, so addNewPlayer can hand a late
 * player the present state. Visibility, pausing and switching on or off are only passed on, not
 * recorded here.
 */
namespace Tarnwick.Game;

/// <summary>
/// Every health bar that floats over a head. Each player sees it on its own screen; who joins later gets those that are there.
/// </summary>
public sealed class healthBarManagementSystem : Component
{
    private readonly List<healthSliderInfo> healthSliderInfoList = [];
    private readonly List<playerHealthBarManagementSystem> playerHealthBarManagementSystemList = [];
    /// <summary>
    /// Raised before use, so the first bar gets 1 and the next 2. Removal does not lower it, so an
    /// old number finds nothing rather than a newer bar.
    /// </summary>
    private int currentID;

    public void addNewPlayer(playerHealthBarManagementSystem newPlayer)
    {
        // Destroyed players leave the list only here; until then the other methods pass over them.
        playerHealthBarManagementSystemList.RemoveAll(static player => !player.IsAlive());
        playerHealthBarManagementSystemList.Add(newPlayer);
        foreach (healthSliderInfo bar in healthSliderInfoList)
        {
            newPlayer.addNewTargetSlider(bar);
        }
    }

    /// <summary>Returns the number by which the bar is known from now on.</summary>
    public int addNewTargetSlider(
        SceneObject sliderOwner, SceneObject sliderPrefab, Vector3 sliderOffset, float healthAmount, string ownerName, Colour textColor,
        Colour sliderColor)
    {
        var bar = new healthSliderInfo
        {
            ID = ++currentID,
            sliderOwner = sliderOwner,
            sliderPrefab = sliderPrefab,
            sliderOffset = sliderOffset,
            maxAmount = healthAmount,
            amount = healthAmount,
            Name = ownerName,
            textColor = textColor,
            sliderColor = sliderColor,
        };
        healthSliderInfoList.Add(bar);
        forEachPlayer(player => player.addNewTargetSlider(bar));
        return bar.ID;
    }

    public void removeTargetSlider(int objectID)
    {
        // The record goes first, and players are told only if there was one. When several players
        // report the same dead owner, the first report removes the bar for all and later ones end
        // here.
        if (healthSliderInfoList.RemoveAll(bar => bar.ID == objectID) > 0)
        {
            forEachPlayer(player => player.removeTargetSlider(objectID));
        }
    }

    public void setSliderAmount(int objectID, float sliderValue)
    {
        if (find(objectID) is { } bar)
        {
            bar.amount = sliderValue;
            // Walks the list itself, not a copy as forEachPlayer does, so nothing called from here
            // may add or drop a player.
            foreach (playerHealthBarManagementSystem player in playerHealthBarManagementSystemList)
            {
                player.OrNull()?.setSliderAmount(objectID, sliderValue);
            }
        }
    }

    public void setSliderInfo(int objectID, string newName, Colour textColor, Colour backgroundColor)
    {
        if (find(objectID) is { } bar)
        {
            bar.Name = newName;
            bar.textColor = textColor;
            bar.sliderColor = backgroundColor;
            forEachPlayer(player => player.setSliderInfo(objectID, newName, textColor, backgroundColor));
        }
    }

    public void setSliderVisibleState(int objectID, bool state) => forEachPlayer(player => player.setSliderVisibleState(objectID, state));

    public void setSliderVisibleStateForPlayer(int objectID, SceneObject player, bool state) => forEachPlayer(one =>
    {
        // This sets another flag than setSliderVisibleState does; a bar needs both to be shown.
        if (one.getPlayerGameObject() == player)
        {
            one.showToThisPlayer(objectID, state);
        }
    });

    public void pauseOrResumeShowHealthSliders(bool state) => forEachPlayer(player => player.pauseOrResumeShowHealthSliders(state));

    public void enableOrDisableHealhtBars(bool state) => forEachPlayer(player => player.enableOrDisableHealhtBars(state));

    public void enableHealhtBars() => enableOrDisableHealhtBars(true);

    public void disableHealhtBars() => enableOrDisableHealhtBars(false);

    private healthSliderInfo? find(int objectID)
    {
        foreach (healthSliderInfo bar in healthSliderInfoList)
        {
            if (bar.ID == objectID)
            {
                return bar;
            }
        }

        return null;
    }

    /// <summary>
    /// FindAll builds a new list, so an action may change the player list while this runs.
    /// </summary>
    private void forEachPlayer(Action<playerHealthBarManagementSystem> action) =>
        playerHealthBarManagementSystemList.FindAll(static player => player.IsAlive()).ForEach(action);
}
