/*
 * Shows the owner's hit points in one of two ways, chosen in prepare: a HUD slider that is handed
 * to the owner's supply, or a floating bar that healthBarManagementSystem knows by currentID. For
 * the floating one, a handler on life.changed passes the current amount to updateSlider.
 * removeHealthSlider takes that bar away, and comeBack hangs up another. Without a manager, calls
 * meant for the floating bar do nothing.
 */
namespace Tarnwick.Game;

/// <summary>The bar that shows the hit points: one of the HUD, or one that floats over the head.</summary>
public sealed class healthBar : ComponentPart<health>
{
    private healthBarManagementSystem? healthBarManager;
    private int currentID;
    private bool isRemoved;

    /// <summary>A bar in a HUD; with it none floats over the head.</summary>
    public Slider? healthSlider;
    [NameOf<TagName>] public string enemyTag = "enemy";

    [NotLevelData]
    public string characterName = "";

    public string getCharacterName() => characterName;

    public void updateSlider(float value)
    {
        if (healthSlider.IsAlive())
        {
            healthSlider.Value = value;
        }
        else
        {
            healthBarManager.OrNull()?.setSliderAmount(currentID, value);
        }
    }

    public void removeHealthSlider()
    {
        // Lets comeBack tell a bar that was taken away from one that still hangs, which would
        // otherwise get a second beside it.
        isRemoved = true;
        healthBarManager.OrNull()?.removeTargetSlider(currentID);
    }

    public void setSliderInfo(string name, Colour color)
    {
        if (healthBarManager.IsAlive())
        {
            healthBarManager.setSliderInfo(currentID, name, Owner.settings.nameTextColor, color);
            // hangUp passes characterName on, so a name given here is also that of a bar hung up
            // later.
            characterName = name;
        }
    }

    /// <summary>Turns the bar into that of an ally.</summary>
    public void hacked() => setSliderInfo(Owner.settings.allyName, new Colour(0f, 1f, 0f));

    public void setSliderVisibleState(bool state) => healthBarManager.OrNull()?.setSliderVisibleState(currentID, state);

    public void setSliderVisibleStateForPlayer(SceneObject player, bool state) =>
        healthBarManager.OrNull()?.setSliderVisibleStateForPlayer(currentID, player, state);

    internal void prepare()
    {
        health.enemySettings settings = Owner.settings;
        if (healthSlider.IsAlive())
        {
            Owner.life.bar = healthSlider;
        }
        else if (settings.useHealthSlider && settings.enemyHealthSlider.IsAlive())
        {
            bool isEnemy = Object.Tag == enemyTag;
            characterName = isEnemy ? settings.enemyName : settings.allyName;
            if (Scene.Find<healthBarManagementSystem>() is { } manager)
            {
                healthBarManager = manager;
                hangUp(manager);
                // Subscribed here and not in hangUp, because comeBack runs that again and would
                // add one more handler each time. The handler reads currentID only when it runs,
                // so it follows the newest bar.
                Owner.life.changed += () => updateSlider(Owner.points.healthAmount);
            }
        }
    }

    /// <summary>Whoever lives again has his bar again.</summary>
    internal void comeBack()
    {
        if (isRemoved && healthBarManager.IsAlive())
        {
            hangUp(healthBarManager);
        }
    }

    private void hangUp(healthBarManagementSystem manager)
    {
        isRemoved = false;
        health.enemySettings settings = Owner.settings;
        // Needs enemyHealthSlider to be set, which prepare checks before it keeps a manager. The
        // number returned replaces the one of the removed bar.
        currentID = manager.addNewTargetSlider(
            Object, settings.enemyHealthSlider!, settings.sliderOffset, Owner.points.maxhealthAmount, characterName, settings.nameTextColor,
            Object.Tag == enemyTag ? settings.enemySliderColor : settings.allySliderColor);
    }
}
