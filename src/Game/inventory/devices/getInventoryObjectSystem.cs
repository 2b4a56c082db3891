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

    private int amountToGive => objectAmount > 0 ? objectAmount : Math.Max(1, objectToGiveToplayer!.Get<pickUpObject>()?.amount ?? 1);

    public void getCurrentPlayer(SceneObject player) => currentPlayer = player;

    [ActsOnce]
    public void giveObjectToPlayer()
    {
        if (currentPlayer.OrNull()?.Get<inventoryManager>() is not { } inventory || !objectToGiveToplayer.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: getInventoryObjectSystem needs `objectToGiveToplayer`, and a player by `getCurrentPlayer`");
            return;
        }

        int amount = amountToGive;
        inventoryObject? thing = inventoryListManager.findIn(objectToGiveToplayer);
        bool isFull = inventory.isInventoryFull();

        // Health, rounds and the like need no room among the things.
        if (thing == null
            || (!isFull && inventory.checkIfObjectCanBeStored(thing.inventoryObjectInfo.inventoryGameObject, amount)))
        {
            due.after(this, Delay, nameof(give), inventory.Object);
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
    }

    void ISavedProgress.read(savedValues kept) => hasTold = kept.isTrue("given");

    protected override void OnCreate() => savedProgress.restore(this);

    protected override (string Field, string Text)? FindOversight() =>
        objectToGiveToplayer is { } gift && gift.Get<pickUpObject>() == null
            ? (nameof(objectToGiveToplayer), "is no pickup, so nobody can have it: name one such as \"template:dropped-medkit\"") : null;

    private void give(SceneObject player)
    {
        // What doesn't go into the inventory after all lies at the player's feet.
        if (objectToGiveToplayer.IsAlive() && player.Get<Collider>() is { } hands
            && Scene.Copy(objectToGiveToplayer, player.Transform.Position, Quaternion.Identity).Get<pickUpObject>() is { } pickup)
        {
            StartRoutine(handOver(pickup, hands));
        }
    }

    private IEnumerator<Wait> handOver(pickUpObject pickup, Collider hands)
    {
        pickup.getComponents();
        pickup.body.OrNull()?.ComeOff(hands.Object);
        pickup.setNewAmount(amountToGive);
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
