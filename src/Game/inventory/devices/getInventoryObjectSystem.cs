namespace Tarnwick.Game;

/// <summary>Hands players something, as if they had found it lying about.</summary>
public sealed class getInventoryObjectSystem : Component, ISavedProgress
{
    private const float Delay = 0.1f;

    /// <summary>A pickup.</summary>
    public SceneObject? objectToGiveToplayer;

    /// <summary>0 is as much as the pickup has.</summary>
    [Within(0, 1000000)] public int objectAmount;
    public bool useEventIfObjectStored;
    public SceneEvent eventIfObjectStored = new();
    public bool placeObjectOnSceneIfCantBeStored;

    /// <summary>What the player has no room for is left here.</summary>
    public Transform? positionToPlaceInventoryObject;

    private SceneObject? currentPlayer;
    private bool hasTold;

    /// <summary>Whoever gets it in a moment, and how much.</summary>
    private (SceneObject? Player, int Amount) due;

    public void getCurrentPlayer(SceneObject player) => currentPlayer = player;

    [ActsOnce]
    public void giveObjectToPlayer()
    {
        if (currentPlayer.OrNull()?.Get<inventoryManager>() is not { } inventory || !objectToGiveToplayer.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: getInventoryObjectSystem needs `objectToGiveToplayer`, and a player by `getCurrentPlayer`");
            return;
        }

        int amount = objectAmount > 0 ? objectAmount : Math.Max(1, objectToGiveToplayer.Get<pickUpObject>()?.amount ?? 1);
        inventoryObject? thing = inventoryListManager.findIn(objectToGiveToplayer);
        bool isFull = inventory.isInventoryFull();

        // Health, rounds and the like need no room among the things.
        if (thing == null
            || (!isFull && inventory.checkIfObjectCanBeStored(thing.inventoryObjectInfo.inventoryGameObject, amount)))
        {
            StartRoutine(give(objectToGiveToplayer, inventory, amount));
            return;
        }

        if (!isFull && placeObjectOnSceneIfCantBeStored && positionToPlaceInventoryObject.IsAlive())
        {
            SceneObject left = Scene.Copy(
                objectToGiveToplayer, positionToPlaceInventoryObject.Position, positionToPlaceInventoryObject.Rotation);
            left.Get<pickUpObject>()?.setNewAmount(amount);
        }

        inventory.showInventoryFullMessage();
    }

    /// <summary>Whatever gave it may have saved the game as well.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (hasTold)
        {
            kept.put("given", true);
        }

        if (due.Player.IsAlive())
        {
            kept.put("due to", savedProgress.pathOf(due.Player));
            kept.put("due", due.Amount);
        }
    }

    void ISavedProgress.read(savedValues kept) => hasTold = kept.isTrue("given");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.whole("due") is > 0 and int amount && objectToGiveToplayer.IsAlive()
            && Scene.FindPath(kept.text("due to"))?.Get<inventoryManager>() is { } inventory)
        {
            StartRoutine(give(objectToGiveToplayer, inventory, amount));
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override (string Field, string Text)? FindOversight() =>
        objectToGiveToplayer is { } gift && gift.Get<pickUpObject>() == null
            ? (nameof(objectToGiveToplayer), "is no pickup, so nobody can have it: name one such as \"template:dropped-medkit\"") : null;

    private IEnumerator<Wait> give(SceneObject template, inventoryManager inventory, int amount)
    {
        due = (inventory.Object, amount);
        yield return Wait.Seconds(Delay);
        due = default;

        // What doesn't go into the inventory after all lies at the player's feet.
        if (!inventory.IsAlive() || inventory.Get<Collider>() is not { } hands
            || Scene.Copy(template, inventory.Transform.Position, Quaternion.Identity).Get<pickUpObject>() is not { } pickup)
        {
            yield break;
        }

        pickup.getComponents();
        pickup.body.OrNull()?.ComeOff(inventory.Object);
        pickup.setNewAmount(amount);
        pickup.checkTriggerInfo(hands);
        if (pickup.IsAlive() && pickup.pickUpOption == pickUpObject.pickUpMode.button)
        {
            pickup.pickObjectByButton();
        }

        // Who looks at things first may leave it lying.
        while (pickup.IsAlive() && pickup is { isUsedUp: false, isRest: false })
        {
            yield return Wait.NextFrame;
        }

        if (useEventIfObjectStored)
        {
            hasTold = true;
            savedDeeds.count(this);
            eventIfObjectStored.Raise();
        }
    }
}
